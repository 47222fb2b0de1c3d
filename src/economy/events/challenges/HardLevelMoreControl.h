#pragma once

// The ways to a challenge: the list of them all, and a button for a single one.

#include "data/player/HardLevel.h"
#include "engine/core/Template.h"

class ClipPlayer;
class ScrollArea;
class Text;

// The list comes back where it was left.
class HardLevelMoreControl : public Component
{
public:
	Ref<ScrollArea> List;
	Ref<Object> LevelGrid;
	Template LevelBtnPrefab;
	Ref<Text> ProgressText;

	void CloseWin();

	void Start() override;
};

class HardLevelMoreBoxBtnControl : public Component
{
public:
	Ref<Text> id;
	Ref<Object> OpenObj; // one of these three
	Ref<Object> ClosedObj;
	Ref<Object> PassedObj;

	void SetInfo(const HardLevel& record) const;
};

class HardLevelBtnGhostControl : public Component
{
public:
	std::array<Ref<Object>, 3> GhostPic;
	std::array<Ref<Object>, 4> BoxTypePic; // in the order of Box
	Ref<ClipPlayer> BoxShowEffect;

	void Init(const HardLevel& record);
	// Opens nothing yet, and only sounds like a click once there is a record. Whoever switches the challenges on
	// (Challenges.h) opens their window here.
	void OpenWin();
	// A challenge that has just opened.
	void BoxShow(); // offered

private:
	enum Box : std::size_t
	{
		InProgress,
		Ready,
		Taken,
		Locked
	};
	// All are locked while DataBase::IsOpenHardLevel is set, whatever its name says. Nothing sets it today.
	static Box BoxOf(const HardLevel& record);
	void Show(Box box, const std::array<int, 3>& stars) const;

	bool hasRecord = false;
};
