#pragma once

// The reward window: a present springs open, and what was in it flies to its counters when the player collects it.
// Counters stand still until it has gone.
//
// What it shows belongs to the player already, so nothing is lost however it closes. The one exception is an event's
// gift (SetActivityInfo).
//
//	chest.Save();                        // the claim, and in the same frame
//	GiftController::Give("9#50:0#1");    // its reward

#include "data/player/Counters.h"
#include "economy/rewards/Award.h"

class ClipPlayer;
class AwardRow;
class LocalizedText;
struct Activity;

class GiftController : public Component
{
public:
	// Grants an award and shows it.
	static GiftController* Give(std::string_view award);
	// Shows what has been granted. An empty award opens none: another computer of the account has had the reward.
	static GiftController* Show(const Award& award);

	// An empty one, above everything; its opener fills it with one of the calls below.
	static GiftController* Open();
	// The general one: a reward, which `GetItem` grants at once. With the name of a scene, closing the window leads
	// there, and boosters for a level's start are taken along.
	void SetCommonInfo(const Award& itemList, bool GetItem, std::string_view sceneName = {});
	// What is in a basket of the shop.
	void SetItemInfo(std::string_view pack);
	void SetFriendInfo(int item);
	// An event's one gift. It is granted as the window closes; until then it is still to be had.
	void SetActivityInfo(const Activity& activity);

	// Boosters that a level has just unlocked. They wait for the next moment in which a window may open, even if that
	// comes in another run. Then they are shown, with what each of them does.
	static void IntroduceLater(const Award& boosters);
	// Ends when the player has collected them, or at once if there are none.
	static Routine IntroduceNow();
	// The item of that level in the lists below.
	void SetInfo(int level); // offered

	// Everything flies home, and the window closes.
	void GetActivityGift();
	void CloseWin();
	void PlayAni(const std::string& state);
	void GiftGetAudio();

	Ref<ClipPlayer> Ani;
	Ref<AwardRow> ItemParent;
	Ref<AwardRow> NewItems; // in its place when several are introduced: each with what it does below
	Ref<LocalizedText> TitleText;
	Ref<LocalizedText> InfoText;
	Ref<Object> CollectBtn; // comes when there was time to see it all
	std::vector<int> ItemOpenLevel = {7, 10, 14, 18, 22, 24, 28};
	std::vector<int> ItemIdList;
	std::vector<int> ItemNumList;

	void Start() override;

private:
	void Introduce(const Award& award);
	void Present(const Award& award);
	void LayOut(const Award& award);
	Routine OfferToCollect();
	void Explain(const std::string& key);
	void PlayGame() const;

	Award shown;
	std::optional<int> activityGift; // the event that gives it as the window closes
	std::string SceneName;           // where closing it leads, if anywhere
	CounterHold hold;
};
