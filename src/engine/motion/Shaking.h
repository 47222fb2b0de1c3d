#pragma once

// An object that trembles about its place, less and less. It stands there again at the end, however that comes: a new
// shake of the same object ends the old one first.

#include "engine/core/Object.h"

class Shaking
{
public:
	Shaking(Object& object, int swings, Vec2 strength);
	~Shaking() { End(); }
	Shaking(const Shaking&) = delete;

	// A part of its time, from 0 to 1. Others may move the object meanwhile: its place goes with it.
	void Show(float part);
	void End();

private:
	// None once it has ended.
	Ref<Object> object;
	int swings;
	Vec2 strength;
	// Its place, and where it was put last.
	Vec3 home;
	Vec3 shown;
};
