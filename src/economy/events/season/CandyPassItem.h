#pragma once

// A row of the season's pass: the number of its step on a line that fills as shells come, and a gift on either side.

#include "economy/events/season/Season.h"
#include "engine/ui/ScrollList.h"

class ClipPlayer;
class Image;
class Text;

class CandyPassItem : public Component
{
public:
	bool IsVip = false;
	Ref<Image> Icon;
	Ref<Text> Num;
	Ref<Object> CanGetPic; // one of these three
	Ref<Object> GetPic;
	Ref<Object> LockPic;
	Ref<Object> Guang;        // behind a companion
	Ref<Object> FriendChange; // the companion is with the player already, and coins come instead

	void SetInfo(const ActivityStep& newStep);
	// It looks locked until the row's line has reached it.
	void SetLockPic() { UpdateWithType(Season::State::Locked); }
	void ShowOpen();
	void GetClick();

private:
	Season::Lane Lane() const { return IsVip ? Season::Lane::Vip : Season::Lane::Free; }
	void UpdateWithType(Season::State state) const;

	ActivityStep step;
	int FriendId = 0; // 0 if the gift is no companion
};

class CandyPassItemBar : public Component, public ScrollCell
{
public:
	Ref<Text> text;
	Ref<Image> Bar;
	Ref<Object> Reached;
	Ref<CandyPassItem> Item;
	Ref<CandyPassItem> ItemVip;
	Ref<ClipPlayer> Cheer;

	void ScrollCellIndex(int index) override;

private:
	Routine BarRun();
};
