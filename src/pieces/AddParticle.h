#pragma once

// Lets something fly off an object whenever it is asked to: stars off a star that has been won, flashes off a blast.

#include "engine/core/Component.h"

#include <string>

class AddParticle : public Component
{
public:
	// "StunExplosionEff" becomes a part of the object, "StarParticle" stands beside it; nothing else is known.
	std::string ParticleName;
	// The one that was added last. Each ends by itself.
	Ref<Object> ParticleObj;

	void AddParticleObj();
	void OnDisable() override;
};
