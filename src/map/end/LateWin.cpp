// On the start screen: records the win whose bonus show the last run did not see to its end.

#include "catalogue/LevelFactory.h"
#include "data/player/DataBase.h"
#include "data/player/UnrecordedWin.h"
#include "engine/core/Describe.h"
#include "map/end/LevelResult.h"

namespace {

class LateWin : public Component
{
public:
	void Start() override { Run(Record()); }

private:
	static Routine Record()
	{
		// The events, which have a share in a win, begin with the game.
		co_await Until([] { return !DataBase::Instance()->LoadingOnce; });
		const std::optional<UnrecordedWin> win = UnrecordedWin::Load();
		if (!win)
			co_return;
		LevelFactory::CurrentLevel = win->level;
		DataBase::Instance()->BuffWiningTemp = win->streak;
		RecordWin({.level = win->level,
		    .score = win->score,
		    .twoStars = win->twoStars,
		    .threeStars = win->threeStars,
		    .byChance = LevelFactory::IsByChance(win->topLevel)});
	}
};

const auto lateWinDescription = Describe<LateWin>("LateWin");

} // namespace
