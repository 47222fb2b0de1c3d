/*
 * Lets the player pick a companion by skill and change that companion's dress, and remembers the
 * choice. A number holds both: the skill is the base dress, and each further dress adds OneDress.
 * Every lasting change goes through Choose, which stores the number and redraws the window from
 * it. A locked friend is shown by ShowLocked without touching the stored choice, so that a delayed
 * Choose can bring the present one back.
 */
#include "map/start/CompanionChoice.h"

#include "app/sound/MusicFactory.h"
#include "app/windows/WindowController.h"
#include "data/player/Companions.h"
#include "data/player/DataBase.h"
#include "data/settings/Paths.h"
#include "economy/shop/ShopController.h"
#include "engine/core/Template.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/Figure.h"
#include "engine/ui/Button.h"
#include "platform/Device.h"

#include <algorithm>

static const auto companionChoiceDescription = Describe<CompanionChoice>("CompanionChoice")
                                                   .Field("FriendShowObj", &CompanionChoice::FreindShowObj)
                                                   .Field("FriendLeftBtn", &CompanionChoice::FreindLeftBtn)
                                                   .Field("FriendRightBtn", &CompanionChoice::FreindRightBtn)
                                                   .Field("ChooseItemBtn", &CompanionChoice::ChooseItemBtn)
                                                   .Field("ChooseItemOkPic", &CompanionChoice::ChooseItemOkPic)
                                                   .Field("Locks", &CompanionChoice::Locks)
                                                   .Field("SkillText", &CompanionChoice::SkillText)
                                                   .Operation("ChooseItemClick", &CompanionChoice::ChooseItemClick)
                                                   .Operation("LeftBtnClick", &CompanionChoice::LeftBtnClick)
                                                   .Operation("RightBtnClick", &CompanionChoice::RightBtnClick);

// How long a friend who has not joined yet is shown.
static constexpr float VisitTime = 3;
static constexpr int OneDress = 10; // so far apart are the numbers of one friend
static constexpr int AllDresses = 30;

void CompanionChoice::Awake()
{
	for (std::size_t skill = 0; skill < Locks.size(); skill++)
		if (Locks[skill])
			Locks[skill]->object->SetActive(!DataBase::Instance()->IsFriendOpen(static_cast<int>(skill)));
	const int companion = Device::Get().preferences.GetInt(Keys::string_friend_id);
	// A stored number that is not in the list falls back to companion 0. Choose then writes it
	// back and draws the window for the first time.
	Choose(std::ranges::count(DataBase::FriendListAll, companion) > 0 ? companion : 0);
}

// The owned dress before or after the present one; -1 if there is none.
static int NextDress(int companion, int way)
{
	// From 2 with way 1 it tries 12 and 22 and stops at 32; from 22 with way -1 it tries 12, then
	// 2. Numbers below OneDress pass without being asked for, since the base dress needs no
	// purchase of its own here.
	for (int next = companion + way * OneDress; next >= 0 && next < AllDresses; next += way * OneDress)
		if (next < OneDress || DataBase::Instance()->IsFriendOpen(next))
			return next;
	return -1;
}

void CompanionChoice::Choose(int companion)
{
	const int skill = Settings::SkillIconChange(companion);
	DataBase::Instance()->FriendSpineId = companion;
	Preferences& store = Device::Get().preferences;
	store.SetInt(Keys::energy_ball_choose, skill);
	store.SetInt(Keys::string_friend_id, companion);

	for (int i = 0; i < 4; i++)
		ChooseItemOkPic[static_cast<std::size_t>(i)]->SetActive(i == skill);
	FreindLeftBtn->SetActive(NextDress(companion, -1) >= 0);
	FreindRightBtn->SetActive(NextDress(companion, 1) >= 0);
	SkillText->Show("IDS_COMMON_FRIEND_INFO_3_" + std::to_string(skill));
	// A return still pending from ShowLocked would otherwise redraw the figure a moment after this
	// choice.
	CancelCalls("visit");
	ShowFigure(companion)->Play(1, "jump", false);
}

void CompanionChoice::ChangeDress(int way)
{
	const int next = NextDress(DataBase::Instance()->FriendSpineId, way);
	if (next >= 0)
		Choose(next);
}

Figure* CompanionChoice::ShowFigure(int companion)
{
	// The old figure goes first, so that one stands there at a time. The choice itself is not
	// changed here, which ShowLocked relies on.
	FreindShowObj->DestroyChildren();
	return Template(Paths::LoadFriendSpine(companion)).Make<Figure>({}, FreindShowObj);
}

void CompanionChoice::ChooseItemClick(int skill)
{
	if (DataBase::Instance()->IsFriendOpen(skill)) {
		MusicFactory::Current()->ButtonClickChooseItemAudio();
		// The skill is also the number of the base dress, so a tap on 2 while 12 is worn puts 2
		// back on.
		Choose(skill);
		return;
	}
	ShowLocked(skill);
	if (skill == Player::ShopFriend && !WindowController::IsOpen("ShopWin"))
		Run(VisitShop());
}

void CompanionChoice::ShowLocked(int skill)
{
	if (Locks[static_cast<std::size_t>(skill)])
		Locks[static_cast<std::size_t>(skill)]->Play("Shake");
	TellOrigin(*SkillText, skill);
	// The words are about this one, so it is this one that stands beside them.
	ShowFigure(skill);
	FreindLeftBtn->SetActive(false);
	FreindRightBtn->SetActive(false);
	// Each tap starts the time anew. After taps at 0 and 2 seconds the visit ends at 5; without
	// the cancel, the first call would end it at 3.
	CancelCalls("visit");
	After(
	    VisitTime, [this] { Choose(DataBase::Instance()->FriendSpineId); }, "visit");
}

Routine CompanionChoice::VisitShop()
{
	ShopController::Open();
	co_await Until([] { return !WindowController::IsOpen("ShopWin"); });
	if (DataBase::Instance()->IsFriendOpen(Player::ShopFriend)) {
		// The lock was set in Awake and is not looked at again, so it has to be hidden here. The
		// tap that follows finds the friend open and chooses them.
		Locks[Player::ShopFriend]->object->SetActive(false);
		ChooseItemClick(Player::ShopFriend);
	}
}
