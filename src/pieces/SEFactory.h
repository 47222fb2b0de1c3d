#pragma once

// The life of an effect. It ends with its animation, or after a set time; then the object is hidden for its next use,
// or destroyed. Clips call the operations on the way.

#include "engine/core/Component.h"

class Animator;
class ClipPlayer;

class SEFactory : public Component
{
public:
	// Goes with it.
	Ref<Object> ParentCell;
	// Whose length counts. Without one `TimeTotal` does; without that, somebody else ends it.
	Ref<Animator> GetAnimator;
	Ref<ClipPlayer> GetAnimation;
	float TimeTotal = 0;
	// False for what is used again.
	bool AutoDestroy = true;
	// Its end is the business of the pool that it belongs to.
	bool AddToPool = false;

	// Before its time.
	void StopEffect() { DestoryGameObject(); } // offered
	// For clips.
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
