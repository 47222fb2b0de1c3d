/*
 * Takes the next scripted step and posts its result after that many frames; a silent step never
 * answers.
 */
#include "platform/Consent.h"

void LocalConsent::Answer(Reactions& script, Done done)
{
	Reactions::Step step = script.Take();
	if (step.reaction == Reaction::Silent)
		return;
	std::string error = step.reaction == Reaction::Done ? "" : "the consent service cannot be reached";
	answers.Post([done = std::move(done), error] { done(error); }, step.frames);
}
