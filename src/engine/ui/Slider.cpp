#include "engine/ui/Slider.h"

#include "engine/draw/Image.h"
#include "engine/draw/Layout.h"

#include <algorithm>

static const auto sliderDescription = Describe<Slider, Widget>("Slider")
                                          .Field("Value", &Slider::value)
                                          .Field("From", &Slider::from)
                                          .Field("To", &Slider::to)
                                          .Field("Filled", &Slider::filled)
                                          .Field("Handle", &Slider::handle)
                                          .Field("OnChange", &Slider::OnChange)
                                          .MayLack("Filled", "Handle");

void Slider::Set(float newValue)
{
	newValue = std::clamp(newValue, std::min(from, to), std::max(from, to));
	if (newValue == value)
		return;
	value = newValue;
	Show();
	OnChange.Fire(value);
}

float Slider::Part() const
{
	return from == to ? 0 : std::clamp((value - from) / (to - from), 0.0f, 1.0f);
}

void Slider::Follow(Vec2 place)
{
	const Box box = Layout::BoxOf(*object);
	if (box.Size().x > 0)
		Set(Mix(from, to, std::clamp((object->ToLocal(place).x - box.from.x) / box.Size().x, 0.0f, 1.0f)));
}

void Slider::Show()
{
	if (filled)
		filled->fill = Part();
	if (handle) {
		const Box box = Layout::BoxOf(*object);
		handle->position.x = Mix(box.from.x, box.to.x, Part());
	}
}
