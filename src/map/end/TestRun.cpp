#include "map/end/TestRun.h"

#include "catalogue/LevelFactory.h"
#include "data/player/DataBase.h"
#include "data/settings/BaseConfig.h"
#include "level/Level.h"
#include "platform/Device.h"

namespace {

std::string Join(const std::vector<std::string>& fields, const std::string& between)
{
	std::string line;
	for (const std::string& field : fields)
		line += (line.empty() ? "" : between) + field;
	return line;
}

std::string Line(std::initializer_list<int> numbers, const std::string& between)
{
	std::vector<std::string> fields;
	for (const int number : numbers)
		fields.push_back(std::to_string(number));
	return Join(fields, between);
}

std::string GoalsLeft(const Level& level)
{
	return "\t1:" + std::to_string(level.ObstacleNum) + "\t2:" + std::to_string(level.ObstacleNum2) +
	    "\t3:" + std::to_string(level.ObstacleNum3);
}

const std::string Columns = "关卡序号\t关卡步数\t剩余步数\t获得分数\t获得星级";

void LogWatched(const std::string& line)
{
	Files& files = Device::Get().files;
	if (!files.Exists(TestRun::WatchedLogFile))
		files.AppendLine(TestRun::WatchedLogFile, Columns + "\t重玩次数(0)");
	files.AppendLine(TestRun::WatchedLogFile, line);
}

// Each round begins with a heading.
void Log(const Level& level, const std::string& heading, const std::string& line)
{
	Files& files = Device::Get().files;
	if (level.LevelNumber == BaseConfig::Instance()->LevelStart)
		files.AppendLine(TestRun::LogFile, heading);
	files.AppendLine(TestRun::LogFile, line);
}

bool BeginNextRound()
{
	BaseConfig& config = *BaseConfig::Instance();
	if (++config.LevelLoopCur > config.LevelLoop)
		config.AutoRunLevel = config.AutoRunLevelTestPass = false;
	return TestRun::IsOn();
}

} // namespace

bool TestRun::IsOn()
{
	const BaseConfig& config = *BaseConfig::Instance();
	return config.AutoRunLevel || config.AutoRunLevelTestPass;
}

void TestRun::LogWin(const Level& level, int score, int stars)
{
	BaseConfig& config = *BaseConfig::Instance();
	if (config.selfrunlevel)
		LogWatched(Line({level.LevelNumber, level.MaxMoves, level.MovesLeft, score, stars, config.LevelFailCur}, "\t"));
	// A run that only passes through is interested in levels that were lost before.
	if (config.AutoRunLevel || (config.AutoRunLevelTestPass && config.LevelFailCur > 0))
		Log(level, Columns + "    购买步数",
		    Line({level.LevelNumber, level.MaxMoves, level.MovesLeft, score, stars, config.BuyMoveTimesCur}, "  :   "));
	config.LevelFailCur = 0;
}

bool TestRun::LogLoss(const Level& level)
{
	BaseConfig& config = *BaseConfig::Instance();
	if (config.selfrunlevel)
		LogWatched(Line({level.LevelNumber, -1, -1, -1, -1, -1}, "\t") + GoalsLeft(level));
	if (!IsOn())
		return true;
	if (++config.LevelFailCur < config.LevelFail)
		return false;
	Log(level, "[失败]关卡序号   关卡步数    剩余步数    获得分数    获得星级    目标收集物数量",
	    Line({level.LevelNumber, level.MaxMoves, -1, -1, -1, -1}, "\t") + GoalsLeft(level));
	config.LevelFailCur = 0;
	return true;
}

bool TestRun::AutoLevel()
{
	const BaseConfig& config = *BaseConfig::Instance();
	DataBase& data = *DataBase::Instance();
	// From the second round on the player is always beyond it, and a level still gets all its tries.
	if (data.openedLevel <= config.LevelEnd || config.LevelFailCur > 0)
		return true;
	if (!BeginNextRound())
		return false;
	data.SaveOpendedLevel(LevelFactory::CurrentLevel = config.LevelStart);
	return true;
}

bool TestRun::GoOn()
{
	const BaseConfig& config = *BaseConfig::Instance();
	if (++LevelFactory::CurrentLevel <= config.LevelEnd)
		return true;
	LevelFactory::CurrentLevel = config.LevelStart;
	return BeginNextRound();
}
