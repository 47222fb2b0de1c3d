#pragma once

// The dark ghost. Now and then it flies to another cell; with a scythe it may strike the piece before it instead, which
// turns into a skull. Only special pieces hurt it, and not while it flies. The second hit knocks the scythe out of its
// hand.

#include "obstacles/monsters/FlyingMonster.h"

class Ladybug : public FlyingMonster
{
public:
	std::string Skull = "Octopus"; // what its strike leaves
	Ref<Object> Sythe;             // shown while it has one

	void OnHit(Force force) override;
	bool IsActing() const override { return isMoving || !strike.IsOver(); }
	void Start() override;
	void Update() override;

protected:
	void MoveAround();
	void TakeHit() override;

private:
	Routine Wander();
	CandyController* GetVictim() const;
	void Swing(CandyController& victim);
	static Routine Strike(Ref<CandyController> victim, std::string skull);
	void DropSythe();
	Running strike;
};
