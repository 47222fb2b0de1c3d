#include "app/start/Transition.h"
#include "board/MainGamePlay.h"
#include "catalogue/LevelFactory.h"
#include "data/player/DataBase.h"
#include "data/reports/Reports.h"
#include "data/settings/BaseConfig.h"
#include "engine/core/Describe.h"
#include "map/end/LevelEndController.h"

namespace {

// On the board of a lost level, in the window at a level's end: another try, or none.
class LevelFailController : public Component
{
public:
	Ref<Object> InfiniteLifeObj;

	// Without a life it leads to the map.
	void PlayAgain();
	Routine GameQuit();

	void Start() override;
};

const auto levelFailControllerDescription = Describe<LevelFailController>("LevelFailController")
                                                .Field("InfiniteLifeObj", &LevelFailController::InfiniteLifeObj)
                                                .Operation("GameQuit", &LevelFailController::GameQuit)
                                                .Operation("PlayAgain", &LevelFailController::PlayAgain);

} // namespace

void LevelFailController::Start()
{
	InfiniteLifeObj->SetActive(BaseConfig::Instance()->IsInfinite());
}

void LevelFailController::PlayAgain()
{
	const BaseConfig& config = *BaseConfig::Instance();
	auto* window = object->GetInParents<LevelEndController>();
	if (!window->Leave())
		return;
	LogEventStringWithLevel("PlayAgain");
	if (config.LivesLeft() <= 0 && !config.IsInfinite()) {
		Transition::LoadMap(true);
	} else if (config.FixedPages) {
		// There a try costs a life, which is paid on the map.
		DataBase::Instance()->autoPopup = LevelFactory::CurrentLevel;
		Transition::LoadMap();
	} else {
		window->OpenObjectivesNew();
	}
}

Routine LevelFailController::GameQuit()
{
	if (!object->GetInParents<LevelEndController>()->Leave())
		co_return;
	LogEventStringWithLevel("GameQuit");
	// What has been collected is still to arrive.
	co_await Until([] { return !MainGamePlay::current->holds.Any(); });
	Transition::LoadMap();
}
