#include "hud/lessons/Lessons.h"

#include <algorithm>

namespace {

using Step = LessonStep;
using enum LessonMessage::Entry;

const std::vector<Cell> picture = {{3, 3}, {3, 4}, {4, 3}, {4, 4}};

// Up to level 30 the boards are laid out for them: a change there has to be made here too. The later levels do not ask
// for their lesson; one that is to give it needs the word `lesson`, and what is explained in these cells.
const std::vector<Lesson> lessons = {
    {1, {{{"1_2", 0.35f, Quietly}, Step::Move, {{5, 3}, {4, 3}, {3, 3}, {2, 3}}}}},
    {4,
        {{{"2_1", 0.3f}, Step::Move, {{3, 7}, {3, 6}, {1, 6}, {2, 6}, {4, 6}}},
            {{"2_2", 0.3f, Quietly}, Step::Move, {{3, 6}, {2, 6}, {2, 5}, {2, 7}}, 1}},
        Lesson::KeepsSceneryBright},
    {5,
        {{{"4_1", 0.3f, Quietly}, Step::Move, {{4, 6}, {4, 5}, {2, 6}, {3, 6}, {4, 7}, {4, 8}}},
            {{"4_2", 0.3f, WordsOnly}, Step::Move, {{4, 6}, {5, 6}, {6, 6}, {7, 6}}, 1}}},
    {6,
        {{{"8_1", 0.25f}, Step::Move, {{4, 8}, {4, 7}, {2, 7}, {3, 7}, {5, 7}, {6, 7}}},
            {{"8_2", 0.25f, WordsOnly}, Step::Move, {{4, 7}, {4, 6}}, 1}}},
    {7, {{{"6_1", 0.3f, Quietly}, Step::Move, {{4, 7}, {4, 6}}, 2}}},
    {8,
        {{{"8_3", 0.8f}, Step::Blocks,
            {{1, 1}, {2, 1}, {3, 1}, {5, 1}, {6, 1}, {7, 1}, {1, 2}, {3, 2}, {4, 2}, {5, 2}, {7, 2}, {2, 3}, {3, 3},
                {5, 3}, {6, 3}, {2, 4}, {3, 4}, {4, 4}, {5, 4}, {6, 4}}}}},
    {11,
        {{{"11_1", 0.26f}, Step::Move, {{3, 4}, {4, 4}, {5, 4}, {6, 4}}, 0,
            {{4, 0}, {4, 1}, {4, 2}, {4, 3}, {4, 5}, {4, 6}, {4, 7}, {4, 8}}}}},
    {13, {{{"10_1", 0.65f}, Step::Move, {{4, 0}, {4, 1}}, 2}}},
    {21, {{{"21_1", 0.8f}, Step::Move, {{4, 1}, {3, 1}, {3, 0}, {3, 2}}}}, Lesson::Unhurried},
    {30, {{{"10_3", 0.55f}, Step::Move, {{0, 0}, {1, 0}}, 2}}},
    {31,
        {{{"31_1", 0.8f}, Step::Marked,
            {{2, 2}, {2, 3}, {2, 4}, {3, 3}, {3, 4}, {4, 3}, {4, 4}, {5, 2}, {5, 3}, {5, 4}}}},
        Lesson::PointsAtGoal},
    {41, {{{"41_1", 0.75f}, Step::Tiles, picture}, {{"41_2", 0.75f}, Step::Tiles, picture}}, Lesson::PlaysBetween},
    {61, {{{"61_1", 0.75f}, Step::Pieces, {{1, 3}, {2, 3}, {3, 3}, {4, 3}, {5, 3}, {6, 3}}}}, Lesson::PointsAtGoal},
    {71, {{{"71_1", 0.75f}, Step::Pieces, {{2, 1}, {5, 1}}}}},
    {81, {{{"81_1", 0.3f}, Step::Cells, {{3, 3}, {3, 4}, {3, 5}, {4, 3}, {4, 4}, {4, 5}}}}},
    {91, {{{"91_1", 0.3f}, Step::Cells, {{3, 3}, {2, 4}, {3, 5}, {4, 3}, {5, 4}, {4, 5}}}}},
    {101, {{{"101_1", 0.75f}, Step::Marked, {{3, 0}, {4, 1}, {5, 0}}}}},
    {141, {{{"141_1", 0.75f}, Step::Marked, {{3, 0}, {4, 0}}}}},
    {151, {{{"151_1", 0.75f}, Step::Marked, {{1, 1}, {2, 4}, {5, 4}, {6, 1}}}}},
};

} // namespace

const Lesson* Lesson::Of(int level)
{
	const auto found = std::ranges::find(lessons, level, &Lesson::level);
	return found == lessons.end() ? nullptr : &*found;
}
