/*
 * Plays the game as a person would, through touches and the back key, and throws as soon as
 * something keeps it from going on. Time passes in Frames, which moves the calendar, runs one
 * frame of the world and then checks the error log and the stock. Until repeats a step between
 * such frames until a goal holds, and taps, levels and the way to the map are built on it.
 * SwitchOn has to come before any of this, because the phone is empty until then and again after
 * SwitchOff.
 */
#include "life/Person.h"

#include "app/start/StoreWatch.h"
#include "app/windows/WindowController.h"
#include "board/MainGamePlay.h"
#include "catalogue/LevelFactory.h"
#include "data/player/Counters.h"
#include "data/settings/BaseConfig.h"
#include "data/tables/JsonLoader.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/draw/Layout.h"
#include "engine/draw/SceneView.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Button.h"
#include "engine/ui/Input.h"
#include "hud/lessons/Lessons.h"
#include "level/Level.h"
#include "map/world/MapController.h"
#include "pieces/CandyController.h"
#include "play/ThoughtfulPlayer.h"

#include <unistd.h>

namespace {

constexpr int MostTries = 20;
constexpr int MostPurchases = 8;
constexpr float LongestMove = 120; // seconds, with all that follows from it

bool IsTaught()
{
	return MainGamePlay::current && MainGamePlay::current->GameMode == GameModes::Hint;
}

} // namespace

// The process id in the folder's name keeps tests apart that run at the same time in separate
// processes. Errors logged before this point are counted here, so only later ones make Frames
// fail.
Person::Person(DateTime today, unsigned seed)
    : now(today),
      folder(std::filesystem::temp_directory_path() / ("glimmerway-life" + std::to_string(getpid()))),
      chance(seed),
      errors(Log::ErrorCount())
{
	// Who never gives a level up buys more moves than the game gives coins for.
	JsonLoader::Instance().PayItemList = {{.payId = 101, .itemId = "coins_1000", .getGold = 1000, .typeId = 2}};
}

Person::~Person()
{
	// The phone goes first, because the game may still write to its home while it is taken apart.
	phone.reset();
	std::filesystem::remove_all(folder);
}

// ---- The phone ----

void Person::SwitchOn()
{
	phone.emplace(folder / home);
	// The cloud lies beside the home, not in it, so it outlasts a kill and is the same for
	// whichever home is set.
	phone->device.cloud.KeepIn(folder / "cloud");
	phone->device.advertising.draws = true;
	// A clock set ahead during the last run becomes the true time of this one. With clockIsAhead
	// at 3600, now jumps by an hour and the offset returns to 0, so Frames does not add the hour a
	// second time.
	now = now.PlusSeconds(std::exchange(clockIsAhead, 0));
	phone->device->calendar.Set(now);
	// The game's chance is drawn from the person's own, so the seed given to the constructor
	// settles both, and every start gets a new number.
	Random::Seed(chance());
	BaseConfig::Instance()->FixedPages = hasFixedPages;
	StoreWatch::Begin();
	// The purse stops at 0 by itself, so a debt shows only in what is asked of it.
	coins = Phone::Data().playerCoin;
	// With 50 coins and a change of -80 the sum is -30, so "80 coins are taken of 50" is noted. It
	// is only noted here; LookAtStock throws it once the frame is over.
	ItemChanged.Listen(&Phone::Data(), [this](int item, int change) {
		if (item == ItemId::Gold && coins + change < 0)
			debt = std::to_string(-change) + " coins are taken of " + std::to_string(coins);
		coins = Phone::Data().playerCoin;
	});
	phone->world.LoadScene("Splash");
}

void Person::SwitchOff(bool inOrder)
{
	if (inOrder) {
		phone->world.Quit();
		phone.reset();
		return;
	}
	// What the game still writes as it is taken apart must not count.
	std::filesystem::copy(folder / home, folder / "killed", std::filesystem::copy_options::recursive);
	phone.reset();
	// The old home must be gone before the rename, which fails if a folder with something in it
	// has that name already.
	std::filesystem::remove_all(folder / home);
	std::filesystem::rename(folder / "killed", folder / home);
}

// The calendar moves before the frame runs, so the game sees the new time in it. The offset is
// handed over every time, so a test may change clockIsAhead between frames. The checks follow each
// single frame, which makes a failure name the place where it arose.
void Person::Frames(int count)
{
	for (; count > 0 && !phone->world.HasQuit(); count--) {
		now = now.PlusSeconds(frameTime);
		phone->device->calendar.Set(now);
		phone->device->calendar.Correct(clockIsAhead);
		phone->world.Frame(frameTime);
		tally.frames++;
		if (Log::ErrorCount() != errors)
			Fail("an error is in the log");
		if (!phone->world.HasQuit())
			LookAtStock();
	}
}

// The coins are read afresh, so the next change is measured against what the purse holds now. A
// debt is never cleared: once noted, it fails every later look as well.
void Person::LookAtStock()
{
	const DataBase& data = Phone::Data();
	coins = data.playerCoin;
	for (const Profile::Field& field : Profile::Fields())
		if (field.number && data.*field.number < 0)
			debt = std::string(field.key) + " is below 0";
	if (BaseConfig::Instance()->LivesLeft() < 0)
		debt = "the lives are below 0";
	if (!debt.empty())
		Fail(debt);
}

void Person::Until(
    const std::string& goal, const std::function<bool()>& reached, const std::function<void()>& step, float seconds)
{
	// The goal is tested before the time, so reaching it at the last moment still counts, and if
	// it holds from the start neither a step nor a frame is run. A step may let frames pass
	// itself; that time counts towards the limit, which can thus be overrun by one step.
	for (const DateTime end = now.PlusSeconds(seconds); !reached(); Frames(1)) {
		if (now > end || phone->world.HasQuit())
			Fail("no way leads to " + goal);
		if (step)
			step();
	}
}

// Needs a phone that is switched on, since the place is read from its world.
void Person::Fail(const std::string& why) const
{
	std::string where = "in " + phone->world.Scene() + ", at level " + std::to_string(LevelFactory::CurrentLevel);
	if (!Window().empty())
		where += ", under " + Window();
	if (MainGamePlay* board = MainGamePlay::current; board && board->level) {
		const char* unrest = board->WhyNotAtRest();
		where += ", in mode " + std::to_string(int(board->GameMode)) + ", " + (unrest ? unrest : "at rest");
	}
	if (const char* shots = std::getenv("GLIMMERWAY_SHOTS"))
		SceneView::Take().SavePng(std::string(shots) + "/stuck.png");
	throw std::runtime_error(why + " (" + where + ")");
}

// ---- The finger ----

std::optional<Vec2> Person::PlaceOf(const Object* object)
{
	if (!object)
		return {};
	const Vec2 middle = object->ToWorld(Layout::BoxOf(*object).Center()).Flat();
	const Vec2 pixel = Input::ToPixel(middle);
	if (pixel.x < 0 || pixel.y < 0 || pixel.x >= Screen::Size().x || pixel.y >= Screen::Size().y)
		return {};
	if (const Widget* widget = Widget::Under(middle); widget && !widget->CanBeUsed())
		return {};
	// The finger may meet a child, such as the label on a button, so the search climbs through its
	// parents. If something else lies on top, the climb does not pass the object and no place is
	// given.
	for (const Object* touched = Widget::At(middle); touched; touched = touched->Parent())
		if (touched == object)
			return pixel;
	return {};
}

void Person::TapAt(Vec2 pixel)
{
	Input::Press(pixel);
	Input::Release(pixel);
	Frames(2);
}

void Person::Drag(Vec2 from, Vec2 to, int frames)
{
	Input::Press(from);
	// A frame passes before each move, so with 3 frames the finger is seen at a third, two thirds
	// and the whole of the way. With 0 frames it is only put down and lifted.
	for (int frame = 1; frame <= frames; frame++) {
		Frames(1);
		Input::Move(Mix(from, to, float(frame) / float(frames)));
	}
	Input::Release(to);
	Frames(2);
}

void Person::Back()
{
	Input::Back();
	Frames(1);
}

bool Person::TryTap(const std::string& name)
{
	// If there is nothing to touch, no frame passes, so whoever tries again has to let time go on,
	// as Until does.
	const std::optional<Vec2> place = PlaceOf(Object::Find(name));
	if (place)
		TapAt(*place);
	return place.has_value();
}

void Person::Tap(const std::string& name)
{
	// The tap is itself the goal: it is tried before each frame, and the first that succeeds ends
	// the wait, so there is just one.
	Until(name, [&] { return TryTap(name); });
	Seconds(0.5f);
}

// ---- On the board ----

bool Person::BoardWaits()
{
	// A lesson runs in another mode and makes this false; callers ask IsTaught for it.
	MainGamePlay* board = MainGamePlay::current;
	return board && board->GameMode == GameModes::Play && board->IsLanded && !board->WhyNotAtRest() &&
	    !WindowController::Topmost() && !DataBase::WaitLoading();
}

void Person::Swipe(Vec2 fromCell, Vec2 toCell)
{
	Drag(Input::ToPixel(fromCell), Input::ToPixel(toCell), 3);
	// Swipes are counted, whether or not the board accepts them.
	tally.moves++;
}

void Person::Move()
{
	if (IsTaught())
		FollowLesson();
	else if (BoardWaits() && !PutBoosterAway())
		if (const auto [piece, partner] = Choose(); piece)
			Swipe(piece->object->position.Flat(), partner->object->position.Flat());
	Frames(4);
}

// While one is chosen, the board takes no swipes.
bool Person::PutBoosterAway()
{
	static constexpr const char* buttons[] = {"", "Hammer", "Line", "Bomb", "Pinwheel"}; // in the order of Booster
	const Booster chosen = MainGamePlay::current->host->ActiveBooster();
	// True means that the button was tapped; Move then leaves the swipe to a later call.
	return chosen != Booster::None && TryTap("DownView/" + std::string(buttons[static_cast<int>(chosen)]));
}

std::pair<CandyController*, CandyController*> Person::Choose()
{
	MainGamePlay& board = *MainGamePlay::current;
	if (!isTired)
		return ThoughtfulPlayer(board, chance()).Choose();
	// The topmost move there is does the least.
	const Level& level = *board.level;
	// Only neighbours in a row are tried, from the top row down and from left to right. If no such
	// pair makes a move, the thoughtful choice below also finds upright ones.
	for (int row = level.Rows - 1; row >= 0; row--)
		for (int column = 1; column < level.Columns; column++) {
			CandyController* left = level.GetJewel(column - 1, row);
			CandyController* right = level.GetJewel(column, row);
			if (board.IsMoveValid(left, right) && level.IsMove(*left, *right))
				return {left, right};
		}
	return ThoughtfulPlayer(board, chance()).Choose();
}

void Person::FollowLesson()
{
	const MainGamePlay& board = *MainGamePlay::current;
	const Lesson* lesson = Lesson::Of(board.level->LevelNumber);
	if (TryTap("Message/Skip") || !Phone::Shows("Finger/Hand") || board.UseStepNum >= std::ssize(lesson->steps))
		return Seconds(0.25f);
	const LessonStep& step = lesson->steps[std::size_t(board.UseStepNum)];
	const auto middle = [](Cell cell) { return Vec2{float(cell.Column), float(cell.Row)}; };
	// A step of another kind is left alone; the callers let time pass afterwards.
	if (step.kind == LessonStep::Move)
		Swipe(middle(step.cells[0]), middle(step.cells[1]));
}

// Needs a board that has begun. The limit of LongestMove holds for each move, not for the level,
// because the wait ends whenever UseStepNum changes. Dismiss would give up at a question for more
// moves, but isAsked ends the wait before that step is run.
bool Person::PlayLevel(int purchases)
{
	const auto isAsked = [] { return Window() == "LevelFail1" || Window() == "LevelFail2"; };
	const auto isOver = [] { return Window() == "LevelEndWindow"; };
	const MainGamePlay& board = *MainGamePlay::current;
	while (!isOver()) {
		const int moves = board.UseStepNum;
		Until(
		    "the next move", [&] { return board.UseStepNum != moves || isAsked() || isOver(); },
		    [&] { Window().empty() ? Move() : Dismiss(); }, LongestMove);
		if (!isAsked())
			continue;
		Seconds(0.5f);
		Tap(purchases > 0 ? "BuyBtn" : "GiveUpBtn");
		// A tap on BuyBtn that leads to the shop bought no moves, so the count stays and the
		// question is met again with the new coins. With purchases at 1, the first success leaves
		// 0, and the next question is answered with GiveUpBtn.
		if (Window() == "ShopWin")
			FetchCoins();
		else if (purchases-- > 0)
			tally.purchases++;
	}
	const bool won = board.GameMode == GameModes::LevelCleared;
	tally.losses += !won;
	Seconds(2);
	return won;
}

// The largest purse stands last.
void Person::FetchCoins()
{
	const Object* purse = nullptr;
	// Each match replaces the one before, so the last remains. Without any, purse stays null,
	// PlaceOf finds nothing and the wait below fails.
	WindowController::Topmost()->object->ForEach<Button>([&](const Button* button) {
		if (button->object->Parent()->Name().starts_with("coins_"))
			purse = button->object;
	});
	const Vec2 screen = Screen::Size();
	Until(
	    "a purse", [&] { return PlaceOf(purse).has_value(); },
	    [&] {
		    Drag({screen.x / 2, screen.y * 0.3f}, {screen.x / 2, screen.y * 0.7f}, 10);
		    Seconds(1.5f);
	    });
	// No frame has passed since the goal was reached, so the place is still there.
	TapAt(*PlaceOf(purse));
	Until("the coins", [] { return Window() == "Gift"; });
	Collect();
	Tap("LeaveBtn");
}

// ---- From screen to screen ----

std::string Person::Window()
{
	const WindowController* window = WindowController::Topmost();
	// "LevelFail1(Clone)" becomes "LevelFail1"; a name without a bracket is kept whole.
	return window ? window->object->Name().substr(0, window->object->Name().find('(')) : "";
}

void Person::Collect()
{
	while (Window() == "Gift")
		Tap("Gift(Clone)/CollectBtn");
}

// The topmost window is sent away: by the back key, unless it asks for an answer.
void Person::Dismiss()
{
	static const std::map<std::string, std::string> answers = {
	    {"PrivacyPolicy", "AgreeBtn"}, {"LevelFail1", "GiveUpBtn"}, {"LevelFail2", "GiveUpBtn"}, {"pause", "QuitBtn"}};
	// If the answer cannot be touched yet, only time passes, and the caller's next step tries
	// again.
	if (const auto answer = answers.find(Window()); answer != answers.end())
		TryTap(answer->first + "(Clone)/" + answer->second);
	else
		Back();
	Seconds(0.3f);
}

// Only an ad lies above the loading screen.
static bool IsLoading()
{
	return DataBase::WaitLoading() && Person::Window() != "Interstitial";
}

// One step towards the map.
void Person::Leave()
{
	if (IsLoading())
		return;
	if (!Window().empty())
		return Dismiss();
	// On a board the pause button comes last; a later step finds the pause window, and Dismiss
	// answers it with QuitBtn.
	if (IsTaught())
		FollowLesson();
	else if (!TryTap("Start/PlayBtn"))
		TryTap("DownView/Pause");
	Seconds(0.3f);
}

bool Person::IsOnFreeMap()
{
	return MapController::instance && MapController::instance->IsAtRest() && Window().empty() &&
	    PlaceOf(Object::Find("Bottom/SystemBtn"));
}

void Person::GoToMap()
{
	// The map has things of its own to show, one after the other.
	int quiet = 0;
	// One quiet look is not enough, as the next window may be about to open. Four in a row are
	// needed, with half a second between them; anything in the way sets the count to 0 and lets
	// Leave act.
	Until(
	    "the map", [&] { return (quiet = IsOnFreeMap() ? quiet + 1 : 0) > 3; },
	    [&] { quiet > 0 ? Seconds(0.5f) : Leave(); }, 120);
}

void Person::BeginLevel()
{
	// Keys are names as Window gives them, the empty one meaning no window. All buttons of an
	// entry are tried, and those that cannot be touched are passed over.
	static const std::map<std::string, std::vector<std::string>> ways = {{"", {"Bottom/PlayBtn", "Start/PlayBtn"}},
	    {"LevelEndWindow", {"Won/NextBtn", "Lost/AgainBtn"}}, {"LevelStartWin", {"StartBtn"}},
	    {"LevelPopup", {"LevelPopup(Clone)/PlayBtn"}}};
	const auto hasBegun = [] { return BoardWaits() || (IsTaught() && Window().empty() && !DataBase::WaitLoading()); };
	Until("a level", hasBegun, [this] {
		Seconds(0.5f);
		if (IsLoading())
			return;
		// What they have, they take along.
		for (const std::string booster : {"Lines", "Moves", "Bomb"})
			if (Phone::Shows(booster + "/Amount") && !Phone::Shows(booster + "/Ok"))
				TryTap("StartBoosters/" + booster);
		if (const auto way = ways.find(Window()); way == ways.end())
			Dismiss();
		else
			for (const std::string& button : way->second)
				TryTap(button);
	});
}

// One first try in four is played without buying; every later try may buy up to MostPurchases
// times. After a loss, BeginLevel goes on from the window at the end.
void Person::WinLevel()
{
	for (int tries = 0; tries < MostTries; tries++) {
		BeginLevel();
		// Now and then they are too proud to pay.
		if (PlayLevel(tries == 0 && chance() % 4 == 0 ? 0 : MostPurchases))
			return;
	}
	Fail("the level cannot be won");
}
