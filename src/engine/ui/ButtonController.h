#pragma once

// Stands beside a Button: makes it pulse while it waits for the player, and bounce when it was tapped.

#include "engine/core/Component.h"

class ButtonController : public Component
{
public:
	// Swells and shrinks, counted in frames.
	bool Pulse = false;
	// The larger, the smaller the pulse.
	float PulseScale = 10;
	float PulseSpeed = 1;

	// A long swing, and a short bounce. There is no pulse meanwhile.
	void ShowClickEffect(); // offered
	void ShowClickEffect2();

	void Update() override;
	void OnDisable() override { frameNo = 0; }

private:
	void Show(Routine clickEffect);
	Routine ClickEffect();
	Routine ClickEffect2();
	void Swell(float by) const;

	float frameNo = 0; // of the pulse; 0 while there is none
	Running shown;
};
