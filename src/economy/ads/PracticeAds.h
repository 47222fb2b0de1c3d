#pragma once

// The screen of the advertising stand-in. Where a real network would draw its own ads over the game, this shows what
// the stand-in has been asked for, made of the game's own pictures and tips.

#include "engine/core/Template.h"

class Image;
class LocalAdvertising;
class LocalizedText;
class Text;

class PracticeAds : public Component
{
public:
	Ref<Object> Banner;
	Ref<LocalizedText> BannerText;
	std::vector<std::string> Tips; // the banner has the next one whenever it comes
	Template Video;
	Template Interstitial;

	void Update() override;

private:
	void ShowBanner(const LocalAdvertising& network);

	Ref<Object> fullScreen;
	std::size_t nextTip = 0;
};

// One ad over the whole screen. It can be closed at any time, but only one that has run to its end was watched.
class PracticeAd : public Component
{
public:
	float Length = 0; // real seconds; 0 stays until it is closed
	Ref<Image> Progress;
	Ref<Text> SecondsLeft;

	void Close() { End(false); }
	void Update() override;

private:
	void End(bool watched);
	float played = 0;
};
