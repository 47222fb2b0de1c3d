#include "hud/FriendSkillController.h"

#include "engine/core/Describe.h"
#include "engine/core/Template.h"
#include "engine/motion/Figure.h"
#include "pieces/Effects.h"

static const auto friendSkillControllerDescription = Describe<FriendSkillController>("FriendSkillController")
                                                         .Operation("FriendClick", &FriendSkillController::FriendClick)
                                                         .Operation("ChangeSkin", &FriendSkillController::ChangeSkin);

void FriendSkillController::Show(int companion, int dress)
{
	if (figure)
		figure->object->Destroy();
	voice = companion;
	figure = Template("UI/Play/Top/SpineFriend" + std::to_string(dress)).Make<Figure>({}, object);
}

void FriendSkillController::FriendClick()
{
	figure->Play(1, "jump", false);
	Effects::Sound("FriendClick" + std::to_string(voice));
}

void FriendSkillController::FriendSkill()
{
	figure->Play(1, "skill", false);
	Effects::Sound("FriendSkill" + std::to_string(voice));
}

void FriendSkillController::ChangeSkin()
{
	figure->Wear(figure->Skin == "pf1" ? "default" : "pf1");
}
