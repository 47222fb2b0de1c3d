#include "map/end/ChosenCompanion.h"

#include "data/player/DataBase.h"
#include "data/settings/Paths.h"
#include "engine/core/Describe.h"
#include "engine/core/Template.h"
#include "engine/motion/Figure.h"

static const auto chosenCompanionDescription =
    Describe<ChosenCompanion>("ChosenCompanion").Field("Mood", &ChosenCompanion::Mood);

void ChosenCompanion::Awake()
{
	auto* figure = Template(Paths::LoadFriendSpine(DataBase::Instance()->FriendSpineId)).Make<Figure>({}, object);
	figure->Default = Mood;
	figure->Play(0, Mood, true);
}
