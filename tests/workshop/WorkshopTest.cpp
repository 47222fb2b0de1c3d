#include "catalogue/LevelText.h"
#include "play/Rating.h"
#include "Workers.h"

#include <gmock/gmock.h>
#include <unistd.h>

namespace {

TEST(Workshop, AJobThatDiesTakesNoOtherWithIt)
{
	std::vector<std::string> answers;
	Workers{2}.Run(
	    3, [](int job) { return job == 1 ? (_exit(3), "") : std::string(100'000, static_cast<char>('a' + job)); },
	    [&](int, const std::optional<std::string>& answer) { answers.push_back(answer.value_or("none")); });
	EXPECT_THAT(answers, testing::ElementsAre(std::string(100'000, 'a'), "none", std::string(100'000, 'c')));
}

TEST(Workshop, AWinWithFreeMovesIsNoWinInTime)
{
	const LevelDesign level = ReadLevel("size 7\n moves 2\n colours 5\n goals red 40");
	for (const Player player : {Player::Automatic, Player::Thoughtful}) {
		Rating helped(level, {.player = player, .mostMoves = FreeMoves}), alone(level, {.player = player});
		EXPECT_EQ(helped.Play(3).WinsAtLast(), 3);
		EXPECT_EQ(helped.Wins(), 0);
		EXPECT_GT(helped.Need(), 2);
		EXPECT_EQ(alone.Play(3).MostMoves(), 2);
		EXPECT_EQ(helped.Hangs() + alone.Hangs() + alone.WinsAtLast(), 0);
	}
}

TEST(Workshop, DealsCountWithinTheLevelsOwnMoves)
{
	// Tight until the crates are gone.
	const auto deals = [](int moves) {
		std::string text = "size 7\nmoves " + std::to_string(moves) + "\ncolours 6\ngoals red 400\nmap\n";
		for (int row = 0; row < 7; row++)
			text += row < 2 ? "\t1 1 1 1 1 1 1\n" : "\t20 20 20 20 20 20 20\n";
		const LevelDesign level = ReadLevel(text);
		return Rating(level, {.mostMoves = 60}).Play(9).DealsIn100Moves();
	};
	EXPECT_GT(deals(6), 2 * deals(60));
}

TEST(Workshop, TheThoughtfulPlayerSeesFruitWhichTheAutomaticOneDoesNot)
{
	const LevelDesign level = ReadLevel("moves 20\n colours 5\n fruit 2 1");
	const auto need = [&](Player player) {
		return Rating(level, {.player = player, .mostMoves = FreeMoves}).Play(9).Need();
	};
	EXPECT_LT(need(Player::Thoughtful), 0.75f * need(Player::Automatic));
}

} // namespace
