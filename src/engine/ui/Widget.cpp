#include "engine/ui/Widget.h"

#include "engine/draw/Canvas.h"
#include "engine/draw/SceneView.h"

namespace {

const auto widgetDescription = Describe<Widget>("Widget");

}

bool Widget::CanBeUsed() const
{
	if (!object->IsShown())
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
