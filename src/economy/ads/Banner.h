#pragma once

// How screens and windows live with the banner at the foot of the screen.

#include "engine/core/Component.h"

#include <vector>

class Layout;

// In units of a canvas.
inline constexpr float BannerHeight = 130;

// Lifts what stands at the foot of a screen for as long as this player has a banner there.
class BannerRoom : public Component
{
public:
	std::vector<Ref<Layout>> Rises;

	void Start() override;
	void Update() override;

private:
	void LiftTo(float height);
	float lifted = 0;
};

// On a window that needs the whole screen: the banner goes, and comes back when the window has gone.
class BannerPause : public Component
{
public:
	void Awake() override;
	void OnDestroy() override;

private:
	bool wasVisible = false;
};
