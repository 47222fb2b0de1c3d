#include "check/LevelCheck.h"
#include "Laying.h"
#include "play/Rating.h"

#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>
#include <unistd.h>

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

std::string FaultsOf(const WrittenLevel& written)
{
	std::string text;
	for (const LevelFault& fault : CheckLevel(written))
		text += fault.text + "\n";
	return text;
}

class LevelFolder
{
public:
	LevelFolder(const std::string& name, const std::string& text)
	    : path(std::filesystem::temp_directory_path() / (name + std::to_string(getpid())))
	{
		std::filesystem::create_directories(path);
		std::ofstream(path / "levels.txt") << text;
	}
	~LevelFolder() { std::filesystem::remove_all(path); }

	std::string Text() const
	{
		std::ostringstream text;
		text << std::ifstream(path / "levels.txt").rdbuf();
		return text.str();
	}
	std::set<int> Lay(Laying laying) const
	{
		laying.effort = {.drafts = 1, .games = 0};
		LevelFiles files(path);
		return laying.Run(files, {101, 102, 103, 105, 109});
	}

	std::filesystem::path path;
};

TEST(Workshop, ABoardHoldsAllThatItsLevelNeedsAlsoWhenReadAgain)
{
	const char* const needs[] = {
	    "goals Penguin 3\n needs cells .*12 1*21 18*36 1202*12\n needs place 2 PenguinS_2x3\n needs place 1 "
	    "PenguinS_3x3\n"
	    " needs entries 2",
	    "fruit 3 2\n needs cells 8*2 41*8 101*1 102*1 103*1 104*1\n needs fruit-exits 2 rows 1\n needs vertical-ropes "
	    "6",
	    "goals CageBox 16 LeavesSpread 70\n needs cells -2*5 r*6 b*6 1052*2 1053*6\n needs seeds 4 rows 5-6\n"
	    " needs code r at 0,4",
	};
	for (const char* need : needs) {
		const std::string text = "level 200\n moves 30\n " + std::string(need) + "\n";
		const WrittenLevel open = ReadLevels(text, "open").at(0);
		const Gallery nothing;
		Drafter drafter(open, nothing, 1);
		const std::optional<Draft> draft = drafter.Next(0);
		ASSERT_TRUE(draft) << need << "\n" << drafter.Trouble();
		const WrittenLevel read = ReadLevels(text + DrawingText(open, draft->written), "drawn").at(0);
		EXPECT_TRUE(read.finished);
		EXPECT_EQ(FaultsOf(read), "") << need;
	}
}

TEST(Workshop, DrawsInTheMannerThatIsAskedFor)
{
	const WrittenLevel open =
	    ReadLevels("level 200\n moves 30\n goals Crate 28\n needs cells 20*18 21*10", "open").at(0);
	const Gallery nothing;
	for (const Manner manner : {Manner::Mirrored, Manner::Askew})
		EXPECT_EQ(
		    IsMirrored(Drafter(open, nothing, 1, manner).Next(0).value().written.level), manner == Manner::Mirrored);
}

TEST(Workshop, DrawsOnlyItsOwnLevelsAndTheSameOnAnyNumberOfCores)
{
	const std::string reserved = "level 102\n\tby-hand\n\tmoves 20\n\tgoals Crate 4\n\tneeds cells 20*4\n\n";
	const std::string given = "level 103\n\tmoves 20\n\tgoals red 9\n\tmap\n\t\t1 1 1\n\t\t1 1 1\n\n";
	const auto open = [](int number, const char* cells) {
		return "level " + std::to_string(number) + " # kept\n\tsize 7\n\tmoves 20\n\tgoals Crate 12\n\tneeds cells " +
		    cells + "\n";
	};
	const std::string text =
	    open(101, "20*12 1*37") + "\n" + reserved + given + open(105, "20*12 1*37") + "\n" + open(109, "20*12 1*50");
	const LevelFolder one("workshop-one", text), other("workshop-other", text);

	EXPECT_THAT(one.Lay({.workers = {1}}), ElementsAre(109));
	other.Lay({.seed = 2, .workers = {3}});
	EXPECT_NE(one.Text(), other.Text());
	other.Lay({.again = true, .workers = {3}});
	EXPECT_EQ(one.Text(), other.Text());

	EXPECT_THAT(one.Text(), HasSubstr(open(101, "20*12 1*37") + "\tdrawn "));
	EXPECT_THAT(one.Text(), HasSubstr("\n\n" + reserved + given));
	LevelFiles files(one.path);
	EXPECT_FALSE(IsNearCopy(files.Read(101).level, files.Read(105).level));
	EXPECT_THROW(files.Put(102, files.DrawingOf(101)), LevelTextError);
	EXPECT_THROW(files.Put(103, files.DrawingOf(101)), LevelTextError);
}

TEST(Workshop, AJobThatDiesTakesNoOtherWithIt)
{
	std::vector<std::string> answers;
	Workers{2}.Run(
	    3, [](int job) { return job == 1 ? (_exit(3), "") : std::string(100'000, static_cast<char>('a' + job)); },
	    [&](int, const std::optional<std::string>& answer) { answers.push_back(answer.value_or("none")); });
	EXPECT_THAT(answers, ElementsAre(std::string(100'000, 'a'), "none", std::string(100'000, 'c')));
}

TEST(Workshop, AWinWithFreeMovesIsNoWinInTime)
{
	const Level level = ReadLevel("size 7\n moves 2\n colours 5\n goals red 40");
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
		const Level level = ReadLevel(text);
		return Rating(level, {.mostMoves = 60}).Play(9).DealsIn100Moves();
	};
	EXPECT_GT(deals(6), 2 * deals(60));
}

TEST(Workshop, TheThoughtfulPlayerSeesFruitWhichTheAutomaticOneDoesNot)
{
	const Level level = ReadLevel("moves 20\n colours 5\n fruit 2 1");
	const auto need = [&](Player player) {
		return Rating(level, {.player = player, .mostMoves = FreeMoves}).Play(9).Need();
	};
	EXPECT_LT(need(Player::Thoughtful), 0.75f * need(Player::Automatic));
}

} // namespace
