#include "engine/ui/Widget.h"

#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/SceneView.h"

namespace {

const auto widgetDescription = Describe<Widget>("Widget");

std::vector<Graphic*> GraphicsAt(Vec2 place)
{
	static SceneView view;
	return view.Under(place);
}

bool FillsScreen(const Graphic& graphic)
{
	const Box view = Camera::View();
	const auto covers = [&](float part) {
		return graphic.GetBox().Contains(graphic.object->ToLocal(Mix(view.from, view.to, part)).Flat());
	};
	return covers(0.1f) && covers(0.9f);
}

Widget* Nearest(const Object* object, bool (Widget::*takes)() const)
{
	for (const Object* at = object; at; at = at->Parent())
		for (Component* component : at->Components())
			if (auto* widget = dynamic_cast<Widget*>(component); widget && widget->enabled && (widget->*takes)())
				return widget;
	return nullptr;
}

Widget* IfUsable(Widget* widget)
{
	return widget && widget->CanBeUsed() ? widget : nullptr;
}

} // namespace

bool Widget::CanBeUsed() const
{
	if (!IsShown())
		return false;
	for (const Object* at = object; at; at = at->Parent())
		if (const auto* group = at->Get<CanvasGroup>(); group && !group->interactable)
			return false;
	return true;
}

Object* Widget::At(Vec2 place)
{
	for (const Graphic* graphic : GraphicsAt(place))
		if (graphic->object->GetInParents<Canvas>())
			return graphic->object;
	return nullptr;
}

Widget* Widget::Under(Vec2 place)
{
	return Nearest(At(place), &Widget::TakesTaps);
}

Widget* Widget::TapHearer(Vec2 place)
{
	return IfUsable(Under(place));
}

Widget* Widget::DragHearer(Vec2 place)
{
	for (const Graphic* graphic : GraphicsAt(place)) {
		if (Widget* widget = Nearest(graphic->object, &Widget::TakesDrags))
			return IfUsable(widget);
		if (FillsScreen(*graphic))
			break;
	}
	return nullptr;
}
