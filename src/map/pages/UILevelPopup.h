#pragma once

// The start popup of the fixed pages, for LevelFactory::CurrentLevel: its stars, the boosters for a start, and a way in
// that costs a life. Nothing else in the game takes one.

#include "engine/core/Component.h"

#include <array>

class AwardRow;
class LocalizedText;
class LevelGiftControl;

class UILevelPopup : public Component
{
public:
	Ref<LocalizedText> levelText;
	std::array<Ref<Object>, 3> Stars;
	Ref<LevelGiftControl> Gift;
	Ref<LocalizedText> LivesText;

	// Without a life, lives are offered.
	void PlayButtonClick();

	void Awake() override;
	void Update() override;
};

// Shows the things in a gift.
class LevelGiftControl : public Component
{
public:
	static constexpr int LastPrize = -1; // offered
	Ref<AwardRow> Items;

	// The page gift of that level, if it has one, or LastPrize.
	void init(int level);
};
