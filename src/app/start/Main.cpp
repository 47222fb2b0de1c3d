// Starts the game in its first scene.

#include "app/start/StoreWatch.h"
#include "catalogue/LevelFactory.h"
#include "data/settings/BaseConfig.h"
#include "data/settings/Keys.h"
#include "data/tables/Lands.h"
#include "data/text/Localization.h"
#include "data/text/LocalizedText.h"
#include "engine/core/Assets.h"
#include "engine/core/Log.h"
#include "engine/core/Number.h"
#include "engine/core/Random.h"
#include "engine/draw/LastWords.h"
#include "engine/run/Runner.h"
#include "level/CellCode.h"
#include "platform/Build.h"
#include "platform/Device.h"
#include "platform/FolderLock.h"

#include <algorithm>
#include <cstdio>
#include <memory>
#include <random>
#include <stdexcept>
#include <string>

namespace {

constexpr const char* Help =
    R"(Glimmerway, a match-three puzzle game. It needs no options; these are for tests and tools:

  --home folder      where the player's state is kept; a game that plays by itself keeps none without it
  --scene Splash     the template under Scenes/ to begin with
  --level 3          straight into that level
  --size 540x960     of the window
  --script file      plays the game by itself (see src/engine/run/Script.h)
  --date 2024-12-24  sets the calendar of a game that plays by itself; a time of day may follow
  --set key=value    stores a whole number or a text before such a game starts, as in opened_level=200;
                     digits between double quotes are a text
  --shots folder     where the script's pictures go
  --headless         without a window and as fast as it can
  --hurry            the same in a window
  --frames 600       ends after so many
  --seed 7           the same chance every time
  --version, --help

Without a display the game can be watched by pictures. A script has a step a line: `wait 300`, `tap 270 335`,
`wait 300`, `shot lesson` and `quit` agree to the first question and show what comes then.
  ./play --headless --script steps.txt --shots pictures

The copies of players who have signed in lie beside the home folder, in <folder>-cloud. Homes that are started with the
same GLIMMERWAY_CLOUD=<folder> share theirs.
)";

struct Arguments
{
	Runner::Options runner{.icon = "pieces/red"};
	std::string home;
	std::string scene = "Splash";
	int frames = -1;
	std::uint64_t seed = std::random_device()();
	std::optional<DateTime> date;
	std::vector<std::string> values; // key=value
	std::string answer;              // to be printed in place of playing

	bool PlaysByItself() const { return runner.headless || !runner.script.empty(); }
	bool IsThePlayersOwn() const { return home.empty() && !PlaysByItself(); }
};

template <class T>
T Number(std::string_view text)
{
	if (const std::optional<T> number = NumberIn<T>(text))
		return *number;
	throw std::runtime_error("\"" + std::string(text) + "\" is not a number");
}

Arguments Read(int count, char** words)
{
	Arguments arguments;
	bool hasSize = false;
	for (int i = 1; i < count; i++) {
		const std::string word = words[i];
		const auto value = [&]() -> std::string {
			if (++i >= count)
				throw std::runtime_error(word + " wants something behind it");
			return words[i];
		};
		if (word == "--home") {
			arguments.home = value();
		} else if (word == "--scene") {
			arguments.scene = value();
		} else if (word == "--level") {
			arguments.scene = "PlayNew";
			LevelFactory::CurrentLevel = Number<int>(value());
		} else if (word == "--size") {
			hasSize = true;
			const std::string size = value();
			const auto cross = std::min(size.find('x'), size.size());
			arguments.runner.width = Number<int>(size.substr(0, cross));
			arguments.runner.height = Number<int>(size.substr(std::min(cross + 1, size.size())));
			if (arguments.runner.width < 1 || arguments.runner.height < 1)
				throw std::runtime_error("A window of " + size + " cannot be seen");
		} else if (word == "--script") {
			arguments.runner.script = value();
		} else if (word == "--shots") {
			arguments.runner.shots = value();
		} else if (word == "--headless") {
			arguments.runner.headless = true;
		} else if (word == "--hurry") {
			arguments.runner.hurries = true;
		} else if (word == "--frames") {
			arguments.frames = Number<int>(value());
		} else if (word == "--seed") {
			arguments.seed = Number<std::uint64_t>(value());
		} else if (word == "--date") {
			if (!(arguments.date = DateTime::ParseAny(value())))
				throw std::runtime_error(std::string(words[i]) + " is not a date");
		} else if (word == "--set") {
			arguments.values.push_back(value());
		} else if (word == "--help") {
			arguments.answer = Help;
		} else if (word == "--version") {
			arguments.answer = "Glimmerway " + Device::Get().version + "\n";
		} else {
			throw std::runtime_error("There is no option " + word + "; --help lists them");
		}
	}
	if ((arguments.date || !arguments.values.empty()) && !arguments.PlaysByItself())
		throw std::runtime_error("--date and --set are for a game that plays by itself: add --script or --headless");
	if (arguments.runner.headless && arguments.runner.script.empty() && arguments.frames < 0 &&
	    arguments.answer.empty())
		throw std::runtime_error("Nobody would see this game: add --script or --frames to --headless");
	// Scripts count in the pixels of a small phone; a player gets what fits his display.
	if (!hasSize && !arguments.PlaysByItself())
		arguments.runner.width = arguments.runner.height = 0;
	return arguments;
}

void Store(std::string_view assignment)
{
	const auto equals = assignment.find('=');
	if (equals == assignment.npos)
		throw std::runtime_error("--set wants key=value");
	const std::string_view key = assignment.substr(0, equals), value = assignment.substr(equals + 1);
	if (value.size() >= 2 && value.starts_with('"') && value.ends_with('"'))
		return Device::Get().preferences.SetText(key, value.substr(1, value.size() - 2));
	if (const std::optional<int> number = NumberIn(value))
		Device::Get().preferences.SetInt(key, *number);
	else
		Device::Get().preferences.SetText(key, value);
}

// With a sentence for the player.
std::runtime_error Stop(const char* key, const std::string& fact = {})
{
	return std::runtime_error(Localization::Get(key, {fact}));
}

void RefuseWhatIsLacking()
{
	const std::string& file = Assets::Lacking();
	if (file.empty())
		return;
	// Perhaps the texts themselves.
	if (Localization::Get("IDS_COMMON_STOP_LACKING").starts_with("IDS_"))
		throw std::runtime_error("The game cannot go on: its file " + file + " is missing or damaged.");
	throw Stop("IDS_COMMON_STOP_LACKING", file);
}

// A second copy may not touch the folder. It speaks as the first one does.
void RefuseSecondCopy(const Arguments& arguments, const std::filesystem::path& folder)
{
	Device& device = Device::Get();
	if (arguments.IsThePlayersOwn())
		device.language = Device::LanguageOfThisMachine();
	device.preferences.SetText(Keys::Language, StoreFile::Glance(folder / "preferences.db", Keys::Language));
	throw Stop("IDS_COMMON_STOP_RUNNING");
}

// False if the script could not be played. What stops the game is thrown, as a sentence for the player.
bool Play(const Arguments& arguments)
{
	Device::Use(arguments.IsThePlayersOwn() ? Device::OfThisMachine() : std::make_unique<Device>(arguments.home));
	Assets::LookForAll();
	RefuseWhatIsLacking();
	// Each reads its whole table.
	CellCode::ReadTables();
	LevelFactory::GetLevel(1);
	Lands::PageAt(0);
	Random::Seed(arguments.seed);
	if (auto* standIn = dynamic_cast<LocalAdvertising*>(Device::Get().advertising.get())) {
		standIn->draws = !arguments.runner.headless;
		// Nothing is advertised to players; testers see where it would be.
		standIn->onlyVideos = !Build::IsDebugVersion(Device::Get().version);
	}
	if (auto* standIn = dynamic_cast<LocalCloud*>(Device::Get().cloud.get()))
		standIn->worksAside = !arguments.runner.headless && !arguments.runner.hurries;
	Preferences& preferences = Device::Get().preferences;
	if (preferences.Found() == StoreFile::Found::Unread)
		throw Stop("IDS_COMMON_STOP_UNREAD", preferences.Complaint());
	if (arguments.date)
		Device::Get().calendar.Set(*arguments.date);
	for (const std::string& assignment : arguments.values)
		Store(assignment);

	Runner runner(arguments.runner);
	BaseConfig::Instance();
	RefuseWhatIsLacking();
	StoreWatch::Begin();
	runner.world.At(World::Phase::Input, [] {
		Device::Get().Frame();
		if (!Assets::Lacking().empty())
			World::Current().Quit();
	});
	runner.world.LoadScene(arguments.scene);
	runner.Run(arguments.frames);
	// Left in whatever way, the game ends in good order.
	runner.world.Quit();
	RefuseWhatIsLacking();
	return !runner.script.HasFailed();
}

} // namespace

int main(int count, char** words)
{
	bool isWatched = false;
	try {
		const Arguments arguments = Read(count, words);
		if (!arguments.answer.empty()) {
			std::fputs(arguments.answer.c_str(), stdout);
			return 0;
		}
		isWatched = !arguments.PlaysByItself();
		if (isWatched && !Build::IsDebugVersion(Build::Version()))
			Log::PrintLess();
		const std::filesystem::path folder =
		    arguments.IsThePlayersOwn() ? Device::FolderOfThisMachine() : std::filesystem::path(arguments.home);
		const FolderLock lock(folder);
		if (lock.IsTaken())
			RefuseSecondCopy(arguments, folder);
		const bool played = Play(arguments);
		// The device goes while the folder is still ours.
		const std::unique_ptr<Device> device = Device::Use(nullptr);
		if (!device->preferences.Flush())
			throw Stop("IDS_COMMON_STOP_UNSAVED", device->preferences.Complaint());
		return played ? 0 : 1;
	} catch (const std::exception& error) {
		std::fprintf(stderr, "%s\n", error.what());
		if (isWatched)
			ShowLastWords("Glimmerway", error.what(), LocalizedText::FontOf(Localization::CurrentLanguage()));
		return 1;
	}
}
