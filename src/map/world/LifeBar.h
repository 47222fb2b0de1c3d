#pragma once

// What the player sees of the lives: the counter at the top of the map, and a small window that sells what is missing.
// The rules are those of Lives.

#include "engine/core/Component.h"

class LocalizedText;
class Text;

class Life : public Component
{
public:
	Ref<Text> lifeText;
	Ref<Object> lifeInfinite;
	Ref<Text> timerText;
	Ref<Object> fullText;

	// Takes what a level costs.
	void ReduceLife(int count);

	void Awake() override;
	void OnEnable() override { Refresh(); }

private:
	void Refresh();
	// Lives came or went.
	Routine AddLife();
};

// Offered: today lives are sold in a shop of their own (ShopBuyLifeController).
class LifePopup : public Component
{
public:
	Ref<LocalizedText> lifeRemain;
	Ref<Text> recoveryCost;
	Ref<Object> recoveryButton;
	Ref<Object> fullText; // in place of price and button
	int cost = 0;

	void RecoveryButtonClick();

	void OnEnable() override;
};
