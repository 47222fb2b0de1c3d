// Nothing is spent by a slip of the finger: by a double tap, a swipe too many, or a booster that meets nothing.

#include "app/windows/WindowController.h"
#include "board/MainGamePlay.h"
#include "data/settings/Keys.h"
#include "economy/rewards/GiftController.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Graphic.h"
#include "engine/draw/SceneView.h"
#include "engine/draw/Text.h"
#include "engine/ui/Input.h"
#include "engine/ui/Widget.h"
#include "GoodMove.h"
#include "level/Level.h"
#include "level/Machines.h"
#include "life/Person.h"
#include "map/world/LevelBtnController.h"

#include <deque>
#include <nlohmann/json.hpp>

namespace {

// ---- Known slips ----

struct Finger : testing::Test, UsedPhone
{
	static Vec2 PixelOf(const char* name) { return Input::ToPixel(The(name).WorldPosition().Flat()); }
	void TapAt(Vec2 pixel)
	{
		Input::Press(pixel);
		Frames(1);
		Input::Release(pixel);
		Frames(1);
	}
};

TEST_F(Finger, CollectsFromTheWheelWithADoubleTapAndBuysNoSpin)
{
	SetCoins(4000);
	OpenMap();
	Tap("Wheel");
	Tap("FreeBtn");
	Seconds(4);
	const int coins = data.playerCoin;
	const Vec2 button = PixelOf("TakeBtn");
	for (int tap = 0; tap < 15; tap++)
		TapAt(button);
	WaitFor([] { return Shows("PaidBtn"); });
	EXPECT_EQ(data.playerCoin, coins);
	const int price = std::stoi(Words("PaidBtn/Price"));
	Do("tap PaidBtn");
	EXPECT_EQ(data.playerCoin, coins - price) << "who means it gets it";
}

// However short: what moves a piece on the board taps no button over it.
TEST_F(Finger, SwipesOnWhenTheMovesAreOutAndBuysNone)
{
	SetCoins(1000);
	Play(Plain);
	board->LevelLose();
	WaitFor([] { return Shows("LevelFail1(Clone)"); });
	for (int swipe = 0; swipe < 24; swipe++) {
		const Vec2 button = PixelOf("BuyBtn");
		const float length = swipe % 2 == 0 ? 60 : 23;
		Input::Press(button);
		for (int step = 1; step <= 4; step++) {
			Frames(1);
			Input::Move(button + Vec2{length / 4, 0} * float(step));
		}
		Input::Release(button + Vec2{length, 0});
		Frames(1 + swipe % 3);
	}
	EXPECT_EQ(data.playerCoin, 1000);
	const int price = std::stoi(Words("BuyBtn/Price/Number"));
	Do("tap BuyBtn");
	EXPECT_EQ(data.playerCoin, 1000 - price);
}

TEST_F(Finger, SwipesBelowMovesThatComeAndSpendsNone)
{
	data.SaveFiveMoves(1);
	Play(Plain);
	Do("tap DownView/Moves\nuntil BeginItemWin(Clone)");
	const int moves = board->MovesLeft;
	Script finger;
	SwipeGoodMove(*board, finger);
	Seconds(0.6f);
	EXPECT_EQ(board->MovesLeft, moves);
	WaitForWindow("BeginItemWin(Clone)", false);
	SwipeGoodMove(*board, finger);
	Seconds(0.6f);
	EXPECT_EQ(board->MovesLeft, moves - 1);
}

TEST(Prizes, AreSeenHoweverSoonTheirWindowIsClosed)
{
	const std::pair<const char*, const char*> cases[] = {
	    {"Wheel", "FreeBtn"}, {"Top/Stars", "OpenBtn"}, {"FreeGift", "VideoBtn"}, {"Daily", "ClaimBtn"}};
	for (const auto& [way, button] : cases)
		for (int frames = 5; frames <= 90; frames += 4) {
			SCOPED_TRACE(std::string(way) + " after " + std::to_string(frames) + " frames");
			UsedPhone game;
			Phone::Reach(60);
			game.OpenMap();
			game.StartAds();
			game.Tap(way);
			const Vec2 cross = Input::ToPixel(The("CloseBtn").WorldPosition().Flat());
			const Stock before = Phone::Owned();
			game.Do(std::string("tap ") + button);
			game.Frames(frames);
			Input::Back();
			Input::Press(cross);
			Input::Release(cross);
			game.Seconds(5);
			EXPECT_FALSE(game.shown.empty());
			EXPECT_EQ(Phone::Owned(), before + game.shown);
		}
}

TEST_F(Finger, UsesNoBoosterOnceTheLevelIsWon)
{
	data.SaveFiveMoves(2);
	Play("moves 9\ncolours 6\ngoals red 3\nmap\n\tb y g w p\n\tr r b r y\n\tg w y p b\n");
	const Vec2 button = PixelOf("DownView/Moves");
	Do("swipe world 3 1 2 1");
	WaitFor([this] { return board->level->GoalsMet(); });
	WaitFor([&] {
		TapAt(button);
		return board->GameMode != GameModes::Play;
	});
	EXPECT_EQ(board->GameMode, GameModes::LevelCleared);
	EXPECT_EQ(data.GetFiveMoves(), 2);
}

TEST_F(Finger, KeepsTheHammerForWhatFeelsIt)
{
	data.SaveSingleBreaker(1);
	Play("moves 9\ncolours 6\ngoals red 9\nfruit 1 1\npuzzles 1\nmap\n\tb 8 g w p\n\tr 91 b 90 y\n\tg w y p b\n");
	auto* tile = dynamic_cast<PuzzleTile*>(board->level->GetBlockAtLocation(3, 1));
	for (; !tile->IsResolved(); Seconds(1))
		tile->OnHit({.force = Force::Special});
	Do("tap DownView/Hammer\ntap world 1 2\nwait 60\ntap world 3 1\nwait 60");
	EXPECT_EQ(data.GetSingleBreaker(), 1);
	Do("tap world 0 0\nwait 60");
	EXPECT_EQ(data.GetSingleBreaker(), 0);
}

TEST_F(Finger, SkipsTheShowAfterAWinAndOpensNoOldLevel)
{
	device->preferences.SetInt(Keys::is_pingfen_ok, 1);
	Reach(60);
	const auto find = [](int level) {
		const LevelBtnController* found = nullptr;
		The("Canvas").ForEach<LevelBtnController>([&](const LevelBtnController* button) {
			if (button->level == level)
				found = button;
		});
		return Input::ToPixel(found->object->WorldPosition().Flat());
	};
	for (const int frames : {3, 10, 25}) {
		// An old level has got more stars.
		data.PassLevelAddStarNum = 2;
		OpenMap();
		const Vec2 old = find(59);
		TapAt(old);
		Frames(frames);
		TapAt(old);
		Seconds(1);
		EXPECT_FALSE(Shows("LevelStartWin(Clone)")) << frames;
		TapAt(old);
		EXPECT_TRUE(Shows("LevelStartWin(Clone)"));
	}
}

TEST_F(Finger, TapsTwiceOnPlayAndStillSeesTheGoals)
{
	Reach(60);
	OpenMap();
	Tap("PlayBtn");
	const Vec2 button = PixelOf("StartBtn");
	TapAt(button);
	WaitFor([] { return Shows("Header/Target"); });
	for (int taps = 0; DataBase::WaitLoading(); taps++) {
		ASSERT_LT(taps, 1000);
		TapAt(button);
	}
	const float seen = Time::Now();
	TapAt(button);
	Seconds(0.5f);
	EXPECT_TRUE(Shows("Header/Target"));
	TapAt(button);
	WaitFor([] { return !Shows("Header/Target"); });
	EXPECT_LT(Time::Now() - seen, 1) << "who has seen enough taps";
}

// ---- Any other ----

// A second tap that comes before anybody can have seen what the first one has done buys nothing and opens nothing. The
// walk finds its windows by itself: from each of a few places it taps whatever can be tapped, and whatever shows up
// thereby is tapped in its turn.

constexpr int LastFrame = 30; // of the second tap, after the first
constexpr int SeenAfter = 6;  // frames in full view
constexpr float Settles = 5;  // seconds until all has happened that a tap leads to
#ifdef __SANITIZE_ADDRESS__
constexpr int TapsTwice = 5; // on every fifth button
#else
constexpr int TapsTwice = 1;
#endif

struct Place
{
	std::string name;
	std::function<void(UsedPhone&)> reach;
};

// The way to a button: what is tapped before it, and the button itself.
struct Way
{
	std::vector<Vec2> taps;
	std::string button;
};

// What lies under the finger, and for how long it could be seen there. Numbers count: the same button may ask for
// another price by now.
class Sight
{
public:
	explicit Sight(Vec2 pixel) : pixel(pixel) { Look(); }

	void Look()
	{
		const Vec2 place = Input::ToWorld(pixel);
		const Object* found = Uppermost(place);
		std::string numbers = found ? NumbersOn(*found) : "";
		const bool isSame = found == seen && (numbers == said || numbers.empty());
		frames = isSame ? frames + 1 : 0;
		seen = found;
		said = std::move(numbers);
		hearer = Widget::TapHearer(place);
	}
	// That has been tapped, so it is known.
	void Remember()
	{
		seen = hearer ? hearer->object : nullptr;
		frames = SeenAfter;
	}
	bool IsKnown() const { return frames >= SeenAfter && hearer && hearer->object == seen; }
	std::string Name() const { return hearer ? hearer->object->Path() + " \"" + said + "\"" : Nobody; }
	static constexpr const char* Nobody = "nobody";

private:
	// The thing that can be tapped, if it is seen there and nothing lies over it.
	static const Object* Uppermost(Vec2 place)
	{
		static SceneView view;
		for (const Graphic* graphic : view.Under(place)) {
			float alpha = graphic->alpha * graphic->color.a;
			const Widget* widget = nullptr;
			for (const Object* at = graphic->object; at; at = at->Parent()) {
				if (const auto* group = at->Get<CanvasGroup>())
					alpha *= group->alpha;
				if (!widget)
					widget = at->Get<Widget>();
			}
			if (alpha > 0.9f && widget)
				return widget->object;
			// Through a dark ground one still sees.
			if (alpha > 0.1f && graphic->object->Name() != "PopupBackground")
				return nullptr;
		}
		return nullptr;
	}
	static std::string NumbersOn(const Object& object)
	{
		std::string numbers;
		object.ForEach<Text>([&](const Text* label) {
			const bool isClock = label->text.find(':') != std::string::npos;
			if (!isClock && std::ranges::any_of(label->text, [](char letter) { return std::isdigit(letter); }))
				numbers += label->text + " ";
		});
		return numbers;
	}

	Vec2 pixel;
	Ref<const Object> seen;
	std::string said;
	Ref<const Widget> hearer;
	int frames = 0;
};

// What the player has, where they are, and what they can tap there.
using Outcome = std::tuple<Stock, std::string, std::set<std::string>>;

class Visit
{
public:
	Visit(const Place& place, const std::vector<Vec2>& taps)
	{
		place.reach(game);
		scene = game.world.Scene();
		for (const Vec2 pixel : taps) {
			Tap(pixel);
			Frames(int(Settles * 60));
		}
	}
	void Tap(Vec2 pixel)
	{
		Input::Press(pixel);
		Frames(1);
		Input::Release(pixel);
		Frames(1);
	}
	void Frames(int count)
	{
		while (count-- > 0 && !game.world.HasQuit())
			game.world.Frame();
	}
	std::map<std::string, Vec2> Buttons() const
	{
		std::map<std::string, Vec2> buttons;
		if (game.world.HasQuit() || game.world.Scene() != scene)
			return buttons;
		for (const Object* root : game.world.Roots())
			root->ForEach<Widget>([&](const Widget* widget) {
				const std::optional<Vec2> pixel =
				    widget->TakesTaps() ? Person::PlaceOf(widget->object) : std::optional<Vec2>();
				if (pixel)
					buttons.emplace(NameOf(*widget->object), *pixel);
			});
		return buttons;
	}
	Outcome GetOutcome() const
	{
		std::set<std::string> names;
		for (const auto& [name, pixel] : Buttons())
			names.insert(name);
		return {Phone::Owned(), game.world.Scene() + " " + Person::Window(), names};
	}

	UsedPhone game;

private:
	// From its window or screen on, without the numbers that tell the rows of a list apart.
	static std::string NameOf(const Object& button)
	{
		std::string way;
		const Object* at = &button;
		for (; !at->Get<WindowController>() && at->Parent() && at->Parent()->Parent(); at = at->Parent())
			way = "/" + at->Name() + way;
		std::erase_if(way, [](char letter) { return std::isdigit(letter); });
		return at->Name() + way;
	}

	std::string scene;
};

class Slips : public testing::Test
{
protected:
	void WalkFrom(const Place& place)
	{
		std::deque<Way> ways;
		const auto lookAround = [&](const Visit& visit, const std::vector<Vec2>& taps) {
			for (const auto& [name, pixel] : visit.Buttons())
				if (known.insert(name).second) {
					ways.push_back({taps, name});
					ways.back().taps.push_back(pixel);
				}
		};
		lookAround(Visit(place, {}), {});
		for (; !ways.empty(); ways.pop_front()) {
			const Way& way = ways.front();
			const std::vector before(way.taps.begin(), way.taps.end() - 1);
			std::map<int, std::string> unseen;
			Outcome never, once;
			{
				Visit visit(place, before);
				never = visit.GetOutcome();
				unseen = TapOnce(visit, way.taps.back());
				visit.Frames(int(Settles * 60));
				once = visit.GetOutcome();
				lookAround(visit, way.taps);
			}
			if (unseen.empty() || ++buttons % TapsTwice != 0)
				continue;
			// And now it taps twice: if it can on something unseen, else each time at another distance.
			auto second = std::ranges::find_if(unseen, [](const auto& met) { return met.second != Sight::Nobody; });
			if (second == unseen.end())
				second = std::next(unseen.begin(), std::ptrdiff_t(known.size() % unseen.size()));
			Visit visit(place, before);
			visit.Tap(way.taps.back());
			visit.Frames(second->first - 2);
			visit.Tap(way.taps.back());
			visit.Frames(int(Settles * 60) + LastFrame - second->first - 1);
			EXPECT_THAT(visit.GetOutcome(), testing::AnyOf(once, never))
			    << way.button << " from " << place.name << ", tapped again after " << second->first
			    << " frames: that meets " << second->second;
		}
	}
	bool HasWalkedThrough(const std::string& window) const
	{
		return std::ranges::any_of(known, [&](const std::string& name) { return name.starts_with(window + "("); });
	}

private:
	// Taps, and keeps an eye on that place: in which of the next frames would another tap meet nobody, or something
	// that nobody has seen? Any other would be meant.
	static std::map<int, std::string> TapOnce(Visit& visit, Vec2 pixel)
	{
		std::map<int, std::string> unseen;
		Sight sight(pixel);
		sight.Remember();
		visit.Tap(pixel);
		for (int frame = 2; frame <= LastFrame && !visit.game.world.HasQuit(); frame++) {
			sight.Look();
			if (!sight.IsKnown())
				unseen.emplace(frame, sight.Name());
			visit.Frames(1);
		}
		return unseen;
	}

	std::set<std::string> known;
	int buttons = 0;
};

// Rich, far on, and with every event running.
void ReachMap(UsedPhone& game)
{
	game.device->calendar.Set(DateTime::Of(2023, 10, 28, 12));
	Phone::Reach(60, 5000);
	game.OpenMap();
	game.StartAds();
}

void ReachBoard(UsedPhone& game)
{
	Phone::Reach(60, 5000);
	game.Play(Phone::Plain);
}

const Place places[] = {{"the start", [](UsedPhone& game) { game.Start(); }}, {"the map", ReachMap},
    {"a board", ReachBoard},
    {"the last move",
        [](UsedPhone& game) {
	        ReachBoard(game);
	        game.board->LevelLose();
	        game.WaitForWindow("LevelFail1(Clone)");
        }},
    {"a bomb that runs out",
        [](UsedPhone& game) {
	        Phone::Reach(60, 5000);
	        game.Play("moves 9\ncolours 6\ngoals red 9\nbombs -1 1\nmap\n\t5 y g w p\n\tr r b r y\n\tg w y p b\n");
	        game.Do("swipe world 3 1 2 1");
	        game.WaitForWindow("LevelFail2(Clone)");
        }},
    {"a won level",
        [](UsedPhone& game) {
	        game.Enter(30);
	        game.EndLevel(true, 99999);
        }},
    {"a lost level", [](UsedPhone& game) {
	     game.Enter(30);
	     game.EndLevel(false);
     }}};

TEST_F(Slips, BuyNothingAndOpenNothingUnseen)
{
	for (const Place& place : places)
		WalkFrom(place);
	// The other windows wait for a day, an offer or an accident.
	const std::set<std::string> withoutButtons = {"BeginItemWin", "Cover", "LevelGiftTip", "LoadingBg"};
	for (const std::string& path : Template::AllPaths()) {
		const Json written = Template(path).Written();
		const std::string name = path.substr(path.rfind('/') + 1);
		if (written.contains("components") && written["components"].contains("WindowController") &&
		    !HasWalkedThrough(name)) {
			WalkFrom({path, [path](UsedPhone& game) {
				          path.starts_with("UI/Play") ? ReachBoard(game) : ReachMap(game);
				          WindowController::Open(path, "Canvas");
				          game.Seconds(3);
			          }});
			EXPECT_NE(HasWalkedThrough(name), withoutButtons.contains(name)) << name;
		}
	}
}

} // namespace
