#pragma once

// Counts what is collected against the level's goals. The remaining counts stand in the level and fall at once; what
// the player sees fly to its counter arrives a little later, and the show of a won level waits for that.

#include "engine/core/Routine.h"

#include <string>
#include <string_view>

class Collector;
class MainGamePlay;
class Object;
struct Vec3;

class Goals
{
public:
	explicit Goals(MainGamePlay& board);

	// Once a frame, before anything is hit.
	void Step();

	// Something with a goal's name. Curtains and guns may take it too.
	void Collect(Object* item, std::string_view goal);
	void CollectFruit(Object* fruit);
	void RecountFires() { recountsFires = true; } // with the next step
	// Fires or spreading leaves: what counts is how many are on the board.
	void Recounted();
	void PuzzleChanged(Object* tile);

	bool AreMet() const;
	// Something that was still missing has not reached its counter yet.
	bool AreOnTheirWay() const;

private:
	void Count(Object* item, Vec3 place, std::string_view name);
	// Lets what was collected fly to its counter. slot: of a named goal, else -1; left: still to come.
	void Tell(int slot, std::string_view goal, int count, int left, Object* item, Vec3 place);
	Routine CountNextFrame(Ref<Object> item, Vec3 place, std::string goal);
	Routine FlyTo(Ref<Collector> collector, Vec3 from, std::string goal);
	MainGamePlay& board;
	bool recountsFires = false;
	float lastArrival = 0;
};
