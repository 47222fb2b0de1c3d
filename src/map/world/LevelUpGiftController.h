#pragma once

// Stands beside a level of the map while its gift is still to be had: a present for passing it, or the lucky wheel for
// coming there. A tap shows what it brings, or opens the wheel for a turn that waits.

#include "engine/core/Template.h"
#include "engine/draw/Sprite.h"

class LevelUpGiftController : public Component
{
public:
	Sprite Present;
	Sprite Wheel;
	Ref<Object> Taken; // may stand there instead once a present is taken
	Template Tip;

	// side: 1 for the right of the level, -1 for the left.
	void SetLevelId(int level, float side);
	void BtnClick();
	bool IsExplaining() const { return tip; }

	void Update() override;
	void OnDisable() override;

private:
	void Refresh() const;

	int LevelId = 0;
	Ref<Object> tip;
	Vec3 tipPlace; // where the level was when it opened
};
