/*
 * Sets the game up for tests and plays it through scripts of touches and keys. Time passes by
 * running frames of the world, sixty to a second, so a wait is a number of frames and not of real
 * seconds. Play, OpenBoard and Enter set `board`, which UntilRest needs. Steps that cannot be done
 * and waits that run out throw, which ends the test there.
 */
#include "Phone.h"

#include "app/dialogs/URLManager.h"
#include "app/start/Splash.h"
#include "app/windows/WindowController.h"
#include "catalogue/LevelFactory.h"
#include "catalogue/LevelText.h"
#include "data/player/Counters.h"
#include "data/settings/Choices.h"
#include "data/text/Localization.h"
#include "economy/ads/AdsFactory.h"
#include "economy/events/season/Season.h"
#include "engine/core/Random.h"
#include "engine/core/Template.h"
#include "engine/draw/SceneView.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Text.h"
#include "engine/run/Script.h"
#include "level/Level.h"
#include "pieces/Effects.h"

Stock operator+(Stock stock, const Award& award)
{
	for (const auto [id, count] : award) {
		// The first two kinds count hours and go into the third as minutes: two of LifeInfinite1
		// add 120. Owned counts in the same way, so what a player had plus an award can be
		// compared with what he has now.
		const bool hours = id == ItemId::LifeInfinite1 || id == ItemId::LifeInfinite2;
		stock[hours ? int(ItemId::LifeInfinite3) : id] += hours ? count * 60 : count;
	}
	return stock;
}

// No three equal letters stand in a line, across or down, so the map holds no match before the
// first move.
const std::string Phone::Plain = R"(
moves 9
colours 6
goals red 9
map
	b y g w p b w
	r g b w y p g
	b y g r p b r
	r w b r y g w
	g w y p b r y
)";

Phone::Phone(const std::filesystem::path& folder) : device(folder)
{
	// What a new process would not remember.
	LevelFactory::Forget();
	Splash::asksForAccount = false;
	Effects::Shown = true;

	Screen::SetSize(540, 960);
	// A fixed seed, so that chance falls the same way in each run.
	Random::Seed(3);
	const char* language = std::getenv("GLIMMERWAY_LANGUAGE");
	Localization::SwitchLanguage(language ? language : "English");
	world.At(World::Phase::Input, [] { Device::Get().Frame(); });
}

UsedPhone::UsedPhone(const std::filesystem::path& folder) : Phone(folder)
{
	Choices::PrivacyPolicyOK = 1;
	// Only a folder without progress is moved on to level 30. A second phone on the same folder
	// keeps the level that the first one reached.
	if (data.openedLevel == 1) {
		data.SaveOpendedLevel(30);
		Season::AddShell();
	}
	config.ThanksgivingStartTime = "2023/10/15";
	config.ThanksgivingEndTime = "2023/11/10";
	config.BuffWiningStartTime = "11/20";
	config.BuffWiningEndTime = "12/1";
	AwardShown.Listen(&data, [this](const Award& award) { shown.insert(shown.end(), award.begin(), award.end()); });
}

// ---- Where it begins ----

void Phone::Reach(int level, int coins)
{
	Data().SaveFirstLoading(1);
	// Reaching level 5 stores a result for levels 1 to 4 and none for 5 itself.
	for (int won = 1; won < level; won++)
		Data().SaveLevelStatistics(won, 10000, 3);
	Data().SaveOpendedLevel(level);
	SetCoins(coins);
}

void Phone::Start()
{
	world.LoadScene("Splash");
	Seconds(1);
}

void Phone::GoToMap()
{
	Do("tap Start/PlayBtn\nuntil MapScene\ngone LoadingChangeBg(Clone)\nwait 60");
	SendWindowsAway();
}

void Phone::OpenMap()
{
	world.LoadScene("LevelMap");
	Seconds(1.5f);
	SendWindowsAway();
}

void Phone::Play(const std::string& level)
{
	LevelFactory::CurrentLevel = Data().openedLevel;
	OpenBoard();
	board->StartGame(ReadLevel(level), {});
	UntilRest();
}

void Phone::OpenBoard()
{
	// There is one at a time.
	if (scene) {
		scene->Destroy();
		Frames(1);
	}
	scene = Template("Scenes/PlayNew").Make();
	board = MainGamePlay::current;
}

void Phone::Enter(int level)
{
	Data().SaveOpendedLevel(level);
	LevelFactory::CurrentLevel = level;
	LevelFactory::MaxRandomLevel = 0;
	world.LoadScene("PlayNew");
	Frames(1);
	// Read a frame after the scene was asked for, whereas OpenBoard makes the scene itself and
	// reads it at once.
	board = MainGamePlay::current;
}

void Phone::Publish()
{
	// Called for the object that it brings about; the next line looks that up by name and would
	// throw without it.
	URLManager::Instance();
	auto& addresses = *The("URLManager(Clone)").Get<URLManager>();
	addresses.GooglePlusURL = "https://example.com/store";
	addresses.PrivacyPolicyURL = "https://example.com/privacy";
	addresses.TermsOfServiceURL = "https://example.com/terms";
	addresses.Email = "hello@example.com";
}

void Phone::StartAds()
{
	Template(Paths::GetAdsFactory).Make();
	WaitFor([] { return AdsFactory::IsVideoLoaded(); });
}

// ---- What the player does ----

void Phone::Do(const std::string& steps)
{
	Script finger;
	finger.Add(steps).Play();
	// At most 3000 frames, fifty seconds of the game, so that a step that waits in vain ends the
	// test instead of hanging it.
	for (int frame = 0; frame < 3000 && !finger.IsOver(); frame++)
		world.Frame();
	if (!finger.IsOver() || finger.HasFailed())
		throw std::runtime_error("these steps cannot be done:\n" + steps);
	world.Frame();
}

void Phone::Tap(const std::string& name)
{
	Do("tap \"" + name + "\"");
	Seconds(0.5f);
}

void Phone::Write(const std::string& field, const std::string& text)
{
	// Forty backspaces first empty the field; of a longer text, something would remain in front of
	// the new one.
	Do("tap " + field + "\ntype " + std::string(40, '\b') + text + "\nkey enter\nwait 2");
}

void Phone::AskFor(const std::string& name)
{
	Tap("SignInBtn");
	Write("AccountChooser(Clone)/NameEdit", name);
}

void Phone::SignIn(const std::string& name)
{
	// AskFor alone returns while the login is still on its way, for tests that look at that
	// moment. The second here lets the answer arrive.
	AskFor(name);
	Seconds(1);
}

void Phone::SendWindowsAway()
{
	// Closing one window may uncover or open another, so the topmost is looked up anew each time.
	// After twenty tries the one that is left is named in the error.
	for (int tries = 0; const WindowController* window = WindowController::Topmost(); tries++) {
		if (tries == 20)
			throw std::runtime_error(window->object->Name() + " does not close");
		Do("key back\nwait 60");
	}
}

void Phone::Collect()
{
	while (Shows("Gift(Clone)"))
		Tap("Gift(Clone)/CollectBtn");
	WaitFor(CounterHold::None);
	Seconds(0.6f);
}

void Phone::EndLevel(bool won, int score, float seconds)
{
	WaitFor([] { return MainGamePlay::current && !DataBase::WaitLoading(); });
	Seconds(1);
	// Fetched again, because the game may have made another board since the test last set it.
	board = MainGamePlay::current;
	if (won) {
		board->MovesLeft = 0;
		board->LevelWin();
		board->QuickEnd();
		Frames(1);
		// Set after the ending has run for a frame, so that it replaces whatever was counted until
		// then. A lost level ignores `score`.
		board->Score = score;
	} else {
		board->LevelLose();
		WaitForWindow("LevelFail1(Clone)");
		Do("tap GiveUpBtn");
	}
	WaitFor([] { return Shows("LevelEndWindow(Clone)"); });
	Seconds(seconds);
}

void Phone::Frames(int count)
{
	while (count-- > 0)
		world.Frame();
}

bool Phone::Comes(const std::function<bool()>& test, float seconds)
{
	// Half a second is 30 frames. The test is asked before each frame and once more at the end,
	// also right after it came true, so it must change nothing and still hold when asked twice.
	for (auto frames = int(seconds * 60); frames > 0 && !test(); frames--)
		world.Frame();
	return test();
}

static std::runtime_error Missed(const std::string& what, SourceLine where)
{
	// Puts the place that was handed in before the message, as in "file:12: what", so that the
	// error points there and not at this helper.
	return std::runtime_error(where.file + (":" + std::to_string(where.number)) + ": " + what);
}

void Phone::WaitFor(const std::function<bool()>& test, float seconds, SourceLine where)
{
	if (!Comes(test, seconds))
		throw Missed("what the test waits for does not come", where);
}

void Phone::UntilRest(SourceLine where)
{
	// One frame goes first, so that what the test has just done can set the board moving; asked at
	// once, it might still seem to rest.
	Frames(1);
	if (!Comes([this] { return !board->WhyNotAtRest(); }))
		throw Missed(std::string("the board does not rest: ") + board->WhyNotAtRest(), where);
}

void Phone::WaitForWindow(const std::string& name, bool open, SourceLine where)
{
	if (!Comes([&] { return Shows(name) == open; }))
		throw Missed(name + (open ? " does not open" : " does not close"), where);
	Seconds(0.5f);
}

// ---- What there is to see ----

Object& The(std::string_view name)
{
	if (Object* object = Object::Find(name))
		return *object;
	throw std::runtime_error(std::string(name) + " is not shown");
}

std::string Phone::Words(const std::string& label)
{
	const Object* object = Object::Find(label);
	// A missing label gives a text instead of an error, so a failed comparison shows which one was
	// not there.
	return object ? object->Get<Text>()->text : "(" + label + " is not shown)";
}

void Phone::Look(const std::string& name) const
{
	// An expectation does not stop the test: each label with such a text is reported, and the
	// picture is still taken.
	for (const Object* root : world.Roots())
		root->ForEach<Text>([](const Text* label) { EXPECT_THAT(label->text, Not(testing::HasSubstr("IDS_"))); });
	const Picture picture = SceneView::Take();
	if (const char* folder = std::getenv("GLIMMERWAY_SHOTS"))
		picture.SavePng(std::string(folder) + "/" + name + ".png");
}

Stock Phone::Owned()
{
	DataBase& data = Data();
	const BaseConfig& config = *BaseConfig::Instance();
	// Time left is rounded to whole units. Dividing by 60.0 keeps the fraction for that: 90 gives
	// 1.5 and so 2, not 1.
	Stock stock = {{ItemId::Gold, data.playerCoin}, {ItemId::Life, config.LivesLeft()},
	    {ItemId::LifeInfinite3, int(std::lround(config.InfiniteLeft() / 60))},
	    {ItemId::DoubleBuff, int(std::lround(config.GetItem18EndTimeInt() / 60.0))}};
	// Relies on the ids from Item1 to Item9 following one another without a gap.
	for (int item = ItemId::Item1; item <= ItemId::Item9; item++)
		stock[item] = data.Stock(item);
	for (const int companion : data.FriendListOpen)
		stock[AwardItem::Companions + companion] = 1;
	return stock;
}
