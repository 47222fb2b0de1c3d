#pragma once

// All there is to know about one companion: its figure, what it is like, what it does and where it comes from.

#include "engine/core/Component.h"
#include "engine/draw/Sprite.h"

#include <array>

class Image;
class LocalizedText;

class CompanionCard : public Component
{
public:
	Ref<Object> FreindShowObj; // where it stands
	Ref<Image> FriendSkillIcon;
	std::array<Sprite, 4> SkillRes;
	Ref<LocalizedText> FriendSkillInfoText;
	Ref<LocalizedText> FriendInfoText;
	Ref<LocalizedText> FriendFromText;

	void ShowFigure(int companion) const;
	// Its face in place of the whole figure.
	void ShowPortrait(int companion) const;
	void Tell(int companion) const;
};

// The card as a window of its own, for a companion that is offered as a reward.
class FriendsInfoPopup : public Component
{
public:
	Ref<CompanionCard> Card;

	// By its own number, or by that of an award.
	void SetInfo(int friendId);
};
