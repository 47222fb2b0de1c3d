#pragma once

// A booster for a level's start, in the window before it. A tap takes one along, another leaves it at home; a player
// who has none is led to its shop, and what is bought comes along. What a streak of wins gives does so by itself.

#include "data/player/Items.h"
#include "engine/core/Component.h"

class Image;
class LocalizedText;
class Text;

class StartBooster : public Component
{
public:
	int Item = ItemId::Item7;
	Ref<Image> Icon;
	Ref<Text> Amount;
	Ref<Object> Add;    // instead of it, when there is none
	Ref<Object> Ok;     // it comes along
	Ref<Object> Streak; // because of a streak
	Ref<Object> Hand;   // for a player who has just got it
	// Until its level is reached. A booster without a lock is hidden until then.
	Ref<Object> Lock;
	Ref<LocalizedText> LockLevel;

	void Click();
	// Into the level that begins now.
	void TakeAlong() const;

	void Awake() override;
	void Update() override;

private:
	std::size_t Place() const { return std::size_t(Item - ItemId::Item7); }
	bool IsLocked() const;
	bool IsOfUse() const;
	bool IsGiven() const;

	bool chosen = false;
};
