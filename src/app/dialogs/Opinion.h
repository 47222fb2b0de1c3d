#pragma once

// The windows that ask what the player thinks of the game. Who has answered one of them is not asked by the map again.

#include "engine/core/Component.h"

#include <string>
#include <vector>

class Toggle;
class WindowObject;

// The player has not answered yet, and there is a store to be rated in.
bool MayAskForRating();

// Five stars. Four or five of them lead to the store; the thanks behind it offer the form.
class AppraiseController : public Component
{
public:
	Ref<Object> Obj1; // the page with the stars
	Ref<Object> Obj2; // the thanks
	std::vector<Ref<Object>> StarObj;
	Ref<Object> PingFenBtn0; // grey, until a star is tapped
	Ref<Object> PingFenBtn;
	int starNumber = 0;

	void StarClick(int number);
	void PingFenClick();
	void PingFenClose();

	void Start() override;
};

// Six things that could be better.
class FeedbackControl : public Component
{
public:
	std::vector<Ref<Toggle>> Toggles;
	Ref<Object> SubmissionBtn0; // grey, while nothing is ticked
	Ref<Object> SubmissionBtn;

	void ToggleClick();
	// "1,3,6" or "2,5,": every choice but the last of the form has a comma behind it.
	std::string GetChoice() const;
	void SubmissionClick();
	void SubmissionClose();
	void SubmissionOkClick();
};

// The older way in three windows: pingfen_1 asks, pingfen_2 offers a mail, pingfen_3 the store.
class PingfenControl : public Component
{
public:
	Ref<WindowObject> PingfenPopup;
	Ref<WindowObject> EmailPopup;

	void PingfenWin();
	void EmailWin();
	void OnGooglePlusClick();
	void OnGooglePlusClose();
	void SendEmail();
};
