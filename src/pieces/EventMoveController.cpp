/*
 * Follows the first finger through one touch and reports what it does through OnSwipe: Touch at
 * the start, then at most one swipe or tap. The two flags are set afresh with each touch, while
 * lastTapTime outlives it to pair two taps.
 */
#include "pieces/EventMoveController.h"

#include "engine/core/Describe.h"
#include "engine/core/World.h"
#include "engine/ui/Input.h"

#include <cmath>

// Gestures are known before the board and its pieces take their step.
static const auto eventMoveControllerDescription = Describe<EventMoveController>("EventMoveController")
                                                       .Rank(-20)
                                                       .Field("DoubleTapDelay", &EventMoveController::DoubleTapDelay);

void EventMoveController::Awake()
{
	current = this;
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
	const Input::Finger& finger = Input::First();
	// Noted even while a second finger is down, which may be lifted first.
	if (finger.phase == Input::Phase::Began) {
		// Stops only taps; a swipe that begins over a widget can still count.
		cancelTap = finger.overWidget;
		swiped = false;
		TouchPosition = finger.position;
	}
	if (Input::Count() != 1)
		return;
	switch (finger.phase) {
	case Input::Phase::Began:
		Tell(Actions::Touch);
		break;
	case Input::Phase::Moved:
		// The longer side of the way decides and a tie is vertical: (30, -40) gives Down.
		if (const Vec2 way = finger.position - finger.start; finger.swipes && !swiped) {
			swiped = true;
			lastTapTime = -1;
			if (std::abs(way.x) > std::abs(way.y))
				Tell(way.x > 0 ? Actions::Right : Actions::Left);
			else
				Tell(way.y > 0 ? Actions::Up : Actions::Down);
		}
		break;
	case Input::Phase::Ended:
		if (swiped || cancelTap)
			break;
		if (lastTapTime > Time::Clock() - DoubleTapDelay) {
			// Forgotten, so a third quick tap is a plain Tap again.
			lastTapTime = -1;
			Tell(Actions::DoubleTap);
		} else {
			lastTapTime = Time::Clock();
			Tell(Actions::Tap);
		}
		break;
	default:
		break;
	}
}
