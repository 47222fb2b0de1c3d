#include "data/player/DataBase.h"
#include "engine/core/Component.h"
#include "engine/ui/ScrollList.h"
#include "map/world/LevelBtnController.h"

#include <vector>

namespace {

// "More stars": the passed levels that still lack some, in rows. A tap on one opens its start window.
class CollectStarController : public Component
{
public:
	Ref<ScrollList> Content;
	Ref<Object> Words;
	Ref<Object> AllWon; // in place of an empty list
	std::vector<int> levels;

	void Awake() override;
};

class CollectStarRow : public Component, public ScrollCell
{
public:
	static constexpr int Columns = 4;
	std::vector<Ref<LevelBtnController>> Levels;

	void ScrollCellIndex(int index) override;
};

const auto collectStarControllerDescription = Describe<CollectStarController>("CollectStarController")
                                                  .Field("Content", &CollectStarController::Content)
                                                  .Field("Words", &CollectStarController::Words)
                                                  .Field("AllWon", &CollectStarController::AllWon);
const auto collectStarRowDescription =
    Describe<CollectStarRow>("CollectStarRow").Field("Levels", &CollectStarRow::Levels);

} // namespace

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
