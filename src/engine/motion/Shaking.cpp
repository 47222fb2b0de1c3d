/*
 * Swings an object about its home and keeps a list of all shakes under way, so that no two hold
 * the same object.
 */
#include "engine/motion/Shaking.h"

#include <vector>

static std::vector<Shaking*> allShaking;

Shaking::Shaking(Object& shaken, int swings, Vec2 strength) : swings(swings), strength(strength)
{
	// Goes through a copy, since End takes the other out of the list.
	for (Shaking* other : std::vector<Shaking*>(allShaking))
		if (other->object == &shaken)
			other->End();
	object = &shaken;
	// Read after the old shake has ended, so this is the place of rest and not one in mid-swing.
	home = shown = shaken.position;
	allShaking.push_back(this);
}

void Shaking::Show(float part)
{
	if (!object)
		return;
	// If x was put at 5 and is now 6, somebody moved it by 1, and home moves along.
	home += object->position - shown;
	const float swing = part * static_cast<float>(swings) * std::numbers::pi_v<float>;
	const Vec2 away = strength * (1 - part) * Vec2{std::sin(swing), std::sin(swing * 1.3f + part)};
	object->position = shown = home + Vec3(away);
}

void Shaking::End()
{
	if (object)
		object->position = home;
	// A second End, as from the destructor, then leaves the object alone.
	object = nullptr;
	std::erase(allShaking, this);
}
