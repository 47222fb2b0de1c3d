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

} // namespace

void ButtonController::Awake()
{
	defaultSize = object->scale;
}

void ButtonController::Update()
{
	if (isShowingClickEffect)
		return;
	if (Pulse) {
		frameNo += PulseSpeed;
		const float swelling = std::sin(std::fmod(frameNo, PulseFrames) / 20) / PulseScale;
		object->scale = defaultSize + Vec2{swelling, swelling};
	} else if (frameNo != 0) {
		frameNo = 0;
		object->scale = defaultSize;
	}
}

void ButtonController::ShowClickEffect()
{
	Run(ClickEffect());
}

void ButtonController::ShowClickEffect2()
{
	Run(ClickEffect2());
}

Routine ButtonController::ClickEffect()
{
	isShowingClickEffect = true;
	bouncing++;
	float step = 0.02f;
	for (int pass = 0; pass < 3; pass++) {
		step /= 1.8f;
		for (int i = 0; i < 8; i++) {
			object->scale += Vec2{step, step};
			co_await NextFrame();
			if (i < 4) {
				object->scale += Vec2{-2 * step, -2 * step};
				co_await NextFrame();
			}
		}
		for (int i = 0; i < 4; i++) {
			object->scale += Vec2{-2 * step, -2 * step};
			co_await NextFrame();
		}
	}
	// The swing ends below the size at which it began; a button must not shrink with every tap.
	object->scale = defaultSize;
	isShowingClickEffect = false;
	bouncing--;
}

Routine ButtonController::ClickEffect2()
{
	constexpr float step = 0.05f;
	bouncing++;
	co_await NextFrame();
	// The button itself still comes back from the tap, so each size is set and none is added to.
	for (int i = 1; i <= 16; i++) {
		const float swelling = step * static_cast<float>(std::min(i, 16 - i));
		object->scale = defaultSize + Vec2{swelling, swelling};
		co_await NextFrame();
	}
	bouncing--;
}

void ButtonController::OnDisable()
{
	// Effects end here with the object half grown.
	if (bouncing > 0 || frameNo != 0)
		object->scale = defaultSize;
	bouncing = 0;
	frameNo = 0;
	isShowingClickEffect = false;
}
