#pragma once

// The small windows around a sign-in. The start screen does the work (Splash).

#include "engine/core/Component.h"

#include <functional>
#include <string>

class LocalizedText;

// "Signing you in". It is also the sign-in's time limit: when that has passed, the sign-in has failed.
class LoadingController : public Component
{
public:
	Ref<LocalizedText> LoadingText;
	float delay = 20;

	// Says why the sign-in has failed, and closes so much later. An empty text leaves the words as they are.
	void ShowError(const std::string& text, float waitTime);

	void OnEnable() override;
	void Update() override;

private:
	Routine CloseAfter(float seconds);

	double openedAt = 0;
	bool IsClose = false;
};

// "Sign out?"
class FacebookLogoutControl : public Component
{
public:
	void FBLogout();
};

// "Is this game yours, too?" The player has to answer.
class GameQuestion : public Component
{
public:
	Ref<LocalizedText> Words;

	// About a game that has come to this level.
	static void Ask(int level, std::function<void(bool isTheirs)> answer);
	void Answer(bool isTheirs);

private:
	std::function<void(bool)> answer = [](bool) {};
};

// Beside an account's name, as long as its copy cannot be saved.
class CopyRefused : public Component
{
public:
	Ref<Object> Words;

	void Update() override;
};

// From the settings: who is signed in.
class AccountWindow : public Component
{
public:
	Ref<LocalizedText> State;
	Ref<LocalizedText> ButtonText;

	// Signing in and out is done on the start screen, where no other screen shows a game that is about to change.
	void Change();

	void OnEnable() override;
};
