// A monkey gets hold of somebody's phone. Whatever it does, nothing crashes, no error is logged, nobody runs into debt,
// no window opens twice, and the owner who takes the phone back can go on playing. Each seed is another owner and
// another monkey, and the log tells every step. tools/monkey lets in many more.

#include "app/windows/WindowController.h"
#include "board/MainGamePlay.h"
#include "catalogue/LevelFactory.h"
#include "data/settings/BaseConfig.h"
#include "engine/core/Log.h"
#include "engine/draw/SceneView.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Input.h"
#include "engine/ui/Widget.h"
#include "life/Person.h"

namespace {

#ifdef __SANITIZE_ADDRESS__
constexpr int UsualSteps = 120;
#else
constexpr int UsualSteps = 700;
#endif

int Wanted(const char* variable, int otherwise)
{
	const char* text = std::getenv(variable);
	return text ? std::atoi(text) : otherwise;
}

class Monkey : public testing::TestWithParam<int>
{
protected:
	Monkey()
	{
		// Where something opens or ends, and anywhere.
		const int levels[] = {1, 4, 9, 12, 19, 20, 30, 49, 60, 0, 0, 0, LevelFactory::LastLevel()};
		const int level = levels[std::size_t(GetParam()) % std::size(levels)];
		owner.hasFixedPages = GetParam() % 3 == 2;
		owner.SwitchOn();
		if (level != 1) {
			Phone::Reach(level > 0 ? level : 61 + Below(LevelFactory::LastLevel() - 61), Below(2) * Below(600));
			BaseConfig::Instance()->ChangeLife(-Below(6));
		}
		Log::Info(
		    "The monkey " + std::to_string(GetParam()) + " is at level " + std::to_string(Phone::Data().openedLevel));
	}

	void Step()
	{
		static constexpr struct
		{
			int share; // of a thousand
			const char* name;
			void (Monkey::*act)();
		} whims[] = {{435, "a button", &Monkey::TapButton}, {90, "a tap", &Monkey::TapAnywhere},
		    {80, "a drag", &Monkey::Drag}, {50, "back", &Monkey::Back}, {190, "a move", &Monkey::Move},
		    {60, "the end", &Monkey::EndLevel}, {20, "two fingers", &Monkey::Fumble}, {12, "typing", &Monkey::Type},
		    {12, "a size", &Monkey::Resize}, {14, "a date", &Monkey::ChangeDate}, {8, "hidden", &Monkey::Hide},
		    {10, "the network", &Monkey::ChangeNetwork}, {6, "a frame rate", &Monkey::ChangeFrameRate},
		    {4, "a picture", &Monkey::Paint}, {4, "a restart", &Monkey::Restart}, {5, "the owner", &Monkey::HandBack}};
		auto whim = std::begin(whims);
		for (int drawn = Below(1000); (drawn -= whim->share) >= 0;)
			whim++;
		Log::Info("Monkey, frame " + std::to_string(owner.tally.frames) + ": " + whim->name);
		(this->*whim->act)();
		// Half of the time it does not wait for what it has set off, and every fourth monkey hardly ever.
		constexpr int waits[] = {1, 4, 12, 40, 40, 120};
		owner.Frames(Below(waits[Below(GetParam() % 4 == 3 ? 3 : std::size(waits))]));
		if (owner.phone->world.HasQuit())
			Restart();
		ExpectNoWindowTwice();
	}

	// A board goes on to its next move, and the map is reached and leads into a level.
	void HandBack()
	{
		Input::Cancel();
		// With ten frames a second, the owner's swipes would be too slow to count.
		owner.frameTime = std::min(owner.frameTime, 1 / 30.0f);
		// What the monkey has tapped last may still end the game.
		owner.Seconds(1);
		if (owner.phone->world.HasQuit())
			Restart();
		if (const Ref<MainGamePlay> board = MainGamePlay::current) {
			const int moves = board->UseStepNum;
			owner.Until(
			    "the next move", [&] { return !board || board->UseStepNum != moves || !Person::Window().empty(); },
			    [this] { owner.Move(); }, 120);
		}
		owner.GoToMap();
		owner.Until(
		    "a start window", [] { return Person::Window() == "LevelStartWin" || Person::Window() == "LevelPopup"; },
		    [this] {
			    owner.GoToMap();
			    // On a short screen, the hand that shows a newcomer the way lies over the button.
			    if (!owner.TryTap("Bottom/PlayBtn"))
				    owner.TryTap("Levels/GuideHand");
			    owner.Seconds(0.5f);
		    });
	}

private:
	// Only rewards come in heaps.
	void ExpectNoWindowTwice() const
	{
		std::set<std::string> open;
		for (const Object* root : owner.phone->world.Roots())
			root->ForEach<WindowController>([&](const WindowController* window) {
				const std::string& name = window->object->Name();
				if (window->IsShown() && !window->IsClosing() && name != "Gift(Clone)" && !open.insert(name).second)
					throw std::runtime_error(name + " is open twice");
			});
	}

	int Below(std::size_t limit) { return int(chance() % limit); }
	Vec2 Anywhere()
	{
		return {float(Below(std::size_t(Screen::Size().x))), float(Below(std::size_t(Screen::Size().y)))};
	}

	std::optional<Vec2> AnyButton()
	{
		std::vector<const Object*> buttons;
		const auto note = [&](const Widget* widget) {
			if (widget->TakesTaps() && widget->IsShown())
				buttons.push_back(widget->object);
		};
		// What lies beneath a window is out of reach, except while that comes or goes.
		if (const WindowController* window = WindowController::Topmost(); window && Below(8) > 0)
			window->object->ForEach<Widget>(note);
		else
			for (const Object* root : owner.phone->world.Roots())
				root->ForEach<Widget>(note);
		for (int tries = 0; tries < 12 && !buttons.empty(); tries++) {
			const Object* button = buttons[std::size_t(Below(buttons.size()))];
			if (const std::optional<Vec2> place = Person::PlaceOf(button)) {
				Log::Info(button->Path());
				return place;
			}
		}
		return {};
	}
	void TapButton()
	{
		const std::optional<Vec2> place = AnyButton();
		for (int taps = Below(5) == 0 ? 2 + Below(2) : 1; place && taps > 0; taps--)
			owner.TapAt(*place);
	}
	void TapAnywhere() { owner.TapAt(Anywhere()); }
	void Drag()
	{
		const Vec2 from = Anywhere();
		const Vec2 to = Anywhere();
		owner.Drag(from, to, 1 + Below(12));
	}
	void Back() { owner.Back(); }
	// It has watched its owner; off the board it taps instead.
	void Move() { MainGamePlay::current&& Person::Window().empty() ? owner.Move() : TapButton(); }
	// Left to itself it would seldom see the end of a level.
	void EndLevel()
	{
		WaitInLevel(Person::BoardWaits);
		if (!Person::BoardWaits())
			return;
		if (Below(2)) {
			MainGamePlay::current->LevelWin();
		} else {
			MainGamePlay::current->SetMoves(1);
			owner.Move();
		}
		if (Below(3) > 0)
			WaitInLevel([] { return false; });
	}
	// For some seconds at most, and not beneath a window.
	void WaitInLevel(bool (*until)())
	{
		for (int left = 900; left > 0 && MainGamePlay::current && Person::Window().empty() && !until(); left--)
			owner.Frames(1);
	}
	// A finger rests on a button while something else happens.
	void Fumble()
	{
		const Vec2 first = AnyButton().value_or(Anywhere());
		const Vec2 second = Anywhere();
		Input::Press(first);
		owner.Frames(Below(30));
		Below(2) ? Input::Press(second, 1) : Input::Back();
		owner.Frames(Below(30));
		Below(4) ? Input::Release(first) : Input::Cancel();
		Input::Release(second, 1);
	}
	void Type()
	{
		constexpr const char* texts[] = {"Ann", "Bob\n", "\b\b\b\b\b\b\n", " ", "../{0}%s<color=", "名前ü", "7\n"};
		Input::Type(texts[Below(std::size(texts))]);
	}
	void Resize()
	{
		const int width = 120 + Below(900);
		const Area area = Screen::UprightArea(width, 200 + Below(1200));
		Screen::SetSize(area.right - area.left, area.bottom - area.top);
	}
	void ChangeDate()
	{
		constexpr int hours[] = {1, 7, 24, 24, 3 * 24, 45 * 24, -2, -24, -400 * 24};
		owner.now = Below(5) == 0 ? owner.now.Midnight().PlusDays(1).PlusSeconds(-1)
		                          : owner.now.PlusSeconds(3600.0 * hours[Below(std::size(hours))]);
	}
	void Hide()
	{
		Input::Cancel();
		owner.phone->world.Pause(true);
		owner.now = owner.now.PlusSeconds(Below(4000));
		owner.phone->device->calendar.Set(owner.now);
		owner.phone->world.Pause(false);
	}
	void ChangeNetwork()
	{
		TestDevice& device = owner.phone->device;
		device->online = Below(4) > 0;
		for (Reactions* service : {&device.advertising.loads, &device.advertising.shows, &device.social.logIns,
		         &device.cloud.signIns, &device.cloud.reads, &device.cloud.writes})
			service->usual = {Below(5) ? Reaction::Done : Reaction::Failed, 1 + Below(90)};
	}
	void ChangeFrameRate() { owner.frameTime = 1.0f / float(std::array{10, 30, 60, 60, 144}[std::size_t(Below(5))]); }
	void Paint() { SceneView::Take(); }
	void Restart()
	{
		owner.SwitchOff(Below(2));
		owner.home = Below(6) ? "home" : "second home";
		owner.SwitchOn();
	}

	std::mt19937 chance{unsigned(GetParam())};
	// Half of them live in the autumn in which every event runs.
	Person owner{DateTime::Of(2023, 10, 28, 12).PlusDays(Below(GetParam() % 2 ? 34 : 1500)), unsigned(GetParam())};
};

TEST_P(Monkey, BreaksNothing)
{
	for (int steps = Wanted("MONKEY_STEPS", UsualSteps); steps > 0; steps--)
		Step();
	HandBack();
}
INSTANTIATE_TEST_SUITE_P(Seeds, Monkey, testing::Range(Wanted("MONKEY_FIRST", 0), Wanted("MONKEY_LAST", 12) + 1),
    testing::PrintToStringParamName());

} // namespace
