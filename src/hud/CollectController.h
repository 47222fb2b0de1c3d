#pragma once

// One goal: its picture, how many are still to come, and a tick when it is met. While playing it counts down; the
// windows at the end of a level show the same as "7/10". UI/Play/Top/Goal is one, UI/Play/Top/Goals is a row of them.

#include "engine/core/Component.h"

#include <string_view>

class ClipPlayer;
class Image;
struct LevelDesign;
class LocalizedText;
class Text;

class CollectController : public Component
{
public:
	int Count = 0;

	// Gives it the picture of a goal, and says how that is met.
	void SetObstacleName(std::string_view goal, const LevelDesign& level);
	void SetCount(int left);
	void SetResult(int left, int most);
	// Something has arrived here.
	void ShowArrival();
	// More are to come than before.
	void ShowGrowth();
	// It nods: something is on its way.
	void PlayAni(); // offered

	Ref<Image> Icon;
	Ref<Text> TargetNumber;
	Ref<LocalizedText> How; // only where there is time to read
	Ref<Object> TargetOk;
	Ref<Object> TargetFail; // of a level's end
	Ref<Object> DropEffect; // at every arrival; hides itself
	Ref<ClipPlayer> PlayAddEffect;
};
