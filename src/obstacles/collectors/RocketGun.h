#pragma once

// A gun that no hit harms. It collects pieces of a colour, or other goals; when it has enough it fires once and leaves
// a plain cell. This one is the cannon, which shoots along its direction; birds have ways of their own.

#include "board/Holds.h"
#include "engine/draw/Text.h"
#include "level/Level.h"
#include "level/Machines.h"

class RocketGun : public Collector
{
public:
	Ref<Object> Picture;
	Ref<Text> NumText;
	std::string HitSound, ShootSound, ClickSound;

	void OnTouchAni() override;
	void Start() override;
	void SetInfo(std::string_view target, int count, GunDirection direction) override;
	bool IsFull() const override { return CurCollect >= targetNum; }
	void UpdateNum() override;
	void UpdateShowNum() override;
	// One more, out of nowhere: it counts and arrives at once.
	void AddCollect(); // offered

protected:
	void React(const BlockHit& /*hit*/) override {}
	static constexpr float LoadTime = 0.1f;

	// Something that it collects has arrived; IsShooted tells if it has enough now.
	virtual void ShowArrival();
	// The shot, in the course of which it leaves its cell.
	virtual Routine PlayFull();
	virtual void Turn();

	// What is heard and seen of every shot.
	void Fire() const;
	void LeaveCell();
	// Hits a cell with the force of a butterfly, and may bring spreading leaves. A piece that is falling escapes.
	static void Strike(Cell cell, bool bringsLeaves);
	void ShowNumber(int number) const;

	int targetNum = 6;
	int CurCollect = 0; // claimed, whether it has arrived or not
	bool IsShooted = false;

private:
	Routine ShootAtOnce();
	Routine Shoot();
	Collector* FirstInCell() const;

	GunDirection Direction = GunDirection::Up;
	Hold shooting;
};
