#pragma once

// Something that is always in one of a few named states: a window that is open or closed, a gift box that waits. Each
// state is a clip; when it has come to its end the object is still in that state.

#include "engine/motion/Clip.h"

#include <map>

class Animator : public Component
{
public:
	std::map<std::string, Clip> States;
	// The state at every show.
	std::string Default;
	// Gets the name of the state whose clip has come to its end.
	Signal OnEnd;

	// From its beginning. An unknown state changes nothing.
	void Play(const std::string& state);
	const std::string& State() const { return state; }
	bool IsMoving() const;
	// Of a state's clip, in seconds. Of the present one if none is named.
	float Length(const std::string& state = {}) const;

	void OnEnable() override;
	void OnDisable() override;

private:
	std::string state;
	std::map<std::string, ClipRun::Owned> runs;
};
