/*
 * Prints figures about many boards at once, in two separate reports. PrintLooks walks the boards
 * once, counts mirrors and outlines, and holds each board against the one before it, so it needs
 * them in ascending order of level. PrintFairness reads boards and verdicts in step by index, sets
 * aside the verdicts of boards that were not given, and has PrintRange sum those up for each
 * fairness range. The breaches alone decide what it returns; the other figures are only printed.
 */
#include "Figures.h"

#include "check/LevelCheck.h"
#include "Fairness.h"
#include "layout/Brief.h"
#include "layout/Gallery.h"

#include <cstdio>

namespace {

constexpr float HardNeed = 1.5f;
constexpr int HardestOfTen = 3; // a level that is marked as hard is one of so many

void PrintShare(const char* what, int part, int whole)
{
	// With nothing to count, the divisor becomes 1, so 0 of 0 prints as 0.0% instead of dividing
	// by zero.
	std::printf("%-50s %4d of %4d  %5.1f%%\n", what, part, whole, 100.0 * part / std::max(whole, 1));
}

void PrintLevels(const char* what, const std::vector<int>& numbers)
{
	std::printf("%s: %zu  %s\n", what, numbers.size(), Listed(numbers).c_str());
}

// Neither the count of its holes nor a list that needs some has decided whether it is a rectangle.
bool HasOpenOutline(const WrittenLevel& board)
{
	const Brief brief(board);
	return brief.fewestHoles < brief.mostHoles && board.level.DropLocations.empty() && board.level.FruitDrop.empty();
}

// Takes the verdicts by value, because it throws out those of other ranges and sorts the rest. A
// range without verdicts prints nothing.
void PrintRange(const FairRange& range, std::vector<Verdict> verdicts)
{
	std::erase_if(verdicts, [&](const Verdict& one) { return one.level < range.first || one.level > range.last; });
	if (verdicts.empty())
		return;
	// Filled before the sort by need, so both lists keep the order of the levels.
	std::vector<int> above, below;
	for (const Verdict& verdict : verdicts)
		if (verdict.need > range.mostNeed || verdict.need < range.leastNeed)
			(verdict.need > range.mostNeed ? above : below).push_back(verdict.level);
	std::ranges::sort(verdicts, {}, &Verdict::need);
	// For an even number of boards this is the upper of the two middle ones: of four, the third
	// smallest need.
	std::printf("%d-%d: %zu new boards, median need %.2f (%.2f to %.2f)\n", range.first, range.last, verdicts.size(),
	    verdicts[verdicts.size() / 2].need, range.leastMedian, range.mostMedian);
	std::printf("\tabove %.1f: %zu  %s\n", range.mostNeed, above.size(), Listed(above).c_str());
	if (range.leastNeed > 0)
		std::printf("\tbelow %.1f: %zu  %s\n", range.leastNeed, below.size(), Listed(below).c_str());
}

} // namespace

void PrintLooks(const std::vector<WrittenLevel>& boards)
{
	int mirroredOutlines = 0, mirrored = 0, open = 0, openRectangles = 0, commonest = 0;
	std::map<Area, int> outlines;
	std::vector<int> alike;
	const Level* before = nullptr;
	for (const WrittenLevel& board : boards) {
		const Level& level = board.level;
		const Area outline = OutlineOf(level);
		mirroredOutlines += HasMirroredOutline(level);
		mirrored += IsMirrored(level);
		if (!board.IsGiven() && HasOpenOutline(board)) {
			open++;
			openRectangles += IsRectangle(outline);
		}
		// Rectangles are left out, so both the commonest outline and the number of other outlines
		// are about the remaining shapes.
		if (!IsRectangle(outline))
			commonest = std::max(commonest, ++outlines[outline]);
		if (before && before->LevelNumber + 1 == level.LevelNumber && AreAlike(*before, level))
			alike.push_back(level.LevelNumber);
		before = &level;
	}
	const int all = static_cast<int>(boards.size());
	PrintShare("outline mirrored", mirroredOutlines, all);
	PrintShare("wholly mirrored", mirrored, all);
	PrintShare("rectangles, of the new boards with a free outline", openRectangles, open);
	PrintShare("the commonest other outline", commonest, all);
	std::printf("other outlines: %zu\n", outlines.size());
	PrintLevels("like the level before", alike);
}

bool PrintFairness(const std::vector<WrittenLevel>& boards, const std::vector<Verdict>& verdicts)
{
	std::vector<Verdict> ofNew;
	std::vector<int> breaches, notHard, hardRuns;
	int turns = 0, triples = 0;
	for (std::size_t i = 0; i < boards.size(); i++) {
		const Verdict& verdict = verdicts[i];
		// Looks back over three entries. With ascending numbers that do not repeat, 61 and 63 two
		// places apart have 62 between them; a gap ends the triple.
		if (i >= 2 && verdicts[i - 2].level + 2 == verdict.level) {
			triples++;
			// Counts a change of direction: needs of 1.0, 1.4 and 1.2 rise and then do not, so the
			// two comparisons differ. Equal needs count as not rising.
			turns += (verdicts[i - 1].need > verdicts[i - 2].need) != (verdict.need > verdicts[i - 1].need);
			if (std::min({verdicts[i - 2].need, verdicts[i - 1].need, verdict.need}) > HardNeed)
				hardRuns.push_back(verdict.level - 2);
		}
		if (boards[i].IsGiven())
			continue;
		ofNew.push_back(verdict);
		if (!verdict.Breaches().empty())
			breaches.push_back(verdict.level);
		const auto isHarder = [&](const Verdict& other) {
			// Tens run from 61 to 70: both 60 / 10 and 69 / 10 give 6, while 71 gives 7.
			return (other.level - 1) / 10 == (verdict.level - 1) / 10 && other.need > verdict.need;
		};
		// Counts over all verdicts, those of given boards too. Equal needs do not count as harder,
		// so a level is listed once three others of its ten have a strictly higher need.
		if (boards[i].level.DifficultyLevelGrade > 0 && std::ranges::count_if(verdicts, isHarder) >= HardestOfTen)
			notHard.push_back(verdict.level);
	}
	for (const FairRange& range : FairRanges)
		PrintRange(range, ofNew);
	PrintShare("harder than both neighbours, or easier", turns, triples);
	PrintLevels("the first of three hard ones in a row", hardRuns);
	const auto printShareOfNew = [&](const char* what, auto holds) {
		PrintShare(what, static_cast<int>(std::ranges::count_if(ofNew, holds)), static_cast<int>(ofNew.size()));
	};
	printShareOfNew("thought wins one game in four", [](const Verdict& one) { return one.thoughtfulWins >= 0.25f; });
	printShareOfNew("four wins in five have two stars", [](const Verdict& one) { return one.twoStars >= 0.8f; });
	PrintLevels("marked as hard, but not among the three hardest of their ten", notHard);
	PrintLevels("new boards that break a rule", breaches);
	return breaches.empty();
}
