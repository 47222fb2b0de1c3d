#include "map/world/CollectStarController.h"

#include "data/player/DataBase.h"
#include "map/world/LevelBtnController.h"

static const auto collectStarControllerDescription = Describe<CollectStarController>("CollectStarController")
                                                         .Field("Content", &CollectStarController::Content)
                                                         .Field("Words", &CollectStarController::Words)
                                                         .Field("AllWon", &CollectStarController::AllWon);
static const auto collectStarRowDescription =
    Describe<CollectStarRow>("CollectStarRow").Field("Levels", &CollectStarRow::Levels);

void CollectStarController::Awake()
{
	levels = DataBase::Instance()->LevelsThatLackStars();
	Words->SetActive(!levels.empty());
	AllWon->SetActive(levels.empty());
	Content->totalCount = (static_cast<int>(levels.size()) + CollectStarRow::Columns - 1) / CollectStarRow::Columns;
}

void CollectStarRow::ScrollCellIndex(int index)
{
	const std::vector<int>& levels = object->GetInParents<CollectStarController>()->levels;
	auto next = static_cast<std::size_t>(index) * Columns;
	// A level that does not exist hides its button.
	for (const Ref<LevelBtnController>& button : Levels)
		button->Init(next < levels.size() ? levels[next++] : 0);
}
