#pragma once

// The collection of companions: those who are with the player, those still to meet, and places for more. A tap on one
// turns to its card.

#include "engine/core/Describe.h"
#include "engine/core/Template.h"

#include <span>

class CompanionCard;
class Image;
class LocalizedText;
class Text;

class FriendsPopupControl : public Component
{
public:
	Ref<Object> FriendListWin;
	Ref<CompanionCard> FriendInfoWin;
	Ref<Object> PanelObj; // gets the sections
	Template TitleObj;    // a section
	Template IconObj;
	Ref<Text> FriendGetNum;
	int MaxFriendNum = 12; // places in all
	Ref<Object> GoToShopBtn;
	Signal OnCardShown;

	// Offered: justPic shows the face only; without formFriendWin, the companion who comes along stands there.
	void ShowFriendInfo(int friendId, bool justPic, bool formFriendWin);
	void HideFriendInfo();
	// For the companion who comes with the first pack.
	Routine ShopWinShow();
	// The card gives way to the list, and the list to the map.
	void Back();

	void Awake() override;

private:
	void FillList();
	// Returns what holds its icons.
	Object* AddSection(const char* title, std::span<const int> companions, bool owned) const;
};

// A heading in the list, and the icons below it.
class FriendTitleControl : public Component
{
public:
	Ref<LocalizedText> InfoText;
	Ref<Object> Icons;
};

// One place in the list.
class FriendIconControl : public Component
{
public:
	static constexpr int Nobody = -1;
	int FriendId = Nobody;
	Ref<Image> Icon;
	Ref<Object> OpenBg;
	Ref<Object> Lock;
	Color LockedTint;

	void SetInfo(int id, bool opened);
	void ClickIcon();
};
