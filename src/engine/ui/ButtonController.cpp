/*
 * Drives Swell of the Button on the same object one step a frame, either from Update for the pulse
 * or from a click routine. While a routine runs, Update returns early, so the two do not fight
 * over the size.
 */
#include "engine/ui/ButtonController.h"

#include "engine/ui/Button.h"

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

void ButtonController::Update()
{
	if (!shown.IsOver())
		return;
	if (Pulse) {
		frameNo += PulseSpeed;
		// The angle stays below 3, less than pi, so with a positive PulseSpeed the button only
		// grows: at PulseScale 10 by about 0.1 near frame 31.
		Swell(std::sin(std::fmod(frameNo, PulseFrames) / 20) / PulseScale);
	} else if (frameNo > 0) {
		// A frameNo above 0 marks a pulse just switched off, so the size is reset once and not
		// every frame.
		frameNo = 0;
		Swell(0);
	}
}

void ButtonController::Swell(float by) const
{
	Get<Button>()->Swell(by);
}

void ButtonController::ShowClickEffect()
{
	Show(ClickEffect());
}

void ButtonController::ShowClickEffect2()
{
	Show(ClickEffect2());
}

void ButtonController::Show(Routine clickEffect)
{
	shown.Stop();
	shown = Run(std::move(clickEffect));
}

Routine ButtonController::ClickEffect()
{
	float size = 0;
	const auto grow = [&](float by) { Swell(size += by); };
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
	// Each pass ends 8 of its steps lower than it began, so the resting size is set outright.
	Swell(0);
}

Routine ButtonController::ClickEffect2()
{
	constexpr float step = 0.05f;
	for (int i = 1; i <= 16; i++) {
		co_await NextFrame();
		// Rises to 0.4 at i = 8 and is back at 0 at i = 16, so nothing has to be reset afterwards.
		Swell(step * static_cast<float>(std::min(i, 16 - i)));
	}
}
