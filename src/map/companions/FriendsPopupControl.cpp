/*
 * Switches one window between two views, the list of companions and the card of a single one. The
 * list is built from the database's open and locked companions, and after a visit to the shop it
 * is thrown away and built again, so its icons are made fresh and not reused. A tapped icon looks
 * for the control among its parents and hands over its own number, with which the card is filled.
 */
#include "map/companions/FriendsPopupControl.h"

#include "app/windows/WindowController.h"
#include "data/player/Companions.h"
#include "data/player/DataBase.h"
#include "data/text/LocalizedText.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Button.h"
#include "map/companions/CompanionCard.h"
#include "map/world/MapController.h"

static const auto friendsPopupControlDescription =
    Describe<FriendsPopupControl>("FriendsPopupControl")
        .Field("ListWin", &FriendsPopupControl::FriendListWin)
        .Field("InfoWin", &FriendsPopupControl::FriendInfoWin)
        .Field("PanelObj", &FriendsPopupControl::PanelObj)
        .Field("TitleObj", &FriendsPopupControl::TitleObj)
        .Field("IconObj", &FriendsPopupControl::IconObj)
        .Field("FriendGetNum", &FriendsPopupControl::FriendGetNum)
        .Field("MaxFriendNum", &FriendsPopupControl::MaxFriendNum)
        .Field("GoToShopBtn", &FriendsPopupControl::GoToShopBtn)
        .Field("OnCardShown", &FriendsPopupControl::OnCardShown)
        .Operation("HideFriendInfo", &FriendsPopupControl::HideFriendInfo)
        .Operation("ShopWinShow", &FriendsPopupControl::ShopWinShow)
        .Operation("Back", &FriendsPopupControl::Back);
static const auto friendTitleControlDescription = Describe<FriendTitleControl>("FriendTitleControl")
                                                      .Field("InfoText", &FriendTitleControl::InfoText)
                                                      .Field("Icons", &FriendTitleControl::Icons);
static const auto friendIconControlDescription = Describe<FriendIconControl>("FriendIconControl")
                                                     .Field("Icon", &FriendIconControl::Icon)
                                                     .Field("OpenBg", &FriendIconControl::OpenBg)
                                                     .Field("Lock", &FriendIconControl::Lock)
                                                     .Field("LockedTint", &FriendIconControl::LockedTint)
                                                     .Operation("ClickIcon", &FriendIconControl::ClickIcon);

void FriendsPopupControl::Awake()
{
	HideFriendInfo();
	FillList();
}

void FriendsPopupControl::FillList()
{
	DataBase& data = *DataBase::Instance();
	// Comes before the lists are counted and shown, or a companion just won might still stand
	// among the locked ones.
	data.UpdateFriendList();
	FriendGetNum->text = std::to_string(data.FriendListOpen.size());
	// FillList runs more than once. Without this, the sections would pile up.
	PanelObj->DestroyChildren();
	AddSection("IDS_COMMON_MAP_WIN_6_1", data.FriendListOpen, true);
	Object* locked = AddSection("IDS_COMMON_MAP_WIN_6_2", data.FriendListLock, false);
	// Empty places follow the locked companions: with 9 in FriendListAll and 12 places, three are
	// added; with 12 or more companions, none.
	for (auto place = std::ssize(DataBase::FriendListAll); place < MaxFriendNum; place++)
		IconObj.Make<FriendIconControl>({}, locked)->SetInfo(FriendIconControl::Nobody, false);
}

Object* FriendsPopupControl::AddSection(const char* title, std::span<const int> companions, bool owned) const
{
	const auto* section = TitleObj.Make<FriendTitleControl>({}, PanelObj);
	section->InfoText->SetKey(title);
	for (const int companion : companions)
		IconObj.Make<FriendIconControl>({}, section->Icons)->SetInfo(companion, owned);
	return section->Icons;
}

void FriendsPopupControl::ShowFriendInfo(int friendId, bool justPic, bool formFriendWin)
{
	const DataBase& data = *DataBase::Instance();
	FriendListWin->SetActive(false);
	FriendInfoWin->object->SetActive(true);
	// justPic wins over formFriendWin. With neither, the figure is that of FriendSpineId, while
	// the text still tells about friendId.
	if (justPic)
		FriendInfoWin->ShowPortrait(friendId);
	else
		FriendInfoWin->ShowFigure(formFriendWin ? friendId : data.FriendSpineId);
	FriendInfoWin->Tell(friendId);
	GoToShopBtn->SetActive(friendId == Player::ShopFriend && !data.HasPack());
	// Fired last, when the card is already filled in.
	OnCardShown.Fire();
}

void FriendsPopupControl::HideFriendInfo()
{
	FriendInfoWin->object->SetActive(false);
	FriendListWin->SetActive(true);
}

Routine FriendsPopupControl::ShopWinShow()
{
	MapController::instance->ShopWinButtonClick();
	co_await Until([] { return !WindowController::IsOpen("ShopWin"); });
	GoToShopBtn->SetActive(!DataBase::Instance()->HasPack());
	// The shop may have brought a companion, who then has to move from the locked section to the
	// open one.
	FillList();
}

void FriendsPopupControl::Back()
{
	if (FriendInfoWin->IsShown())
		HideFriendInfo();
	else
		Get<WindowController>()->Close();
}

void FriendIconControl::SetInfo(int id, bool opened)
{
	FriendId = id;
	OpenBg->SetActive(opened);
	Lock->SetActive(!opened && id != Nobody);
	// An empty place has neither lock nor open background, and its button takes no tap.
	Get<Button>()->interactable = id != Nobody;
	// Leaves before a name or a portrait is asked for with -1.
	if (id == Nobody)
		return;
	object->SetName("Friend" + std::to_string(id));
	Icon->sprite = PortraitOf(id);
	// Only a locked icon is given a colour. One that turned from locked to open would keep its
	// tint, so SetInfo counts on a new icon each time.
	if (!opened)
		Icon->color = LockedTint;
}

void FriendIconControl::ClickIcon()
{
	object->GetInParents<FriendsPopupControl>()->ShowFriendInfo(FriendId, false, true);
}
