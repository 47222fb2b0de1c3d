#include "pieces/AddParticle.h"

#include "engine/core/Template.h"
#include "pieces/Effects.h"

static const auto addParticleDescription =
    Describe<AddParticle>("AddParticle").Field("ParticleName", &AddParticle::ParticleName);

void AddParticle::AddParticleObj()
{
	const bool beside = ParticleName == "StarParticle";
	if (!Effects::Shown || (!beside && ParticleName != "StunExplosionEff"))
		return;
	ParticleObj = Template("Effects/" + ParticleName).Make(beside ? object->Parent() : object);
	if (!ParticleObj)
		return;
	ParticleObj->SetWorldPosition(object->WorldPosition());
	ParticleObj->SetActive(true);
}

// What is a part of an object that is used again must not turn up in its next life.
void AddParticle::OnDisable()
{
	if (ParticleObj && ParticleObj->Parent() == object)
		ParticleObj->Destroy();
}
