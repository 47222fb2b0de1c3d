#pragma once

// The window at the end of a level. A win is written down at once (LevelResult.h), then shown: the stars, the score,
// the medal, the coins. A loss shows how far the goals came. From here it goes on to the next level, to another try or
// to the map; the first levels follow each other without the map.

#include "engine/core/Component.h"
#include "engine/draw/Sprite.h"

#include <array>
#include <vector>

class Image;
class LocalizedText;
class Text;
struct LevelResult;

class LevelEndController : public Component
{
public:
	int NotReturnMapLevel = 3;

	// Until the score begins to count, and between its steps.
	float ScoreShowTime = 1.5f;
	float LevelNumberAttTime = 0.1f;

	Ref<Object> SucceedPic;
	Ref<Object> FaildPic;
	Ref<LocalizedText> LevelNumberText;
	Ref<Text> LevelNumber;            // the score
	std::array<Ref<Object>, 3> Stars; // each plays its clip when it is shown
	Ref<Image> MedalPic;              // comes after the stars, with its clip
	std::array<Sprite, 3> MedalRes;   // for one star, two, three
	std::vector<Ref<Object>> Ways; // the buttons that lead on, the map's last; they come when the result has been seen
	Ref<LocalizedText> Praise;
	Ref<LocalizedText> NextText;
	// Below a lost level, while the shop has a basket left: the one for the first, and the one for all others.
	std::array<Ref<Object>, 2> ShopItemList;

	Routine OpenShop();
	// The gift for the last level of a page, without a window of its own.
	void ChallengeLevelAward(int level); // offered
	// A video has been watched: coins, and then on to the map.
	Routine GetVideoCoins();

	// The ways out (WaysOut.cpp). Leave comes first in each: it is false for a second tap, and before the result has
	// been seen.
	bool Leave();
	void NextLevel();
	// To the map, or straight into the next of the first levels.
	void LevelEndWindowClickMap();
	// To the map and no further, even from the first levels, and without an advertisement.
	void ReturnToMap();
	// For the button that says "Map": never straight into a level.
	void MapClick();
	// Gives way to the start window of LevelFactory::CurrentLevel.
	void OpenObjectivesNew();

	void Awake() override;
	void Start() override;

private:
	void ShowWin();
	Routine CountScore(LevelResult result); // what the score was worth: stars, medal, coins
	Routine DropStars(int stars);
	Routine SetScore(int score); // the number itself, which counts up
	void ShowLoss();
	Routine AutoLevelFailed();
	void RandomShowShopItem() const;
	void AllowClick();
	bool SkipsMap() const;
	bool HasNextLevel() const;

	bool allowClick = false;
};
