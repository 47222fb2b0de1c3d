#include "engine/ui/Input.h"

#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Touch.h"

#include <algorithm>
#include <deque>
#include <map>
#include <memory>
#include <SDL.h>

namespace {

constexpr float SlowestSwipe = 200; // pixels a second on a screen 1080 wide; less on smaller ones
// A finger that rests for longer was lifted unnoticed, or only holds the device.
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
		Compose,
		Wheel
	} kind;
	int finger = 0;
	Vec2 position;
	std::string text;
	float turns = 0;
};

// Lives as long as its world.
class State
{
	using Phase = Input::Phase;

public:
	~State() { current = nullptr; }
	static State& Current()
	{
		if (!current) {
			auto made = std::make_shared<State>();
			World::Current().At(World::Phase::Input, [made] { made->Step(); });
			current = made.get();
		}
		return *current;
	}
	// What the game hears in this frame: nothing in one that nobody sees.
	static const State& Heard()
	{
		static const State nothing;
		return current && World::Current().IsSeen() ? *current : nothing;
	}
	int Count() const
	{
		const auto others = std::ranges::count_if(fingers, [this](const auto& one) { return one.first != first.id; });
		return IsDown() ? 1 + static_cast<int>(others) : 0;
	}

	std::deque<Event> events;
	std::vector<std::function<bool()>> players;
	Input::Finger first;
	std::string typed;
	std::string composed;
	bool back = false;
	bool wantsText = false;

private:
	void Step()
	{
		// What they do counts in this very frame.
		for (const auto& play : std::exchange(players, {}))
			if (play())
				players.push_back(play);
		typed.clear();
		back = false;
		first.moved = {};
		if (first.phase == Phase::Ended || first.phase == Phase::Cancelled)
			first = {.position = first.position};
		else if (IsDown())
			first.phase = Phase::Stationary;
		while (!events.empty() && Take(events.front()))
			events.pop_front();
		first.swipes |= Swipes();
		touch.Follow(first);
	}

	// Where a finger lies, and since when.
	struct Rest
	{
		Vec2 place;
		double since;
	};

	bool IsDown() const { return first.phase != Phase::None; }

	bool Swipes() const
	{
		// In a small window the same movement of a hand covers fewer pixels. A mouse does not slip as a resting finger
		// does, so with it players may take their time.
		const float slowest = first.id == Input::Mouse ? 0 : SlowestSwipe * std::min(1.0f, Screen::Size().x / 1080);
		const Vec2 way = first.position - first.start;
		return IsDown() && IsFar(way) && way.Length() > slowest * (Time::Clock() - first.since);
	}

	// As far as a swipe needs. A finger that moves less only trembles.
	static bool IsFar(Vec2 way)
	{
		const Vec2 screen = Screen::Size();
		return way.Length() > std::min(screen.x / 25, screen.y / 40);
	}

	// False if it has to wait for the next frame: in each, the finger that is followed begins, moves or ends, but no
	// two of these.
	bool Take(const Event& event)
	{
		switch (event.kind) {
		case Event::Press:
			return TakePress(event);
		case Event::Move:
			return TakeMove(event);
		case Event::Release:
			return TakeRelease(event);
		case Event::Cancel:
			fingers.clear();
			if (IsDown() && first.phase != Phase::Ended)
				first.phase = Phase::Cancelled;
			break;
		case Event::Back:
			// A phone's back key first puts the keyboard away.
			if (wantsText)
				typed += '\x1b';
			else
				back = true;
			break;
		case Event::Type:
			typed += event.text;
			break;
		case Event::Compose:
			composed = event.text;
			break;
		case Event::Wheel:
			if (Widget* widget = Widget::DragHearer(Input::ToWorld(event.position)))
				World::Guard(widget->object, "OnWheel", [&] { widget->OnWheel(event.turns); });
			break;
		}
		return true;
	}

	bool TakePress(const Event& event)
	{
		std::erase_if(fingers, [](const auto& one) { return Time::RealNow() - one.second.since > LongestRest; });
		// A finger that drags something is followed on; any other gives way to the next.
		const bool staysFirst = touch.IsDragging() && fingers.contains(first.id);
		if (IsDown() && !staysFirst) {
			if (first.phase == Phase::Stationary)
				first.phase = Phase::Cancelled;
			return false;
		}
		fingers[event.finger] = {event.position, Time::RealNow()};
		if (!IsDown())
			first = {.id = event.finger,
			    .phase = Phase::Began,
			    .position = event.position,
			    .start = event.position,
			    .since = Time::Clock()};
		return true;
	}

	bool TakeMove(const Event& event)
	{
		if (const auto moved = fingers.find(event.finger);
		    moved != fingers.end() && IsFar(event.position - moved->second.place))
			moved->second = {event.position, Time::RealNow()};
		if (!IsFirst(event) || event.position == first.position)
			return true;
		if (first.phase != Phase::Stationary && first.phase != Phase::Moved)
			return false;
		Lead(event.position, Phase::Moved);
		return true;
	}

	bool TakeRelease(const Event& event)
	{
		if (IsFirst(event)) {
			if (first.phase != Phase::Stationary)
				return false;
			Lead(event.position, Phase::Ended);
		}
		fingers.erase(event.finger);
		return true;
	}

	bool IsFirst(const Event& event) const { return IsDown() && event.finger == first.id; }

	void Lead(Vec2 position, Phase phase)
	{
		first.moved += position - first.position;
		first.position = position;
		first.phase = phase;
	}

	static inline State* current = nullptr;
	Touch touch;
	// All that are down.
	std::map<int, Rest> fingers;
};

void Feed(Event event)
{
	State::Current().events.push_back(std::move(event));
}

} // namespace

int Input::Count()
{
	return State::Heard().Count();
}

const Input::Finger& Input::First()
{
	return State::Heard().first;
}

bool Input::Began()
{
	return First().phase == Phase::Began;
}

bool Input::BackPressed()
{
	return State::Heard().back;
}

const std::string& Input::Typed()
{
	return State::Heard().typed;
}

const std::string& Input::Composed()
{
	return State::Heard().composed;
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
	State::Current().composed.clear();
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

void Input::Compose(const std::string& text)
{
	Feed({.kind = Event::Compose, .text = text});
}

void Input::Wheel(Vec2 position, float turns)
{
	Feed({.kind = Event::Wheel, .position = position, .turns = turns});
}

void Input::AddPlayer(std::function<bool()> play)
{
	State::Current().players.push_back(std::move(play));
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
