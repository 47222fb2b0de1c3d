/*
 * Makes the companion's figure and plays its clips, each with a sound. Show has to come first, as
 * it makes the figure the others act on and sets the number that ends the sound's name.
 */
#include "hud/FriendSkillController.h"

#include "data/settings/Paths.h"
#include "data/settings/Settings.h"
#include "engine/core/Describe.h"
#include "engine/core/Template.h"
#include "engine/motion/Figure.h"
#include "pieces/Effects.h"

static const auto friendSkillControllerDescription = Describe<FriendSkillController>("FriendSkillController")
                                                         .Operation("FriendClick", &FriendSkillController::FriendClick)
                                                         .Operation("ChangeSkin", &FriendSkillController::ChangeSkin);

void FriendSkillController::Show(int companion)
{
	voice = Settings::SkillIconChange(companion);
	figure = Template(Paths::LoadFriendSpine(companion)).Make<Figure>({}, object);
}

void FriendSkillController::Act(const char* clip, const std::string& sound)
{
	figure->Play(1, clip, false);
	// With a voice of 2, a touch plays "FriendClick2".
	Effects::Sound(sound + std::to_string(voice));
}

void FriendSkillController::ChangeSkin()
{
	// Whatever skin is not pf1 gives way to pf1.
	figure->Wear(figure->Skin == "pf1" ? "default" : "pf1");
}
