/*
 * Moves an object between named states by stopping all runs and playing the new state's clip. A
 * run is made when its state is first played, and kept for later. Disabling stops the runs but
 * keeps `state`; enabling plays Default again.
 */
#include "engine/motion/Animator.h"

static const auto animatorDescription = Describe<Animator>("Animator")
                                            .Field("States", &Animator::States)
                                            .Field("Default", &Animator::Default)
                                            .Field("OnEnd", &Animator::OnEnd)
                                            .Operation("Play", &Animator::Play);

void Animator::Play(const std::string& name)
{
	const auto found = States.find(name);
	if (found == States.end() || !IsShown())
		return;
	for (const auto& [other, run] : runs)
		run->Stop();
	state = found->first;
	ClipRun::Owned& run = runs[state];
	if (!run)
		run.reset(new ClipRun(this, found->second, [this, played = state, next = found->second.Next()] {
			// Listeners come first and may choose another state or replay this one. `next` follows
			// only if they did neither, and never while the clip loops.
			OnEnd.Fire(played);
			if (!next.empty() && state == played && !IsMoving())
				Play(next);
		}));
	run->Play();
}

bool Animator::IsMoving() const
{
	const auto run = runs.find(state);
	return run != runs.end() && run->second->IsPlaying();
}

float Animator::Length(const std::string& name) const
{
	// The named state, else the present one, else Default before anything has played.
	const auto found = States.find(!name.empty() ? name : !state.empty() ? state : Default);
	return found == States.end() ? 0 : found->second.Length();
}

void Animator::OnEnable()
{
	Play(Default);
}

void Animator::OnDisable()
{
	for (const auto& [name, run] : runs)
		run->Stop();
}
