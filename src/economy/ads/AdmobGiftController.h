#pragma once

// The free gift on the map: a video brings one thing, drawn by chance. There are so many a day, with a short wait after
// each.

#include "economy/rewards/Award.h"

class LocalizedText;
class Text;

class AdmobGiftController : public Component
{
public:
	// What can be drawn, and from how many to how many of it.
	std::vector<int> RandomItemId;
	std::vector<int> RandomItemNumMin;
	std::vector<int> RandomItemNumMax;
	Ref<Object> WaitVideoBtn;
	Ref<Text> NextFreeTurnTimerText;
	Ref<Object> LoadingText; // while there is no video yet
	Ref<LocalizedText> LeftText;
	Ref<LocalizedText> GiftItemText;

	// The video has been watched.
	void GetGift() { Run(ShowAwrad()); }

	void Awake() override { Update(); }
	void Update() override;

private:
	AwardItem Draw() const;
	Routine ShowAwrad();

	bool isUnwrapped = false;
};
