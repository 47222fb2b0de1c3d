#pragma once

// The window of one challenge: a road with three levels, a ghost on each that is not yet beaten, and the chest.

#include "data/player/HardLevel.h"
#include "engine/core/Component.h"
#include "engine/draw/Sprite.h"

class AwardRow;
class ClipPlayer;
class Image;
class HardLevelButtonControl;
class LocalizedText;

class HardLevelControl : public Component
{
public:
	static constexpr std::size_t Levels = 3;

	std::array<float, Levels> DeadTime = {1, 1, 2}; // of each ghost
	std::array<Ref<Image>, Levels> RoadPic;         // from each level onwards
	std::array<Ref<ClipPlayer>, Levels> GhostPic;
	std::array<Ref<HardLevelButtonControl>, Levels> LevelBtnList;
	std::array<Sprite, 3> LevelBtnRes; // beaten, current, locked
	Ref<Object> BoxClosed;
	Ref<Object> BoxOpened;
	Ref<Object> BoxShine; // while it waits to be taken
	Ref<Object> HeadPic;
	Ref<Object> HeadPicDi;
	Ref<Object> OpenEffect;
	Ref<LocalizedText> id;
	Ref<Object> ItemWin;
	Ref<AwardRow> GiftItem;

	// isFirst: one of its levels has just been beaten, and that step is shown.
	void Init(const HardLevel& record, bool isFirst);
	void GetGiftBtn();
	void ShowItemWin() { ItemWin->SetActive(true); }
	void CloseItemWin() { ItemWin->SetActive(false); }
	// It stays, hidden, for the next challenge.
	void CloseWin();

private:
	void ShowWindow(bool shown) const;
	// As it looks when the player has beaten so many of its levels.
	void UpdateHeadPos(std::size_t beaten);
	void UpdateBtnPic(std::size_t beaten); // the levels alone
	void ShowBox(bool opened) const;
	void TakeBox();
	// The player has just beaten this level, and goes on to the next one or to the chest.
	Routine RoadMove(std::size_t level);

	HardLevel hardLevel;
};
