#pragma once

// Who comes along into the level, in the window before it: one companion for each skill, each in up to three dresses
// (Companions.h).

#include "engine/core/Component.h"

#include <array>

class Button;
class ClipPlayer;
class Figure;
class LocalizedText;

class CompanionChoice : public Component
{
public:
	Ref<Object> FreindShowObj; // where the chosen one stands
	Ref<Object> FreindLeftBtn;
	Ref<Object> FreindRightBtn;
	std::array<Ref<Button>, 4> ChooseItemBtn;
	std::array<Ref<Object>, 4> ChooseItemOkPic;
	std::array<Ref<ClipPlayer>, 4> Locks; // the first has none
	Ref<LocalizedText> SkillText;

	void ChooseItemClick(int skill);
	void LeftBtnClick() { ChangeDress(-1); }
	void RightBtnClick() { ChangeDress(1); }

	void Awake() override;

private:
	void Choose(int companion);
	void ChangeDress(int way);
	Figure* ShowFigure(int companion);
	// For a moment shows who is missing, and says what would bring them.
	void ShowLocked(int skill);
	// For the friend who comes with the first pack.
	Routine VisitShop();
};
