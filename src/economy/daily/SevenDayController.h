#pragma once

// The window of the daily gifts: seven presents, of which today's can be opened. The rules are those of SevenDays; what
// each day gives stands in the template.

#include "economy/rewards/Award.h"

class ClipPlayer;
class AwardRow;
class LocalizedText;
class Text;
struct SevenDays;

// One of the days.
class SignInGiftController : public Component
{
public:
	int curDay = 1;
	std::string Gift;
	int FriendId = -1; // who comes with it, unless the player has that companion already
	Ref<LocalizedText> DayText;
	Ref<AwardRow> Items;
	Ref<Object> Blue; // the ground of the day that can be claimed
	Ref<Object> Gary; // and of one that has passed
	Ref<Object> IsGetPic;
	Ref<ClipPlayer> BoxObj;
	Ref<Object> GiftObj; // the box when it has been opened
	Ref<Object> PetObj;

	Award ItemInfo() const;
	void getUpdate(const SevenDays& days) const;

private:
	bool BringsFriend() const;
};

class SevenDayController : public Component
{
public:
	std::vector<Ref<SignInGiftController>> DailyReawrdList;
	Ref<Object> GetObj;   // while a gift can be claimed
	Ref<Object> GetOkObj; // and afterwards
	Ref<Text> NextTimeText;
	// For testers: the round begins anew.
	bool CleanTime = false;

	void GetAwardBtn();

	void Awake() override { getUpdate(); }
	void Update() override;

private:
	void getUpdate();
	Routine GetAward(int day);

	bool CanGet = false;
	bool claimed = false;
};
