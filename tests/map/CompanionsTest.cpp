// The collection of companions, their cards, and the head that talks above them.

#include "catalogue/LevelFactory.h"
#include "data/settings/Keys.h"
#include "data/settings/Paths.h"
#include "data/text/Localization.h"
#include "economy/OwnTables.h"
#include "engine/core/Template.h"
#include "engine/draw/Image.h"
#include "engine/motion/Figure.h"
#include "engine/sound/AudioSource.h"
#include "Errors.h"
#include "map/companions/CompanionCard.h"
#include "map/companions/ExplorerHead.h"
#include "map/companions/FriendsPopupControl.h"
#include "Phone.h"

#include <algorithm>
#include <gtest/gtest.h>
#include <set>

namespace {

struct CompanionsTest : testing::Test, UsedPhone
{
	void OpenCollection()
	{
		OpenMap();
		Tap("FriendBtn");
	}
	// The companions' numbers in the order of the tree, which is what the tests compare. Section 0
	// holds the owned, section 1 the others; a section that is missing throws.
	static std::vector<int> Listed(int section)
	{
		std::vector<int> companions;
		The("View/Sections")
		    .Children()
		    .at(std::size_t(section))
		    ->ForEach<FriendIconControl>([&](const FriendIconControl* icon) { companions.push_back(icon->FriendId); });
		return companions;
	}
	static std::string Info(const std::string& which) { return Localization::Get("IDS_COMMON_FRIEND_INFO_" + which); }
};

TEST_F(CompanionsTest, TheCollectionListsTheOwnedFirstAndTellsAboutEach)
{
	// Level 10 brings companion 1, but not yet 2, and 21 is owned as a dress. That is why 0, 1 and
	// 21 stand in the first section, and why the rest ends with the entry for Nobody.
	data.SaveOpendedLevel(10);
	data.SaveFriendsOpenedId(21);
	OpenCollection();
	Look("companions");
	EXPECT_EQ(Listed(0), std::vector({0, 1, 21}));
	EXPECT_EQ(Listed(1), std::vector({2, 3, 10, 11, 12, 13, 20, 23, FriendIconControl::Nobody}));
	EXPECT_EQ(Words("Owned/Count"), "3");

	Tap("Friend23");
	Seconds(0.5f);
	Look("companion-card");
	EXPECT_TRUE(Shows("Card/Figure/SpineFriend23(Clone)"));
	// The words on the skill are those of companion 3, while origin and nature have texts of 23's
	// own.
	EXPECT_EQ(Words("Card/Skill/Words"), Info("3_3"));
	EXPECT_EQ(Words("Card/From"), Info("4_23"));
	EXPECT_EQ(Words("Card/Nature"), Info("5_23"));
	EXPECT_FALSE(Shows("ShopBtn"));

	Tap("Buttons/BackBtn");
	Tap("Friend20");
	Look("companion-otter");
	EXPECT_EQ(Words("Card/From"), Info("4_20")) << "not where the summer's otter is found";

	Tap("Buttons/BackBtn");
	Tap("Friend1");
	Look("companion-with-you");
	EXPECT_EQ(Words("Card/From"), Localization::Get("IDS_COMMON_MAP_WIN_6_1")) << "not when it will join";

	// The back key leaves the card first.
	Do("key back");
	EXPECT_TRUE(Shows("Friend21"));
	Do("key back");
	Seconds(0.5f);
	EXPECT_FALSE(Shows("FriendsPopup(Clone)"));
}

TEST_F(CompanionsTest, TheOwlLeadsToTheShopAndIsInTheCollectionAfterwards)
{
	OpenCollection();
	Tap("Friend3");
	Look("companion-owl");
	Tap("Buttons/ShopBtn");
	ASSERT_TRUE(Shows("ShopWin(Clone)"));
	// Nothing is bought in the shop; the payment is only recorded while it is open. The card
	// underneath must notice this once the shop is left, without being opened anew, and drop its
	// button.
	data.SaveFirstPay();
	Tap("LeaveBtn");
	EXPECT_FALSE(Shows("Buttons/ShopBtn"));
	Tap("Buttons/BackBtn");
	EXPECT_EQ(Listed(0), std::vector({0, 1, 2, 3}));
}

TEST_F(CompanionsTest, OthersMayAskForAFaceOrForWhoComesAlong)
{
	OpenCollection();
	auto* window = The("FriendsPopup(Clone)").Get<FriendsPopupControl>();
	// The stored face decides here: companion 1 is asked for, but the figure shown is 11. With the
	// first flag set, the next call shows a picture in place of the figure.
	data.FriendSpineId = 11;
	window->ShowFriendInfo(1, false, false);
	EXPECT_TRUE(Shows("Card/Figure/SpineFriend11(Clone)"));
	window->ShowFriendInfo(1, true, false);
	// The earlier figure need only be gone after a frame.
	Frames(1);
	EXPECT_TRUE(Shows("Card/Figure/FriendPic"));
	EXPECT_FALSE(Shows("SpineFriend11(Clone)"));
}

TEST_F(CompanionsTest, ACompanionInTheSeasonHasACardOfItsOwn)
{
	OwnTables own;
	own.SetSeason({9});
	// An award carries the companion's number plus 1000, so 1010 stands for 10, and the figure
	// below must be SpineFriend10.
	own.tables.ActivityInfoList["season1001"][0].award = "1010#1";
	OpenMap();
	Tap("Right/Season");
	Tap("Cell 0/Free");
	Look("companion-offered");
	ASSERT_TRUE(Shows("Card/Figure/SpineFriend10(Clone)"));

	auto* popup = The("FriendsInfoPopup(Clone)").Get<FriendsInfoPopup>();
	popup->SetInfo(1021);
	// There is no companion 7, so this call logs the one error expected and leaves the card as
	// 1021 has filled it, with the text of 21.
	popup->SetInfo(1007);
	EXPECT_EQ(TakeErrors().size(), 1U);
	EXPECT_EQ(Words("Card/From"), Info("4_21"));
	Tap("OkBtn");
	EXPECT_FALSE(Shows("FriendsInfoPopup(Clone)"));
}

TEST_F(CompanionsTest, TheHeadMovesItsMouthForAsLongAsItTalks)
{
	OpenCollection();
	Seconds(1.5f);
	const Object* head = &The("FriendsPopup(Clone)/Head");
	const std::vector<Sprite>& mouths = head->Get<ExplorerHead>()->TalkSprites;
	Do("tap FriendsPopup(Clone)/Head");
	std::vector<long> seen;
	int lastOpen = 0;
	for (int frame = 0; frame < 180; frame++) {
		const long mouth = std::ranges::find(mouths, head->Get<Image>()->sprite) - mouths.begin();
		// Only changes are kept, and the closed mouth before the first word is left out. Frames
		// that show 0, 0, 1, 1, 2, 1, 0, 1 give the list 1, 2, 1, 0, 1.
		if (seen.empty() ? mouth != 0 : mouth != seen.back())
			seen.push_back(mouth);
		lastOpen = mouth != 0 ? frame : lastOpen;
		Frames(1);
	}
	// Only the beginning is compared. A list that is too short is filled up with 0 and cannot
	// match, since the expected one ends with 1.
	seen.resize(5);
	EXPECT_EQ(seen, std::vector<long>({1, 2, 1, 0, 1}));
	// The talk lasts about 1.6 seconds, which is 96 frames; the last open mouth may lie 12 frames
	// to either side of that.
	EXPECT_NEAR(lastOpen, 1.6 * 60, 12);

	// The order matters: Friend1 opens the card on which BackBtn is found. The pause at the end of
	// each round lets the mouth close, so the next sound starts from rest.
	for (const auto& [button, mumble] :
	    {std::pair("Owned", "Mumble4"), {"Friend1", "Mumble2"}, {"BackBtn", "Mumble1"}}) {
		Do(std::string("tap ") + button + "\nwait 2");
		EXPECT_EQ(head->Get<AudioSource>()->clip, Sound(mumble));
		EXPECT_TRUE(head->Get<AudioSource>()->IsPlaying()) << button;
		EXPECT_NE(head->Get<Image>()->sprite, mouths[0]) << button;
		Seconds(2.6f);
		EXPECT_EQ(head->Get<Image>()->sprite, mouths[0]) << button;
	}
}

TEST_F(CompanionsTest, EachHasAllItsClipsAndADressOfItsOwn)
{
	std::set<std::pair<std::string, std::string>> dresses;
	for (const int companion : DataBase::FriendListAll) {
		SCOPED_TRACE(companion);
		const auto* figure = Template(Paths::LoadFriendSpine(companion)).Make<Figure>({}, Object::Make("Stage"));
		for (const char* clip : {"stand", "jump", "joy", "skill", "loss"})
			EXPECT_TRUE(figure->Clips.contains(clip)) << clip;
		const Object& body = *figure->object->Child("Hop");
		const Object* hat = body.Child("Head")->Child("Hat");
		// A hat that is switched off counts as none, whatever picture it holds. Two companions may
		// share a body or a hat, but the same pair twice would leave the set smaller than the
		// list.
		dresses.emplace(
		    body.Child("Body")->Get<Image>()->sprite.Name(), hat->IsActive() ? hat->Get<Image>()->sprite.Name() : "");
	}
	EXPECT_EQ(dresses.size(), DataBase::FriendListAll.size());
}

TEST_F(CompanionsTest, AStoredCompanionWhoDoesNotExistGivesWayToOneWhoDoes)
{
	// One number is too high and one is negative; both have to end as companion 0 once the start
	// window has been opened.
	for (const int stored : {91, -4}) {
		device->preferences.SetInt(Keys::string_friend_id, stored);
		OpenMap();
		Tap("PlayBtn");
		EXPECT_EQ(device->preferences.GetInt(Keys::string_friend_id), 0);
	}
}

TEST_F(CompanionsTest, TheStartWindowOffersWhoHasJoinedInTheDressesThatAreOwned)
{
	const auto chosen = [this] { return device->preferences.GetInt(Keys::string_friend_id); };
	data.SaveOpendedLevel(10);
	data.SaveFriendsOpenedId(21);
	OpenMap();
	Tap("PlayBtn");
	// Nobody was chosen before, so the 1 comes from having joined by level 10.
	EXPECT_EQ(chosen(), 1) << "who has just joined comes along";
	EXPECT_TRUE(Shows("Skills/1/Ok") && !Shows("Skills/0/Ok")) << "and is marked";
	Tap("Skills/2");
	EXPECT_EQ(data.EnergyBallChoose(), 1) << "the third joins at level 20";
	Seconds(3);
	EXPECT_FALSE(Shows("Friend/Left"));
	// From 1 the next dress would be 11, but only 21 is owned, so one tap has to skip it. As 21 is
	// the last, the arrow to the right then goes.
	Tap("Friend/Right");
	EXPECT_EQ(chosen(), 21) << "past the dress that is not owned";
	EXPECT_TRUE(Shows("Friend/Figure/SpineFriend21(Clone)"));
	EXPECT_FALSE(Shows("Friend/Right"));
	Tap("Friend/Left");
	EXPECT_EQ(chosen(), 1);
	Tap("Friend/Right");
	// Companion 0 is picked by hand and the window opened again. If the newcomer were put forward
	// each time, the choice would be back at 1.
	Tap("Skills/0");
	Tap("LevelStartWin(Clone)/CloseBtn");
	Tap("PlayBtn");
	EXPECT_EQ(chosen(), 0) << "a newcomer is chosen once";
}

} // namespace
