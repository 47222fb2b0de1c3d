#include "catalogue/LevelFactory.h"
#include "data/player/DataBase.h"
#include "data/settings/BaseConfig.h"
#include "data/text/LocalizedText.h"
#include "engine/core/Describe.h"
#include "map/world/MapController.h"

namespace {

// The map's large button: the newest level.
class PlayGameController : public Component
{
public:
	Ref<LocalizedText> LevelNumberText;
	Ref<Object> TopPic;  // for whoever has won them all
	Ref<Object> HardBtn; // sits on it while that level is a hard one, and has a start window of its own

	void PlayGameBtn();
	// The hard level's button calls this before the window opens.
	void ChooseNewest();

	void Start() override;
};

const auto playGameControllerDescription = Describe<PlayGameController>("PlayGameController")
                                               .Field("LevelNumberText", &PlayGameController::LevelNumberText)
                                               .Field("TopPic", &PlayGameController::TopPic)
                                               .Field("HardBtn", &PlayGameController::HardBtn)
                                               .Operation("ChooseNewest", &PlayGameController::ChooseNewest)
                                               .Operation("PlayGameBtn", &PlayGameController::PlayGameBtn);

} // namespace

void PlayGameController::Start()
{
	const DataBase& data = *DataBase::Instance();
	const int level = data.openedLevel;
	const bool isLast = level == BaseConfig::Instance()->maxLevel;
	TopPic->SetActive(data.HasWonTheRoad());
	// On fixed pages the only way into a level is the one that costs a life.
	HardBtn->SetActive(
	    !isLast && !BaseConfig::Instance()->FixedPages && LevelFactory::GetLevel(level).DifficultyLevelGrade > 0);
	if (data.HasWonTheRoad())
		LevelNumberText->Show("IDS_COMMON_MAP_LEVEL_TOP", {std::to_string(LevelFactory::MaxTopLevel)});
	else
		LevelNumberText->Show(isLast ? "IDS_COMMON_MAP_LEVEL_LAST" : "IDS_COMMON_MAP_LEVEL", {std::to_string(level)});
}

void PlayGameController::ChooseNewest()
{
	LevelFactory::CurrentLevel = DataBase::Instance()->openedLevel;
}

void PlayGameController::PlayGameBtn()
{
	MapController::instance->HeaderClick();
}
