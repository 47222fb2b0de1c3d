#include "data/player/DataBase.h"
#include "engine/core/Describe.h"

namespace {

// A button at the edge of the map, or in its settings, that comes with a level. Those of the events are shown by their
// own rules.
class MapButton : public Component
{
public:
	int FromLevel = 1;

	void Awake() override { object->SetActive(DataBase::Instance()->openedLevel >= FromLevel); }
};

const auto mapButtonDescription = Describe<MapButton>("MapButton").Field("FromLevel", &MapButton::FromLevel);

} // namespace
