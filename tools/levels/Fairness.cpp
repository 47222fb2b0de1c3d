#include "Fairness.h"

#include "level/Level.h"

#include <algorithm>

namespace {

// Of ten levels: a breather after each hard one, and the hardest at the end.
constexpr float Rhythm[] = {0.7f, 1.05f, 0.8f, 1.15f, 0.85f, 1.25f, 0.75f, 1.1f, 0.9f, 1.3f};
constexpr float NearTheLimit = 0.88f;

} // namespace

Aim Aim::For(const Level& level)
{
	const int number = level.LevelNumber;
	const auto found = std::ranges::find_if(FairRanges, [number](const FairRange& one) { return number <= one.last; });
	const FairRange& range = found == FairRanges.end() ? FairRanges.back() : *found;
	Aim aim{(range.leastMedian + range.mostMedian) / 2 * Rhythm[(number + 9) % 10], range.leastNeed, range.mostNeed};
	if (level.DifficultyLevelGrade > 0) {
		aim.need = NearTheLimit * range.mostNeed;
		aim.weight = 3;
	}
	return aim;
}
