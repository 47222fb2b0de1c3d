#include "engine/ui/ButtonController.h"

#include "engine/core/Describe.h"

#include <algorithm>
#include <cmath>

namespace {

const auto buttonControllerDescription = Describe<ButtonController>("ButtonController")
                                             .Field("Pulse", &ButtonController::Pulse)
                                             .Field("PulseScale", &ButtonController::PulseScale)
                                             .Field("PulseSpeed", &ButtonController::PulseSpeed)
                                             .Operation("ShowClickEffect", &ButtonController::ShowClickEffect)
                                             .Operation("ShowClickEffect2", &ButtonController::ShowClickEffect2);

// Frames of one swelling.
constexpr float PulseFrames = 60;

// The button's size once an effect is over, however it ends.
struct SizeAfterwards
{
	Object& object;
	Vec2 size;
	~SizeAfterwards() { object.scale = size; }
};

} // namespace

void ButtonController::Awake()
{
	defaultSize = object->scale;
}

void ButtonController::Update()
{
	if (!swing.IsOver())
		return;
	if (Pulse) {
		frameNo += PulseSpeed;
		Swell(std::sin(std::fmod(frameNo, PulseFrames) / 20) / PulseScale);
	} else {
		StopPulse();
	}
}

void ButtonController::Swell(float by)
{
	object->scale = defaultSize + Vec2{by, by};
}

void ButtonController::StopPulse()
{
	if (frameNo == 0)
		return;
	frameNo = 0;
	object->scale = defaultSize;
}

void ButtonController::ShowClickEffect()
{
	swing = Run(ClickEffect());
}

void ButtonController::ShowClickEffect2()
{
	Run(ClickEffect2());
}

Routine ButtonController::ClickEffect()
{
	const SizeAfterwards afterwards{*object, defaultSize};
	const auto grow = [this](float by) { object->scale += Vec2{by, by}; };
	float step = 0.02f;
	for (int pass = 0; pass < 3; pass++) {
		step /= 1.8f;
		for (int i = 0; i < 8; i++) {
			grow(step);
			co_await NextFrame();
			if (i < 4) {
				grow(-2 * step);
				co_await NextFrame();
			}
		}
		for (int i = 0; i < 4; i++) {
			grow(-2 * step);
			co_await NextFrame();
		}
	}
}

Routine ButtonController::ClickEffect2()
{
	constexpr float step = 0.05f;
	const SizeAfterwards afterwards{*object, defaultSize};
	// The button itself still comes back from the tap, so each size is set and none is added to.
	for (int i = 1; i <= 16; i++) {
		co_await NextFrame();
		Swell(step * static_cast<float>(std::min(i, 16 - i)));
	}
}
