#pragma once

// The window of one challenge: a road with three levels, a ghost on each that is not yet beaten, and the chest.

#include "data/player/HardLevel.h"
#include "engine/core/Describe.h"
#include "engine/draw/Sprite.h"

class AwardRow;
class ClipPlayer;
class Image;
class LocalizedText;
class Text;

class HardLevelButtonControl : public Component
{
public:
	Ref<Object> StarBg;
	std::array<Ref<Object>, 3> StarPic;
	Ref<Image> BtnPic;
	Ref<Text> NameText;
	// Gets the number of the level. Nothing listens while challenges are switched off.
	Signal OnOpen;

	void Init(int level, const std::string& name, int stars, bool open);
	void OpenLevelWin();

private:
	int levelId = 0;
	bool isOpen = false;
};

class HardLevelControl : public Component
{
public:
	static constexpr std::size_t Levels = 3;

	std::array<float, Levels> DeadTime = {1, 1, 2}; // of each ghost
	std::array<Ref<Image>, Levels> RoadPic;         // from each level onwards
	std::array<Ref<ClipPlayer>, Levels> GhostPic;
	std::array<Ref<HardLevelButtonControl>, Levels> LevelBtnList;
	std::array<Sprite, 3> LevelBtnRes; // passed, current, locked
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
	void ShowItemWin();
	void CloseItemWin();
	// It stays, hidden, for the next challenge.
	void CloseWin();

private:
	void ShowWindow(bool shown) const;
	void UpdateHeadPos(std::size_t level);
	void UpdateBtnPic(std::size_t level);
	void ShowBox(bool opened) const;
	void TakeBox();
	Routine RoadMove(std::size_t index);

	HardLevel hardLevel;
};
