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
	// Nothing has been taken since the window opened: its rafts simply stand there. Later ones grow into view.
	bool IsFirst = true;

	// After a tier has been taken: the next one opens, the raft of this one leaves, and the river floats on.
	Routine ProgressAdd(Ref<EndlessItemControl> taken);

	void Update() override;
	void OnDisable() override { StopListening(); }

private:
	EndlessItemControl* RaftOf(int tier) const;
	// Offered: the word "ENDLESS_GET" with the next tier's number takes it too, if its `buyid` comes along.
	void ListenForNext();
	void EndlessGet(const Notification& notice) const;
	void StopListening() const;

	int event = 0; // whose gifts are listed; each half of the week has its own
	std::string word;
};
