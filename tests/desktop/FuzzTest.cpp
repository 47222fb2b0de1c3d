// Whatever is done to a text that comes from outside, it is refused or taken, and the game goes on. Sound texts are
// mangled by chance; the sanitizers' build sees the most. FUZZ_ROUNDS=100000 goes on for longer.

#include "catalogue/LevelText.h"
#include "data/player/DataBase.h"
#include "data/save/SavedGame.h"
#include "data/settings/Keys.h"
#include "economy/rewards/Award.h"
#include "engine/core/Assets.h"
#include "engine/core/World.h"
#include "Errors.h"
#include "level/Level.h"
#include "platform/Device.h"

#include <gtest/gtest.h>
#include <random>

namespace {

class Fuzz : public testing::Test
{
protected:
	// Hands over the sound texts, mangled a little or much, again and again.
	void With(const std::vector<std::string>& sound, const std::function<void(const std::string&)>& take)
	{
		const char* wanted = std::getenv("FUZZ_ROUNDS");
		// Ends at the first failure, so the trace shows the text that caused it.
		for (int round = wanted ? std::atoi(wanted) : 300; round > 0 && !HasFailure(); round--) {
			std::string text = sound[Below(sound.size())];
			for (std::size_t changes = 1 + Below(4); changes > 0; changes--)
				Mangle(text);
			// Cut short, since a single change can add 200,000 brackets.
			SCOPED_TRACE(text.substr(0, 2000));
			take(text);
			// Throws away what was logged: a refusal may log an error, and the next round should
			// not meet it.
			TakeErrors();
		}
	}

	static void ExpectASoundPlayer()
	{
		const DataBase& data = *DataBase::Instance();
		// Fields without a number count as 0 and pass.
		for (const Profile::Field& field : Profile::Fields())
			EXPECT_GE(field.number ? data.*field.number : 0, 0) << field.key;
		EXPECT_LE(data.openedLevel, ScoreManager::LastRecord);
		// What was taken in must be written in a form that can be read again.
		EXPECT_NO_THROW(SavedGame::Read(data.PrepareDataBase(true)));
	}

	static std::vector<std::string> Saves()
	{
		// The same game packed and unpacked, and one by hand whose values vary in form, such as a
		// level in quotes and lists inside strings.
		const std::string packed = DataBase::Instance()->PrepareDataBase(true);
		return {packed, SavedGame::Unpack(DataBase::Instance()->GameInfoDataString()),
		    R"({"file_version":4,"opened_level":"17","player_coin":250,"begin_rainbow":2,"friends_list":"[1,12]",
			"hardlevel_data":"1#2:3#0","season_ids":"#1001-#2001","levelaward_statistics":[20,40],
			"level_statistics":[{"level_number":3,"level_score":900,"level_star":2}]})"};
	}

	TestDevice device;
	// Optional, so that a test can end it and start another on the same device. Declared after the
	// device, it is destroyed before it.
	std::optional<World> world{std::in_place};

private:
	// A limit of 0 gives 0, so an empty text can be mangled without dividing by zero.
	std::size_t Below(std::size_t limit) { return chance() % std::max<std::size_t>(limit, 1); }

	void Mangle(std::string& text)
	{
		// The limits of an int, a number beyond them, and one too large for a double. The long row
		// of brackets below tries how deep a reader will follow.
		static const std::string numbers[] = {"-1", "0", "2147483647", "-2147483648", "99999999999", "1e400", "2001"};
		static const std::string others[] = {"null", "[", "{", "\"", "#", ":", ",", "-", "*", "\n", "\t", "\xff",
		    std::string(1, '\0'), std::string(100'000, '[') + std::string(100'000, ']')};
		const std::size_t at = Below(text.size());
		// The first digit from here on, or the end of the text if there is none.
		const std::size_t digits = std::min(text.find_first_of("0123456789", at), text.size());
		switch (Below(6)) {
		case 0:
			text.erase(at, Below(12));
			break;
		case 1:
			text.insert(at, text.substr(Below(text.size()), Below(40)));
			break;
		case 2:
			text.insert(at, others[Below(std::size(others))]);
			break;
		default:
			// Half of all changes replace a whole number: in "a12b" from 0, digits is 1 and two
			// characters go, giving perhaps "a-1b". Without a digit the new piece is appended. If
			// the number ends the text, the count is huge and replace stops at the end.
			text.replace(digits, text.find_first_not_of("0123456789", digits) - digits,
			    Below(4) ? numbers[Below(std::size(numbers))] : others[Below(std::size(others))]);
		}
	}

	// A fixed seed, so a failure comes again in the next run.
	std::mt19937 chance{1};
};

TEST_F(Fuzz, CloudCopies)
{
	std::vector<std::string> nodes = Saves();
	nodes.push_back(R"({"opened_level":9,"pages":{"a":{"changes":3,"player_coin":-40},"b":{}}})");
	With(nodes, [](const std::string& text) {
		try {
			// If reading throws, Join is not reached. The player is checked either way and kept
			// for the next round, so the damage of many rounds may add up.
			DataBase::Instance()->Join({CloudCopy::Read(text)});
		} catch (const std::exception&) {
			// Refused as a whole.
		}
		ExpectASoundPlayer();
	});
}

TEST_F(Fuzz, OldSaveFiles)
{
	std::vector<std::string> files = Saves();
	files.push_back(std::string(17, '\0') + "\x06\x01" + std::string(3, '\0') + "\x13{\"opened_level\":17}\x0b");
	With(files, [this](const std::string& text) {
		// The old world goes first, with the player it holds in memory, and the preferences are
		// emptied, so the new world has only the old file to read.
		world.reset();
		device->preferences.DeleteAll();
		device->files.Write(Keys::game_data, text);
		world.emplace();
		ExpectASoundPlayer();
	});
}

TEST_F(Fuzz, Awards)
{
	With({"0#3:9#50", "10#1:11#2:12#1:13#30:18#15", "1012#1:6#1:7#2:8#3"}, [](const std::string& text) {
		// Nothing is caught here: a mangled award may give less, but must not throw.
		for (const AwardItem item : GrantAward(ReadAward(text))) {
			CountText(item);
			PictureOf(item.id);
		}
		ExpectASoundPlayer();
	});
}

TEST_F(Fuzz, LevelTexts)
{
	std::vector<std::string> levels;
	for (const char* name : {"levels/0001-0100.txt", "levels/1401-1500.txt", "levels/1501-1600.txt"}) {
		const std::string file = Assets::Read(name);
		// Each piece runs from one "level" line to the next. For the last, to becomes npos, so
		// substr takes the rest and the loop ends.
		for (std::size_t from = file.find("\nlevel "), to = 0; to != file.npos; from = to)
			levels.push_back(file.substr(from, (to = file.find("\nlevel ", from + 1)) - from));
	}
	With(levels, [](const std::string& text) {
		try {
			// A text that was accepted must also make a level. Only LevelTextError counts as a
			// refusal.
			for (const WrittenLevel& written : ReadLevels(text, "mangled"))
				const Level level(written.level);
		} catch (const LevelTextError&) {
		}
	});
}

} // namespace
