#pragma once

// What the player sees of the lives: the counter at the top of the map, and the window that sells a refill. The rules
// are those of Lives.

#include "engine/core/Component.h"

class LocalizedText;
class Text;

// The object "LifeBar". While it is shown it counts the seconds; whoever gives or takes lives tells it so.
class Life : public Component
{
public:
	Ref<Text> lifeText;
	Ref<Object> lifeInfinite;
	Ref<Text> timerText;
	Ref<Object> fullText;
	float RefreshTime = 1;

	// Lives came or went; how many does not matter.
	void AddLife(int count);
	// A level starts.
	void ReduceLife(int count);

	void OnEnable() override;
	void Update() override;
	void OnDisable() override;
	void OnApplicationPause(bool paused) override;
	void OnApplicationQuit() override { OnDisable(); }

private:
	void Refresh();
};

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
