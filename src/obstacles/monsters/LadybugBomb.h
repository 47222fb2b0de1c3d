#pragma once

// The bat. Every so often it flies to another cell and drops its time bomb on the piece below; then it fetches a new
// one from beyond the board. Only special pieces hurt it, and not while it is on its way.

#include "obstacles/monsters/FlyingMonster.h"

class LadybugBomb : public FlyingMonster
{
public:
	LadybugBomb() { MoveInterval = 14; }
	Ref<Object> BatBomb;             // shown while it carries one; its tag is the bomb's colour
	std::vector<Sprite> BombSprites; // in the order of Colors::Pictures

	void Start() override;
	void Update() override;

private:
	float Tick() const override;
	Routine Trip();
	CandyController* GetVictim() const;
	void Drop(CandyController& victim);
	Routine FetchBomb();
	Routine FlyBy(float way);
	void TakeBomb(const std::string& color);
};
