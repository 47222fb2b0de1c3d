#pragma once

// The life of an effect. It ends with its animation, or after a set time; then the object is hidden for its next use,
// or destroyed.

#include "engine/core/Component.h"

class ClipPlayer;

class SEFactory : public Component
{
public:
	// Goes with it.
	Ref<Object> ParentCell;
	// Whose length counts. Without one `TimeTotal` does; without that, somebody else ends it.
	Ref<ClipPlayer> GetAnimation;
	float TimeTotal = 0;
	// False for what is used again.
	bool AutoDestroy = true;
	// Its end is the business of the pool that it belongs to.
	bool AddToPool = false;

	// Offered: its end before its time, and what clips may call on the way.
	void StopEffect() { DestoryGameObject(); }
	void DestoryByKey() { object->Destroy(); }
	void ShakeBomb();
	void ShakeBombOrb();

	void Awake() override;
	void OnEnable() override { TimeElapse = 0; }
	void Update() override;

private:
	void DestoryGameObject();

	float length = 0;
	float TimeElapse = 0;
};

// For clips that end their object by themselves.
class DestroyObjSelf : public Component
{
public:
	void DestorySelf() { object->Destroy(); }
};
