#include "engine/ui/Touch.h"

#include "engine/core/World.h"
#include "engine/draw/Screen.h"

namespace {

// A finger that has moved less is still tapping.
constexpr float DragShare = 1 / 50.0f; // of the screen's width

template <class... Arguments>
void Tell(const Ref<Widget>& widget, const char* what, void (Widget::*hear)(Arguments...), Arguments... arguments)
{
	if (widget)
		World::Guard(widget->object, what, [&] { (widget->*hear)(arguments...); });
}

} // namespace

void Touch::Follow(Input::Finger& finger)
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

void Touch::Begin(Input::Finger& finger, Vec2 place)
{
	finger.overWidget = Widget::At(place) != nullptr;
	tapped = Widget::TapHearer(place);
	dragged = Widget::DragHearer(place);
	Tell(tapped, "OnPress", &Widget::OnPress, place);
	if (dragged != tapped)
		Tell(dragged, "OnPress", &Widget::OnPress, place);
}

void Touch::Move(const Input::Finger& finger, Vec2 place)
{
	const bool drags = (finger.position - finger.start).Length() > DragShare * Screen::Size().x;
	// The tap is called off by a drag, and where nothing can be dragged by a swipe.
	if (tapped != dragged && (dragged ? drags : finger.swipes)) {
		Tell(tapped, "OnRelease", &Widget::OnRelease);
		tapped = nullptr;
	}
	if (finger.moved == Vec2())
		return;
	if (drags && !dragging && dragged) {
		dragging = true;
		Tell(dragged, "OnBeginDrag", &Widget::OnBeginDrag, place);
	}
	if (dragging)
		Tell(dragged, "OnDrag", &Widget::OnDrag, place);
}

void Touch::End(Vec2 place, bool lifted)
{
	const bool isTap = lifted && !dragging && tapped && Widget::TapHearer(place) == tapped;
	if (dragging)
		Tell(dragged, "OnEndDrag", &Widget::OnEndDrag, place);
	Tell(tapped, "OnRelease", &Widget::OnRelease);
	if (dragged != tapped)
		Tell(dragged, "OnRelease", &Widget::OnRelease);
	if (isTap)
		Tell(tapped, "OnTap", &Widget::OnTap);
	*this = {};
}
