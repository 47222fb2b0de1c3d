#pragma once

// Sells one booster: one, three or nine of it for coins. Whoever opens the window says which booster it is, and keeps
// the game still meanwhile. The booster is the player's at once, and the window closes.

#include "engine/core/Component.h"

#include <array>
#include <string>
#include <vector>

class Image;
class LocalizedText;
class Text;
class WindowController;
struct BuyItem;

class ShopItemController : public Component
{
public:
	// Over whatever is there. An open one stays, and this gives none.
	static WindowController* Offer(int item, const std::string& canvas);
	void UpdateItemIcon(int item);
	void BuyOne() { Buy(0); }
	void BuyThree() { Buy(1); }
	void BuyNine() { Buy(2); }

	static constexpr std::size_t Offers = 3;
	Ref<LocalizedText> ItemName;
	Ref<LocalizedText> ItemInfoText;
	std::vector<Ref<Image>> ItemIcons;
	std::array<Ref<Text>, Offers> ItemNumText;
	std::array<Ref<Text>, Offers> NeedMoneyText;

private:
	void Buy(std::size_t offer);

	const BuyItem* offers = nullptr; // none: nothing is sold (any more)
};
