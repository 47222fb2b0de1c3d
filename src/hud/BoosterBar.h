#pragma once

// The five boosters under the board. A tap chooses one, and the next tap on the board uses it; five moves work at once.
// An empty one leads to the shop, and some open only at a certain level. Stocks belong to the player (DataBase).

#include "board/PlayHost.h"
#include "engine/core/Component.h"

#include <array>
#include <string>

class ButtonController;
class Image;
class LocalizedText;
class Text;

// One place of the bar.
class BoosterButton : public Component
{
public:
	Ref<Image> Icon;
	Ref<Object> Lock;
	Ref<LocalizedText> LockLevel; // from which on it can be used
	Ref<Object> Digits;           // how many the player has
	Ref<Text> Amount;
	Ref<Object> Add; // instead of them, when there is none
	Ref<Object> ChooseBg;
	Ref<ButtonController> Pulse;

	bool IsLocked() const;
	void SetLocked(bool locked) const;
	void ShowStock(int stock) const;
	void SetChosen(bool chosen) const;
};

class BoosterBar : public Component
{
public:
	static constexpr std::size_t Count = 5;
	static constexpr std::array<int, Count> UnlockLevels = {5, 10, 15, 20, 18};

	Booster ActiveBooster{}; // chosen, and waits for a tap on the board
	// How often each has helped in this level, and behind them the two ways to more moves.
	std::array<int, 8> UseItemNum{};
	static constexpr std::size_t MovesForCoins = 6;
	static constexpr std::size_t MovesForVideo = 7;

	void ActivateBooster(const std::string& boosterName);
	void CancelBoosters();
	// Opens the shop, with the offers for that place of the bar.
	void OpenShop(int item);
	// Takes one out of the stock.
	void SpendBooster(Booster booster);
	// While moves are offered, the player's own lie before that window, and a tap takes five. A hand points at them if
	// the others cost coins.
	void OfferMoves(bool offered);
	// Shows the stocks as they are now.
	void BoosterJustUpdate();
	static int GetBoosterIndex(Booster booster);

	std::array<Ref<BoosterButton>, Count> Boosters;
	Ref<Object> MaskBgObj; // darkens what lies behind the board
	Ref<Object> Info;      // what the chosen one does
	Ref<LocalizedText> ItemInfo;
	Ref<Image> ItemIcon;
	Ref<Object> HiddenByInfo;
	Ref<Object> MovesHand;

	// Once the level is known.
	void SetUp();
	void Awake() override;
	void Update() override;

private:
	bool MayTake(std::size_t place, Booster booster) const;
	void UseAtOnce(std::size_t place, Booster booster);
	void Choose(std::size_t place, Booster booster);
	bool CanUse() const;
	bool offersMoves = false;
};
