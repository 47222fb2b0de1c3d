#include "platform/Social.h"

void LocalSocial::Start(std::function<void()> done)
{
	Reactions::Step step = starts.Take();
	if (step.reaction != Reaction::Silent)
		answers.Post(std::move(done), step.frames);
}

void LocalSocial::LogIn(std::function<void(bool)> done)
{
	Reactions::Step step = logIns.Take();
	if (step.reaction == Reaction::Silent)
		return;
	answers.Post(
	    [this, done = std::move(done), reaction = step.reaction] {
		    signedIn = signedIn || reaction == Reaction::Done;
		    done(signedIn);
	    },
	    step.frames);
}
