// On the start screen: records the win whose bonus show the last run did not see to its end.

#include "catalogue/LevelFactory.h"
#include "data/player/DataBase.h"
#include "data/player/UnrecordedWin.h"
#include "engine/core/Describe.h"
#include "map/end/LevelResult.h"

#include <utility>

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
		DataBase& data = *DataBase::Instance();
		data.BuffWiningTemp = win->streak;
		// RecordWin asks LevelFactory whether the level was drawn by chance.
		const int drawn = std::exchange(LevelFactory::MaxRandomLevel, win->topLevel);
		RecordWin({.level = win->level, .score = win->score, .twoStars = win->twoStars, .threeStars = win->threeStars});
		LevelFactory::MaxRandomLevel = drawn;
	}
};

const auto lateWinDescription = Describe<LateWin>("LateWin");

} // namespace
