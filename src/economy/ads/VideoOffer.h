#pragma once

// A button that gives something for a video. It is seen only while there is a video to show, and whoever watches that
// to its end gets what `OnWatched` gives. Closing the window during the video gives nothing.

#include "engine/core/Describe.h"

class VideoOffer : public Component
{
public:
	std::string Place;      // its name in the reports; the free gift has none
	std::string AwardEvent; // what is reported at the end, if not the usual
	Ref<Object> VideoBtn;
	Ref<Object> LoadingBtn; // if there is one: seen in its place while no video is there
	Signal OnWatched;

	void Watch();
	// It has been used, or there is none this time.
	void Withdraw() { SetOffered(false); }
	// The same, but the button stays to be seen: its window is closing.
	void End();
	void SetOffered(bool offered);
	bool IsWatching() const { return !watching.IsOver(); }

	void Start() override;
	void Update() override;

private:
	Routine ShowVideo();
	Running watching;
	bool withdrawn = false;
};
