#pragma once

// Special pieces that go off fill this bar. Once it is full and the board rests, the companion beside it acts.

#include "engine/core/Component.h"

class ClipPlayer;
class FriendSkillController;
class Image;

class EnergyBar : public Component
{
public:
	float curProgress = 0;
	bool IsEnergyBallFull = false; // the companion waits for the board to rest
	// powerup: what kind of piece went off.
	void SetLaserProgess(int powerup);

	Ref<Image> LaserProgess;
	Ref<FriendSkillController> EnergyBallBtn;
	Ref<ClipPlayer> Full;

	void Awake() override;
	void OnEnable() override;

private:
	Routine EnergyBallShootingWait();
	void EnergyBallShow();
};
