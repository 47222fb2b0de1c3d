#include "engine/ui/Widget.h"

#include "engine/draw/Canvas.h"
#include "engine/draw/SceneView.h"

namespace {

const auto widgetDescription = Describe<Widget>("Widget");

}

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
	static SceneView view;
	for (const Graphic* graphic : view.Under(place))
		if (graphic->object->GetInParents<Canvas>())
			return graphic->object;
	return nullptr;
}

Widget* Widget::Under(Vec2 place, bool (Widget::*takes)() const)
{
	for (const Object* at = At(place); at; at = at->Parent())
		for (Component* component : at->Components())
			if (auto* widget = dynamic_cast<Widget*>(component); widget && widget->enabled && (widget->*takes)())
				return widget;
	return nullptr;
}

Widget* Widget::Hearer(Vec2 place, bool (Widget::*takes)() const)
{
	Widget* widget = Under(place, takes);
	return widget && widget->CanBeUsed() ? widget : nullptr;
}
