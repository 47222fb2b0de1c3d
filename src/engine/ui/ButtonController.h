#pragma once

// Makes a button pulse while it waits for the player, and bounce when it was tapped. It stands beside a Button, or
// alone.

#include "engine/core/Component.h"

class ButtonController : public Component
{
public:
	// Swells and shrinks, counted in frames.
	bool Pulse = false;
	// The larger, the smaller the pulse.
	float PulseScale = 10;
	float PulseSpeed = 1;

	// A long swing, and a short bounce.
	void ShowClickEffect(); // offered
	void ShowClickEffect2();

	void Awake() override;
	void Update() override;
	void OnDisable() override { StopPulse(); }

private:
	Routine ClickEffect();
	Routine ClickEffect2();
	void Swell(float by);
	void StopPulse();
	Vec2 defaultSize;
	float frameNo = 0;
	// There is no pulse meanwhile.
	Running swing;
};
