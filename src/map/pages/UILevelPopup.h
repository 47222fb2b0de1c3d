#pragma once

// The start popup of the fixed pages, for Session::level: its stars, the boosters for a start, and a way in that
// costs a life. Nothing else in the game takes one.

#include "engine/core/Component.h"

#include <array>

class AwardRow;
class Image;
class LocalizedText;
class Text;
class BeginBoosterSlot;
class LevelGiftControl;

class UILevelPopup : public Component
{
public:
	Ref<LocalizedText> levelText;
	std::array<Ref<Object>, 3> Stars;
	std::array<Ref<BeginBoosterSlot>, 3> Slots;
	Ref<LevelGiftControl> Gift;
	Ref<LocalizedText> LivesText;
	// Marked by the player.
	bool beginEffectOne = false;
	bool beginEffectTwo = false;
	bool beginEffectThree = false;

	// 1 to 3. Marks or unmarks it, or offers one of which the player has none.
	void BeginBoosterClick(int booster);
	// Without a life, lives are offered.
	void PlayButtonClick();

	void Awake() override;
	void Update() override;
};

class BeginBoosterSlot : public Component
{
public:
	Ref<Image> booster;
	Ref<Text> number; // its parent is its badge
	Ref<Object> add;
	Ref<Object> tick;
	Ref<Object> locked;
	Ref<LocalizedText> lockedText;

	void ShowLocked(int unlockLevel) const;
	void Show(int count, bool marked) const;
};

// Shows the things in a gift.
class LevelGiftControl : public Component
{
public:
	static constexpr int LastPrize = -1;
	Ref<AwardRow> Items;

	// The page gift of that level, if it has one, or LastPrize.
	void init(int level);
};
