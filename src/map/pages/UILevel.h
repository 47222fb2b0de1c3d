#pragma once

// A level on a fixed page. It looks like one on the long trail, and a tap asks for its start popup. Who has just passed
// it sees its stars come once more.

#include "engine/core/Template.h"

class ClipPlayer;
class FixedPage;
class LevelBtnController;

class UILevel : public Component
{
public:
	int level = 0;
	Ref<ClipPlayer> anim;
	Template MapstarPrefab; // one of its stars comes

	void LevelClick();

	void Start() override;

private:
	Routine ShowStarEffect();
	void SetStarPic(int num);

	Ref<LevelBtnController> button;
	Ref<FixedPage> page;
};
