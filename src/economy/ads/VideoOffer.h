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
	void SetOffered(bool offered);
	void Withdraw() { SetOffered(false); }
	// Its window is closing: nobody can watch any more, but the button stays as it is.
	void End();
	bool IsWatching() const { return !watching.IsOver(); }

	void Start() override;
	void Update() override;

private:
	Routine ShowVideo();
	Running watching;
	bool isOffered = true;
};
