#include "pieces/Dirt.h"

#include "board/MainGamePlay.h"
#include "engine/core/Describe.h"
#include "engine/draw/SpriteRenderer.h"
#include "pieces/Effects.h"

// Its second face is the cracked one.
static const auto dirtDescription = Describe<Dirt, CandyController>("Dirt");

void Dirt::OnEnable()
{
	HitPoints = 2;
	CandyController::OnEnable();
}

void Dirt::OnHit(const PieceHit& hit)
{
	if (IsDestroyed || !IsActive)
		return;
	Effects::Show("dust", object->position);
	if (--HitPoints > 0) {
		Effects::Sound("DirtHit");
		if (Faces.size() > 1)
			Face->sprite = Faces[1];
		MainGamePlay::current->level->Touch();
		return;
	}
	Effects::Sound("DirtCrack");
	GoOff({.delay = hit.delay, .hitsCell = false});
}

void Dirt::AddShatterEffect()
{
	Effects::Show("dirt-break", object->position);
}
