#pragma once

// Turns touches on the board into gestures: a swipe in one of four directions, a tap, a double tap, the back key.

#include "engine/core/Component.h"

#include <functional>

enum class Actions
{
	Left,
	Right,
	Up,
	Down,
	Tap,
	DoubleTap,
	Escape,
	Touch
};

class EventMoveController : public Component
{
public:
	static inline Ref<EventMoveController> current;

	std::function<void(Actions)> OnSwipe;
	Vec2 TouchPosition; // where the latest touch began, in screen pixels

	float DoubleTapDelay = 0.3f;

	void Awake() override;
	void Update() override;

private:
	void Tell(Actions action) const;

	bool cancelTap = false;
	bool swiped = false;
	double lastTapTime = -1;
};
