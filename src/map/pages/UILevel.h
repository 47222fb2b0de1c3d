#pragma once

// A level on a fixed page. It looks like one on the long trail, and tells the map's small stories itself: a level that
// was just passed shows its stars again and hands over the page's gift; to a new one the player's marker walks, and
// what it brings is shown, one thing after the other, before its start popup opens.

#include "engine/core/Template.h"

class ClipPlayer;
class FixedPage;
class LevelBtnController;

class UILevel : public Component
{
public:
	int level = 0;
	Ref<ClipPlayer> anim;
	Template MaplevelPrefab; // it opens
	Template MapstarPrefab;  // one of its stars is shown again

	void LevelClick();

	void Start() override;

private:
	void SetUpCurrent();
	void Settle() const;
	Routine MovePerson();
	Routine ShowStarEffect();
	// A star has landed on it.
	void SetStarPic(int num);
	Routine WaitShowGuide();

	Ref<LevelBtnController> button;
	Ref<FixedPage> page;
};
