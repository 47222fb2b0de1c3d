#pragma once

// The autumn gifts as the player sees them: a button on the map while they are offered, and the window with the packs.

#include "economy/events/AutumnOffer.h"
#include "engine/core/Component.h"

class AwardRow;
class Badge;
class Text;

class ThanksgivingGift : public Component
{
public:
	Ref<Badge> IsGetPicTG;
	Ref<Text> OpenTimeTxt;

	void Awake() override;

private:
	void UpdateRed();
};

class ThanksGiving : public Component
{
public:
	std::array<Ref<Object>, AutumnOffer::Packs.size()> BuyGift;
	std::array<Ref<AwardRow>, AutumnOffer::Packs.size()> Contents;

	// Packs count from 1 here, as the player sees them.
	void TakePack(int number);

	void Awake() override;

private:
	void ShowPacks() const;
};
