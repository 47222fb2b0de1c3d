#pragma once

// Out of moves, and the goals not met: what is missing, and more moves for coins or a video. Each purchase in a level
// costs more and brings more, from the second one on special pieces too. New players get it for nothing.

#include "engine/draw/Sprite.h"
#include "map/end/RescueWindow.h"

#include <array>

class Image;
class LocalizedText;
class Text;

class AddFootController : public RescueWindow
{
public:
	// The first, second, third and every later purchase in a level.
	static constexpr std::size_t Offers = 4;
	static constexpr std::array<int, Offers> AddMove = {5, 10, 15, 30};
	std::array<int, Offers> CostMoney = {80, 160, 200, 400};

	Ref<LocalizedText> BuyCostText;
	Ref<Object> Coin; // beside the price
	Ref<Image> MoveIcon;
	std::array<Sprite, Offers> MoveRes;
	std::array<Ref<Object>, Offers - 1> BuyMoveItem; // the special pieces, one more kind with each purchase
	Ref<Text> AdsTimes;                              // videos that still bring moves in this level

	void AddExtraMovesClick();
	void AdMobVideoBack();

	void Start() override;
	// Closes if the player takes moves from the booster bar instead.
	void Update() override;

private:
	int Price() const;
	void AutoLevel() override;
};
