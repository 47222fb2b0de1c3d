#pragma once

// The window of the river of gifts. Its list cannot be moved by hand: it floats on by one whenever a tier has been
// taken.

#include "engine/core/Component.h"

class EndlessItemControl;
class Text;
struct Notification;

class EndlessControl : public Component
{
public:
	Ref<Text> TimeText;

	void Awake() override;

private:
	void UpdateTimeText() const;
};

class EndlessList : public Component
{
public:
	// Nothing has been taken since the window opened: its tiers simply stand there.
	bool IsFirst = true;

	// A tier has been taken: the next two show it, its raft leaves, and the river floats on.
	Routine ProgressAdd(Ref<EndlessItemControl> taken);

	void Update() override;
	void OnDisable() override { StopListening(); }

private:
	EndlessItemControl* RaftOf(int tier) const;
	// Offered: the word "ENDLESS_GET" with the next tier's number takes it too, if its `buyid` comes along.
	void ListenForNext();
	void EndlessGet(const Notification& notice) const;
	void StopListening() const;

	int event = 0; // whose river it is: with the other half of the week comes another
	std::string word;
};
