#pragma once

// The words of a lesson: a friend says them in a bubble, clear of what the lesson is about.

#include "engine/core/Component.h"

class ClipPlayer;
class LocalizedText;
struct LessonMessage;

class LessonBubble : public Component
{
public:
	Ref<Object> HintMessagesObj;
	Ref<ClipPlayer> HintMessagesObj2; // the bubble, with a way to come and one to go
	Ref<LocalizedText> GuideInfoText;

	void ShowMessage(const LessonMessage& message);
	// As soon as there was time to read them, however quick the player's move was.
	void HideMessages();
	// What is left of that time.
	float TimeToRead() const;

	void Update() override;

private:
	float height = 0.5f; // of the screen
	float readUntil = 0;
};
