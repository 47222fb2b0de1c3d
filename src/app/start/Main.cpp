// Starts the game in its first scene.

#include "app/start/Arguments.h"
#include "app/start/StoreWatch.h"
#include "app/start/Transition.h"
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
#include "level/CellCode.h"
#include "platform/Build.h"
#include "platform/Device.h"
#include "platform/FolderLock.h"

#include <cstdio>
#include <memory>
#include <stdexcept>
#include <string>

namespace {

// What --set asks for.
void Store(std::string_view assignment)
{
	const auto equals = assignment.find('=');
	if (equals == assignment.npos)
		throw std::runtime_error("--set wants key=value");
	const std::string_view key = assignment.substr(0, equals), value = assignment.substr(equals + 1);
	Preferences& store = Device::Get().preferences;
	if (value.size() >= 2 && value.starts_with('"') && value.ends_with('"'))
		store.SetText(key, value.substr(1, value.size() - 2));
	else if (const std::optional<int> number = NumberIn(value))
		store.SetInt(key, *number);
	else
		store.SetText(key, value);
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
	// The texts themselves may be what is missing.
	if (Localization::Get("IDS_COMMON_STOP_LACKING").starts_with("IDS_"))
		throw std::runtime_error("The game cannot go on: its file " + file + " is missing or damaged.");
	throw Stop("IDS_COMMON_STOP_LACKING", file);
}

// A second copy may not touch the folder. It speaks the language of the first.
void RefuseSecondCopy(const Arguments& arguments, const std::filesystem::path& folder)
{
	Device& device = Device::Get();
	if (arguments.IsThePlayersOwn())
		device.language = Device::LanguageOfThisMachine();
	device.preferences.SetText(Keys::Language, StoreFile::Glance(folder / Device::StoreName, Keys::Language));
	throw Stop("IDS_COMMON_STOP_RUNNING");
}

// The files that every game needs are there and can be read.
void CheckAssets()
{
	Assets::LookForAll();
	RefuseWhatIsLacking();
	// Each reads its whole table.
	CellCode::ReadTables();
	LevelFactory::GetLevel(1);
	Lands::PageAt(0);
}

void PrepareDevice(const Arguments& arguments)
{
	Device& device = Device::Get();
	if (auto* standIn = dynamic_cast<LocalAdvertising*>(device.advertising.get())) {
		standIn->draws = !arguments.runner.headless;
		// Nothing is advertised to players; testers see where it would be.
		standIn->onlyVideos = !device.IsForTesters();
	}
	if (auto* standIn = dynamic_cast<LocalCloud*>(device.cloud.get()))
		standIn->worksAside = !arguments.runner.headless && !arguments.runner.hurries;
	if (device.preferences.Found() == StoreFile::Found::Unread)
		throw Stop("IDS_COMMON_STOP_UNREAD", device.preferences.Complaint());
	if (arguments.date)
		device.calendar.Set(*arguments.date);
	for (const std::string& assignment : arguments.values)
		Store(assignment);
}

// False if the script could not be played. What stops the game is thrown, as a sentence for the player.
bool Play(const Arguments& arguments)
{
	Device::Use(arguments.IsThePlayersOwn() ? Device::OfThisMachine() : std::make_unique<Device>(arguments.home));
	CheckAssets();
	PrepareDevice(arguments);
	Random::Seed(arguments.seed);
	if (arguments.level) {
		const int last = LevelFactory::LastLevel();
		if (*arguments.level < 1 || *arguments.level > last)
			throw std::runtime_error("The levels are 1 to " + std::to_string(last));
		LevelFactory::CurrentLevel = *arguments.level;
	}

	Runner runner(arguments.runner);
	BaseConfig::Instance();
	RefuseWhatIsLacking();
	StoreWatch::Begin();
	runner.world.At(World::Phase::Input, [] {
		Device::Get().Frame();
		if (!Assets::Lacking().empty())
			World::Current().Quit();
	});
	if (arguments.scene != "Splash")
		Transition::StartAds();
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
		const Arguments arguments = Arguments::Read(count, words);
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
