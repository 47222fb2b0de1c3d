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
	const DataBase& data = *DataBase::Instance();
	const int companion = data.FriendSpineId != 0 ? data.FriendSpineId : data.EnergyBallChoose;
	auto* figure = Template(Paths::LoadFriendSpine(companion)).Make<Figure>({}, object);
	figure->Default = Mood;
	figure->Play(0, Mood, true);
}
