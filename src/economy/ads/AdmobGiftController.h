#pragma once

// The free gift on the map: a video brings one thing, drawn by chance. There are so many a day, with a short wait after
// each.

#include "economy/rewards/Award.h"

class LocalizedText;
class StarRewardItemController;
class Text;

// What both gift windows show: a present, and in its place what was in it.
class VideoGift : public Component
{
public:
	Ref<Object> GiftBg;
	Ref<StarRewardItemController> GiftItem;

protected:
	void Unwrap(AwardItem item) const;
};

class AdmobGiftController : public VideoGift
{
public:
	// What can be drawn, and from how many to how many of it.
	std::vector<int> RandomItemId;
	std::vector<int> RandomItemNumMin;
	std::vector<int> RandomItemNumMax;
	Ref<Object> WaitVideoBtn;
	Ref<Text> NextFreeTurnTimerText;
	Ref<Object> LoadingText;
	Ref<LocalizedText> LeftText;
	Ref<LocalizedText> GiftItemText;

	// The video has been watched.
	void GetGift();

	void Awake() override { Update(); }
	void Update() override;

private:
	AwardItem Draw() const;
	Routine ShowAwrad(AwardItem item);

	bool awardGetShow = false;
};

// A video for a booster that the coming level starts with. Only the testers' panel opens it.
class AdsGiftController : public VideoGift
{
public:
	void PlayVideoAd();
	// On to the level's start window, without a booster.
	void CloseWin();

	void Awake() override;

private:
	void ShowAwrad();

	bool awaitsVideo = false;
};
