#pragma once

// What is written over the board while it is played: points, where they are made, and praise for a long cascade as soon
// as the board has come to rest.

#include "engine/core/Component.h"

#include <vector>

class LocalizedText;
struct PlayEvent;

class BlastTipsController : public Component
{
public:
	// Shown with the words of praise; it hides itself with its clip.
	Ref<Object> messageObject;
	Ref<LocalizedText> Words;
	// One for each of the six degrees of praise.
	std::vector<Color> Colors;

	void ShowMessage(int level);

	void Start() override;

private:
	Routine ShowMessageWait(int level);
	void ShowPoints(const PlayEvent& event);

	// The latest one that was asked for: only that one is shown.
	int MessageLevel = 0;
	// Those shown last. If a special piece is made right after them, they were for it, and wait until it has appeared.
	Ref<Object> points;
};
