#include "data/player/DataBase.h"
#include "data/settings/Paths.h"
#include "engine/core/Describe.h"
#include "engine/core/Template.h"
#include "engine/motion/Figure.h"

#include <string>

namespace {

// Shows the companion who came along, glad or sad with the player.
class ChosenCompanion : public Component
{
public:
	// The clip that it plays over and over: "joy" or "loss".
	std::string Mood;

	void Awake() override;
};

const auto chosenCompanionDescription =
    Describe<ChosenCompanion>("ChosenCompanion").Field("Mood", &ChosenCompanion::Mood);

} // namespace

void ChosenCompanion::Awake()
{
	auto* figure = Template(Paths::LoadFriendSpine(DataBase::Instance()->FriendSpineId)).Make<Figure>({}, object);
	figure->Default = Mood;
	figure->Play(0, Mood, true);
}
