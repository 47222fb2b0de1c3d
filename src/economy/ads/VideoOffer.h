#pragma once

// A button that gives something for a video. It is seen only while there is a video to show, and whoever watches that
// to its end gets what `OnWatched` gives.

#include "engine/core/Describe.h"

class VideoOffer : public Component
{
public:
	std::string Place; // its name in the reports
	Ref<Object> VideoBtn;
	Signal OnWatched;

	void Watch();
	// It has been used, or there is none this time.
	void Withdraw();

	void Start() override;
	void Update() override;

private:
	Routine ShowVideo();
	Running watching;
	bool withdrawn = false;
};
