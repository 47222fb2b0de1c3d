#pragma once

// The machines on a board that answer to the whole level, not only to their own cell. Level knows them by what they can
// do here; what they are is written in src/obstacles.

#include "level/LevelDesign.h"
#include "obstacles/blocks/Frog.h"

// Takes collected goal items: a curtain until it opens, a gun until it fires.
class Collector : public Block
{
public:
	std::string TargetName; // the goal or colour that it waits for
	// After SetLocation. direction: of a gun.
	virtual void SetInfo(std::string_view target, int count, GunDirection direction) = 0;
	virtual Object& Sign() const { return *object; } // where the items fly to
	virtual bool IsFull() const = 0;
	bool FeelsHits() const override { return false; }
	virtual void UpdateNum() = 0;     // an item is on its way
	virtual void UpdateShowNum() = 0; // and has arrived
};

// A tile that is turned until the picture of its puzzle is right.
class PuzzleTile : public Frog
{
public:
	// Which tile of the picture it is, of which puzzle of the level, 0 to 3, and how many degrees it is turned further.
	virtual void SetIndex(int index, int puzzle, int turn) = 0;
	virtual bool IsResolved() const = 0;
	bool FeelsHits() const override { return !IsResolved(); }
	virtual void Reveal() = 0;
};

// A machine that lights fires while it burns.
class TorchBlock : public Frog
{
public:
	int Code = 0;
	bool IsOn = true;
	virtual void TurnOn() = 0;
	virtual void TurnOff() = 0;
};

// Puts out the torch whose code is one lower.
class TorchSwitchBlock : public Frog
{
public:
	int Code = 0;
	// Once it stands in its cell: the level may have it chained.
	virtual void Init() = 0;
};
