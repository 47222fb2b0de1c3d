/*
 * Plays an advertising network by script. Load fills the one place for its kind, Show uses it up,
 * and the listener hears of both through answers, so in a later frame and not during the call.
 * With draws set, CloseScreen decides how a shown ad ends; otherwise the script does.
 */
#include "platform/Advertising.h"

void LocalAdvertising::Start(std::function<void()> done)
{
	started = true;
	answers.Post(std::move(done));
}

void LocalAdvertising::Load(AdKind kind, std::string_view unitId, Listener listener)
{
	requests.push_back({kind, std::string(unitId)});
	// Taken before onlyVideos is looked at, so an unanswered banner request uses up a step too.
	Reactions::Step step = loads.Take();
	if (step.reaction == Reaction::Silent || (onlyVideos && kind != AdKind::Video))
		return;
	answers.Post(
	    [this, kind, listener = std::move(listener), good = step.reaction == Reaction::Done] {
		    // A failed load leaves an ad that was held before in its place.
		    if (good)
			    held[int(kind)] = {true, listener};
		    if (good && kind == AdKind::Banner)
			    bannerVisible = true;
		    listener({good ? AdEvent::Loaded : AdEvent::LoadFailed, good ? "practice ad" : "no ad to be had"});
	    },
	    step.frames);
}

void LocalAdvertising::Show(AdKind kind)
{
	Held& ad = held[int(kind)];
	if (!ad.ready)
		return;
	if (kind == AdKind::Banner) {
		bannerVisible = true;
		return;
	}
	// Spent even if the show then fails or stays silent; the next one needs a new Load. A banner
	// stays ready.
	ad.ready = false;
	Reactions::Step step = shows.Take();
	Listener listener = ad.listener;
	if (step.reaction == Reaction::Failed) {
		answers.Post([listener] { listener({AdEvent::ShowFailed, "the ad does not open"}); }, step.frames);
		return;
	}
	answers.Post([listener] { listener({AdEvent::Opened}); });
	if (step.reaction == Reaction::Silent)
		return;
	if (draws) {
		// An ad still on the screen must get its Closed before watching is overwritten.
		CloseScreen(false);
		onScreen = kind;
		watching = listener;
	} else {
		// The extra frame puts the end after Opened: with 1 frame in the script, Opened comes in
		// the first and Closed in the second.
		PostEnd(listener, kind == AdKind::Video && step.reaction == Reaction::Done, step.frames + 1);
	}
}

void LocalAdvertising::CloseScreen(bool watched)
{
	if (onScreen)
		PostEnd(watching, watched && onScreen == AdKind::Video, 1);
	onScreen.reset();
}

void LocalAdvertising::PostEnd(Listener listener, bool earned, int frames)
{
	answers.Post(
	    [listener = std::move(listener), earned] {
		    if (earned)
			    listener({AdEvent::Rewarded, "reward", 1});
		    listener({AdEvent::Closed});
	    },
	    frames);
}

void LocalAdvertising::Discard(AdKind kind)
{
	held[int(kind)] = {};
	if (kind == AdKind::Banner)
		bannerVisible = false;
}
