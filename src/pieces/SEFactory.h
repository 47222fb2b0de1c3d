#pragma once

// The life of an effect. It ends with its animation, or after a set time; without either, whoever made it ends it. An
// effect that is used again is hidden then, any other is gone.

#include "engine/core/Component.h"

class ClipPlayer;

class SEFactory : public Component
{
public:
	bool UsedAgain = false;
	float TimeTotal = 0;
	// Offered: whose length counts instead of that time; and what ends in the same way at the same moment.
	Ref<ClipPlayer> GetAnimation;
	Ref<Object> ParentCell;

	// Offered: its end before its time, and what clips may call on the way.
	void StopEffect();
	void DestoryByKey() { object->Destroy(); }
	void ShakeBomb();
	void ShakeBombOrb();

	void OnEnable() override { age = 0; }
	void Update() override;

private:
	float age = 0;
};

// For clips that end their object by themselves.
class DestroyObjSelf : public Component
{
public:
	void DestorySelf() { object->Destroy(); }
};
