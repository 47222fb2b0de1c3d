/*
 * Steers a run through its levels and rounds, and writes its log lines. Begin or BeginPassThrough
 * sets up the run, LogWin and LogLoss keep the count of lost tries, and GoOn or AutoLevel decides
 * what comes next. Those two end a round through BeginNextRound, which also ends the run. The
 * state lies in DataBase and in LevelFactory::CurrentLevel, so each call builds on what earlier
 * ones left there.
 */
#include "map/end/TestRun.h"

#include "catalogue/LevelFactory.h"
#include "data/player/DataBase.h"
#include "data/settings/BaseConfig.h"
#include "level/Level.h"
#include "platform/Device.h"

#include <algorithm>

namespace {

// The separator goes in front of every number but the first.
std::string Line(std::initializer_list<int> numbers, const std::string& between)
{
	std::string line;
	for (const int number : numbers)
		line += (line.empty() ? "" : between) + std::to_string(number);
	return line;
}

// Writes three slots whatever the level has, so that the columns stay the same; a missing goal
// counts as 0. One goal with 4 left gives 1:4, 2:0 and 3:0, each after a tab.
std::string GoalsLeft(const Level& level)
{
	std::string text;
	for (std::size_t slot = 0; slot < 3; slot++)
		text += "\t" + std::to_string(slot + 1) + ":" +
		    std::to_string(slot < level.Goals.size() ? level.Goals[slot].left : 0);
	return text;
}

// Each heading has its English at the end of its line, behind the last column.
const std::string Columns = "关卡序号\t关卡步数\t剩余步数\t获得分数\t获得星级";
const std::string WatchedHeading = Columns + "\t重玩次数(0) (level, moves, moves left, score, stars, tries lost)";
const std::string WinHeading = Columns + "    购买步数 (level, moves, moves left, score, stars, purchases of moves)";
const std::string LossHeading = "[失败]关卡序号   关卡步数    剩余步数    获得分数    获得星级    目标收集物数量"
                                " ([lost] level, moves, moves left, score, stars, goals left)";

void LogWatched(const std::string& line)
{
	Files& files = Device::Get().files;
	if (!files.Exists(TestRun::WatchedLogFile))
		files.AppendLine(TestRun::WatchedLogFile, WatchedHeading);
	files.AppendLine(TestRun::WatchedLogFile, line);
}

// Each round begins with a heading.
void LogPlayed(const Level& level, const std::string& heading, const std::string& line)
{
	Files& files = Device::Get().files;
	if (level.LevelNumber == DataBase::Instance()->LevelStart)
		files.AppendLine(TestRun::LogFile, heading);
	files.AppendLine(TestRun::LogFile, line);
}

bool BeginNextRound()
{
	DataBase& data = *DataBase::Instance();
	// With two rounds the counter goes from 1 to 2 and the run continues; at 3 both flags fall.
	if (++data.LevelLoopCur > data.LevelLoop)
		data.AutoRunLevel = data.AutoRunLevelTestPass = false;
	return data.IsTestRun();
}

} // namespace

void TestRun::PutPlayerAt(int level)
{
	DataBase& data = *DataBase::Instance();
	LevelFactory::CurrentLevel = level;
	data.SaveOpendedLevel(level);
	data.scores.CompletePassedLevels(level);
}

void TestRun::Begin(int first, int last, int rounds, int tries)
{
	DataBase& data = *DataBase::Instance();
	const int most = BaseConfig::Instance()->maxLevel;
	LevelRun& run = data;
	// Replaces the whole LevelRun part, so what is not named here goes back to its default. A
	// first level of 0 is clamped to 1.
	run = {
	    .AutoRunLevel = true,
	    .LevelStart = std::clamp(first, 1, most),
	    .LevelEnd = std::clamp(last, 1, most),
	    .LevelLoop = rounds,
	    .LevelLoopCur = 1,
	    .LevelFail = tries,
	};
	PutPlayerAt(data.LevelStart);
}

void TestRun::BeginPassThrough(int first)
{
	LevelRun& run = *DataBase::Instance();
	run = {
	    .AutoRunLevelTestPass = true,
	    .LevelStart = first,
	    .LevelEnd = BaseConfig::Instance()->maxLevel,
	    .LevelLoopCur = 1,
	};
	// Unlike Begin, this leaves the opened level and the scores as they are.
	LevelFactory::CurrentLevel = first;
}

void TestRun::LogWin(const Level& level, int score, int stars)
{
	DataBase& data = *DataBase::Instance();
	if (data.selfrunlevel)
		LogWatched(Line({level.LevelNumber, level.MaxMoves, level.MovesLeft, score, stars, data.LevelFailCur}, "\t"));
	// A run that only passes through is interested in levels that were lost before.
	if (data.AutoRunLevel || (data.AutoRunLevelTestPass && data.LevelFailCur > 0))
		LogPlayed(level, WinHeading,
		    Line({level.LevelNumber, level.MaxMoves, level.MovesLeft, score, stars, data.BuyMoveTimesCur}, "  :   "));
	// Comes after the log lines, which still print the count.
	data.LevelFailCur = 0;
}

bool TestRun::LogLoss(const Level& level)
{
	DataBase& data = *DataBase::Instance();
	// Here -1 fills the columns for which a loss gives no figure.
	if (data.selfrunlevel)
		LogWatched(Line({level.LevelNumber, -1, -1, -1, -1, -1}, "\t") + GoalsLeft(level));
	if (!data.IsTestRun())
		return true;
	// With three tries, the first two losses count to 1 and 2 and return false; the third is
	// logged and clears the counter for the next level.
	if (++data.LevelFailCur < data.LevelFail)
		return false;
	LogPlayed(level, LossHeading, Line({level.LevelNumber, level.MaxMoves, -1, -1, -1, -1}, "\t") + GoalsLeft(level));
	data.LevelFailCur = 0;
	return true;
}

bool TestRun::AutoLevel()
{
	const DataBase& data = *DataBase::Instance();
	// From the second round on the player is always beyond it, and a level still gets all its tries.
	if (data.openedLevel <= data.LevelEnd || data.LevelFailCur > 0)
		return true;
	if (!BeginNextRound())
		return false;
	PutPlayerAt(data.LevelStart);
	return true;
}

bool TestRun::GoOn()
{
	const DataBase& data = *DataBase::Instance();
	if (++LevelFactory::CurrentLevel <= data.LevelEnd)
		return true;
	// Goes back to the start even when no round is left, so only the return value tells whether
	// the run is over.
	LevelFactory::CurrentLevel = data.LevelStart;
	return BeginNextRound();
}
