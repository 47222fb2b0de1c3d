#include "engine/ui/Input.h"

#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Widget.h"

#include <algorithm>
#include <deque>
#include <map>
#include <memory>
#include <SDL.h>

namespace {

// A finger that has moved less is still tapping.
constexpr float DragShare = 1 / 50.0f; // of the screen's width
constexpr float SlowestSwipe = 200;    // pixels a second on a screen 1080 wide; less on smaller ones
// Who is still for longer has gone unnoticed, or only holds the device.
constexpr double LongestRest = 1;

struct Event
{
	enum Kind
	{
		Press,
		Move,
		Release,
		Cancel,
		Back,
		Type,
		Wheel
	} kind;
	int finger = 0;
	Vec2 position;
	std::string text;
	float turns = 0;
};

// Hands what the finger does to the widgets beneath it.
class Touch
{
public:
	void Follow(Input::Finger& finger)
	{
		const Vec2 place = Input::ToWorld(finger.position);
		switch (finger.phase) {
		case Input::Phase::Began:
			Begin(finger, place);
			break;
		case Input::Phase::Moved:
			Move(finger, place);
			break;
		case Input::Phase::Ended:
			Move(finger, place);
			End(place, true);
			break;
		case Input::Phase::Cancelled:
			End(place, false);
			break;
		default:
			break;
		}
	}

	bool IsDragging() const { return dragging; }

	static void Wheel(Vec2 place, float turns)
	{
		if (Widget* widget = Widget::Hearer(place, &Widget::TakesDrags))
			Tell(widget, "OnWheel", [&] { widget->OnWheel(turns); });
	}

private:
	template <class Call>
	static void Tell(const Ref<Widget>& widget, const char* what, Call&& call)
	{
		if (widget)
			World::Guard(widget->object, what, call);
	}

	void Begin(Input::Finger& finger, Vec2 place)
	{
		dragging = false;
		finger.overWidget = Widget::At(place) != nullptr;
		tapped = Widget::Hearer(place, &Widget::TakesTaps);
		dragged = Widget::Hearer(place, &Widget::TakesDrags);
		Tell(tapped, "OnPress", [&] { tapped->OnPress(place); });
		if (dragged != tapped)
			Tell(dragged, "OnPress", [&] { dragged->OnPress(place); });
	}

	void Move(const Input::Finger& finger, Vec2 place)
	{
		const bool drags = (finger.position - finger.start).Length() > DragShare * Screen::Size().x;
		if (tapped && tapped != dragged && (dragged ? drags : finger.swipes)) {
			const Ref<Widget> off = std::exchange(tapped, nullptr);
			Tell(off, "OnRelease", [&] { off->OnRelease(); });
		}
		if (!dragged || finger.moved == Vec2())
			return;
		if (!dragging) {
			if (!drags)
				return;
			dragging = true;
			Tell(dragged, "OnBeginDrag", [&] { dragged->OnBeginDrag(place); });
		}
		Tell(dragged, "OnDrag", [&] { dragged->OnDrag(place); });
	}

	void End(Vec2 place, bool lifted)
	{
		const Ref<Widget> tap = std::exchange(tapped, nullptr);
		const Ref<Widget> drag = std::exchange(dragged, nullptr);
		if (dragging)
			Tell(drag, "OnEndDrag", [&] { drag->OnEndDrag(place); });
		const bool isTap =
		    lifted && tap && !(dragging && drag == tap) && Widget::Hearer(place, &Widget::TakesTaps) == tap;
		dragging = false;
		Tell(tap, "OnRelease", [&] { tap->OnRelease(); });
		if (drag != tap)
			Tell(drag, "OnRelease", [&] { drag->OnRelease(); });
		if (isTap)
			Tell(tap, "OnTap", [&] { tap->OnTap(); });
	}

	Ref<Widget> tapped;
	Ref<Widget> dragged;
	bool dragging = false;
};

// Lives as long as its world.
class State
{
public:
	State() { current = this; }
	~State() { current = nullptr; }
	static State& Current()
	{
		if (!current) {
			auto made = std::make_shared<State>();
			World::Current().At(World::Phase::Input, [made] { made->Step(); });
		}
		return *current;
	}
	// None in a frame that nobody touches.
	static const State* Existing() { return World::Exists() && World::Current().IsSeen() ? current : nullptr; }
	int Count() const
	{
		const auto others = std::ranges::count_if(stirred, [this](const auto& one) { return one.first != first.id; });
		return first.phase == Input::Phase::None ? 0 : 1 + static_cast<int>(others);
	}

	std::deque<Event> events;
	std::vector<std::function<bool()>> players;
	Input::Finger first;
	std::string typed;
	bool back = false;
	bool wantsText = false;

private:
	bool IsDown() const { return first.phase != Input::Phase::None; }

	void Step()
	{
		for (std::size_t i = 0; i < players.size();) {
			const auto play = players[i];
			if (play())
				i++;
			else
				players.erase(players.begin() + static_cast<std::ptrdiff_t>(i));
		}
		typed.clear();
		back = false;
		first.moved = {};
		if (first.phase == Input::Phase::Ended || first.phase == Input::Phase::Cancelled)
			first = {.position = first.position};
		else if (IsDown())
			first.phase = Input::Phase::Stationary;
		while (!events.empty() && Take(events.front()))
			events.pop_front();
		first.swipes |= Swipes(first);
		touch.Follow(first);
	}

	static bool Swipes(const Input::Finger& finger)
	{
		const Vec2 screen = Screen::Size();
		const float way = (finger.position - finger.start).Length();
		// In a small window the same movement of a hand covers fewer pixels. A mouse does not slip as a resting finger
		// does, so with it the player may take his time.
		const float slowest = finger.id == Input::Mouse ? 0 : SlowestSwipe * std::min(1.0f, screen.x / 1080);
		return finger.phase != Input::Phase::None && way > std::min(screen.x / 25, screen.y / 40) &&
		    way > slowest * (Time::Clock() - finger.since);
	}

	// False if it has to wait for the next frame.
	bool Take(const Event& event)
	{
		using Input::Phase;
		const bool changed = IsDown() && first.phase != Phase::Stationary;
		const bool isFirst = IsDown() && event.finger == first.id;
		switch (event.kind) {
		case Event::Press:
			if (first.phase == Phase::Ended || first.phase == Phase::Cancelled)
				return false;
			std::erase_if(stirred, [](const auto& one) { return Time::RealNow() - one.second > LongestRest; });
			// A finger that drags something is followed on; any other gives way to the next.
			if (IsDown() && !(touch.IsDragging() && stirred.contains(first.id))) {
				if (!changed)
					first.phase = Phase::Cancelled;
				return false;
			}
			stirred[event.finger] = Time::RealNow();
			if (IsDown())
				return true;
			first = {.id = event.finger,
			    .phase = Phase::Began,
			    .position = event.position,
			    .start = event.position,
			    .since = Time::Clock()};
			return true;
		case Event::Move:
			if (stirred.contains(event.finger))
				stirred[event.finger] = Time::RealNow();
			if (!isFirst || event.position == first.position)
				return true;
			if (changed && first.phase != Phase::Moved)
				return false;
			first.moved += event.position - first.position;
			first.position = event.position;
			first.phase = Phase::Moved;
			return true;
		case Event::Release:
			if (isFirst && changed)
				return false;
			stirred.erase(event.finger);
			if (!isFirst)
				return true;
			first.moved = event.position - first.position;
			first.position = event.position;
			first.phase = Phase::Ended;
			return true;
		case Event::Cancel:
			stirred.clear();
			if (IsDown() && first.phase != Phase::Ended)
				first.phase = Phase::Cancelled;
			return true;
		case Event::Back:
			// A phone's back key first puts the keyboard away.
			if (wantsText)
				typed += '\x1b';
			else
				back = true;
			return true;
		case Event::Type:
			typed += event.text;
			return true;
		case Event::Wheel:
			Touch::Wheel(Input::ToWorld(event.position), event.turns);
			return true;
		}
		return true;
	}

	static inline State* current = nullptr;
	Touch touch;
	// When each finger that is down last moved.
	std::map<int, double> stirred;
};

void Feed(Event event)
{
	State::Current().events.push_back(std::move(event));
}

// Windows count in their own units, from the top.
Vec2 FromWindow(std::uint32_t id, int x, int y)
{
	int width = 0, height = 0;
	if (SDL_Window* window = SDL_GetWindowFromID(id))
		SDL_GetWindowSize(window, &width, &height);
	return Screen::FromWindow({static_cast<float>(x) / static_cast<float>(std::max(width, 1)),
	    static_cast<float>(y) / static_cast<float>(std::max(height, 1))});
}

} // namespace

int Input::Count()
{
	const State* state = State::Existing();
	return state ? state->Count() : 0;
}

const Input::Finger& Input::First()
{
	static const Finger none;
	return State::Existing() ? State::Existing()->first : none;
}

bool Input::Began()
{
	return First().phase == Phase::Began;
}

bool Input::BackPressed()
{
	return State::Existing() && State::Existing()->back;
}

const std::string& Input::Typed()
{
	static const std::string none;
	return State::Existing() ? State::Existing()->typed : none;
}

Vec2 Input::Arrows()
{
	const Uint8* held = SDL_GetKeyboardState(nullptr);
	return {static_cast<float>(held[SDL_SCANCODE_RIGHT] - held[SDL_SCANCODE_LEFT]),
	    static_cast<float>(held[SDL_SCANCODE_UP] - held[SDL_SCANCODE_DOWN])};
}

void Input::WantText(bool wanted)
{
	State::Current().wantsText = wanted;
	if (SDL_WasInit(SDL_INIT_VIDEO))
		wanted ? SDL_StartTextInput() : SDL_StopTextInput();
}

void Input::Press(Vec2 position, int finger)
{
	Feed({.kind = Event::Press, .finger = finger, .position = position});
}

void Input::Move(Vec2 position, int finger)
{
	Feed({.kind = Event::Move, .finger = finger, .position = position});
}

void Input::Release(Vec2 position, int finger)
{
	Feed({.kind = Event::Release, .finger = finger, .position = position});
}

void Input::Cancel()
{
	Feed({.kind = Event::Cancel});
}

void Input::Back()
{
	Feed({.kind = Event::Back});
}

void Input::Type(const std::string& text)
{
	Feed({.kind = Event::Type, .text = text});
}

void Input::Wheel(Vec2 position, float turns)
{
	Feed({.kind = Event::Wheel, .position = position, .turns = turns});
}

void Input::AddPlayer(std::function<bool()> play)
{
	State::Current().players.push_back(std::move(play));
}

void Input::Take(const SDL_Event& event)
{
	const auto place = [&] { return Screen::FromWindow({event.tfinger.x, event.tfinger.y}); };
	const auto finger = [&] { return static_cast<int>(event.tfinger.fingerId & 0x7fffffff); };
	switch (event.type) {
	case SDL_MOUSEBUTTONDOWN:
		if (event.button.which != SDL_TOUCH_MOUSEID && event.button.button == SDL_BUTTON_LEFT)
			Press(FromWindow(event.button.windowID, event.button.x, event.button.y), Mouse);
		break;
	case SDL_MOUSEMOTION:
		if (event.motion.which != SDL_TOUCH_MOUSEID && event.motion.state & SDL_BUTTON_LMASK)
			Move(FromWindow(event.motion.windowID, event.motion.x, event.motion.y), Mouse);
		break;
	case SDL_MOUSEBUTTONUP:
		if (event.button.which != SDL_TOUCH_MOUSEID && event.button.button == SDL_BUTTON_LEFT)
			Release(FromWindow(event.button.windowID, event.button.x, event.button.y), Mouse);
		break;
	case SDL_MOUSEWHEEL:
		Wheel(FromWindow(event.wheel.windowID, event.wheel.mouseX, event.wheel.mouseY), event.wheel.preciseY);
		break;
	case SDL_FINGERDOWN:
		// A thumb that holds the tablet beside the game is none.
		if (Box{{}, Screen::Size()}.Contains(place()))
			Press(place(), finger());
		break;
	case SDL_FINGERMOTION:
		Move(place(), finger());
		break;
	case SDL_FINGERUP:
		Release(place(), finger());
		break;
	case SDL_KEYDOWN:
		if (event.key.keysym.sym == SDLK_BACKSPACE)
			Type("\b");
		else if (event.key.repeat)
			break;
		else if (event.key.keysym.sym == SDLK_ESCAPE || event.key.keysym.sym == SDLK_AC_BACK)
			Back();
		else if (event.key.keysym.sym == SDLK_RETURN || event.key.keysym.sym == SDLK_KP_ENTER)
			Type("\n");
		break;
	case SDL_TEXTINPUT:
		Type(event.text.text);
		break;
	case SDL_WINDOWEVENT:
		if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST || event.window.event == SDL_WINDOWEVENT_HIDDEN)
			Cancel();
		break;
	default:
		break;
	}
}

Vec2 Input::ToWorld(Vec2 pixel)
{
	const Box view = Camera::View();
	return view.from + pixel * (view.Size().y / Screen::Size().y);
}

Vec2 Input::ToPixel(Vec2 world)
{
	const Box view = Camera::View();
	return (world - view.from) * (Screen::Size().y / view.Size().y);
}
