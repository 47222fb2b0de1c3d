#include "pieces/EventMoveController.h"

#include "engine/core/Describe.h"
#include "engine/core/World.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Input.h"

#include <algorithm>
#include <cmath>

// Gestures are known before the board and its pieces take their step.
static const auto eventMoveControllerDescription = Describe<EventMoveController>("EventMoveController")
                                                       .Rank(-20)
                                                       .Field("DoubleTapDelay", &EventMoveController::DoubleTapDelay)
                                                       .Field("MinimumVelocity", &EventMoveController::MinimumVelocity);

void EventMoveController::Awake()
{
	current = this;
}

void EventMoveController::OnDestroy()
{
	if (current == this)
		current = nullptr;
}

void EventMoveController::Tell(Actions action) const
{
	if (OnSwipe)
		OnSwipe(action);
}

void EventMoveController::Update()
{
	if (Input::BackPressed())
		Tell(Actions::Escape);
	if (Input::Count() != 1)
		return;
	const Input::Finger& finger = Input::First();
	MinimumSwipeDistance = std::min(Screen::Size().x / 25, Screen::Size().y / 40);
	switch (finger.phase) {
	case Input::Phase::Began:
		cancelTap = finger.overWidget;
		swiped = false;
		start = TouchPosition = finger.position;
		startTime = Time::Now();
		Tell(Actions::Touch);
		break;
	case Input::Phase::Moved:
		if (!swiped)
			FollowSwipe(finger.position - start);
		break;
	case Input::Phase::Ended:
		if (swiped || cancelTap)
			break;
		if (lastTapTime > Time::Now() - DoubleTapDelay) {
			lastTapTime = -1;
			Tell(Actions::DoubleTap);
		} else {
			lastTapTime = Time::Now();
			Tell(Actions::Tap);
		}
		break;
	default:
		break;
	}
}

void EventMoveController::FollowSwipe(Vec2 way)
{
	const float length = way.Length();
	// In a small window the same movement of a hand covers fewer pixels. A mouse does not slip as a resting finger
	// does, so with it the player may take his time.
	const float slowest =
	    Input::First().id == Input::Mouse ? 0 : MinimumVelocity * std::min(1.0f, Screen::Size().x / 1080);
	if (length <= MinimumSwipeDistance || length <= slowest * (Time::Now() - startTime))
		return;
	swiped = true;
	lastTapTime = -1;
	if (std::abs(way.x) > std::abs(way.y))
		Tell(way.x > 0 ? Actions::Right : Actions::Left);
	else
		Tell(way.y > 0 ? Actions::Up : Actions::Down);
}
