#pragma once

// Something that is always in one of a few named states: a window that opens, stands and closes, a button that rests or
// is pressed. Each state is a clip; when it has come to its end the object is still in that state.

#include "engine/motion/Clip.h"

#include <map>

class Animator : public Component
{
public:
	std::map<std::string, Clip> States;
	// The state at every show.
	std::string Default;
	// Which state a trigger leads to; one that is not listed leads to the state of its own name.
	std::map<std::string, std::string> Triggers;
	// 0 freezes the pose, 1 goes on.
	float Speed = 1;
	// Gets the name of the state whose clip has come to its end.
	Signal OnEnd;

	// From its beginning. An unknown state changes nothing.
	void Play(const std::string& state);
	void Trigger(const std::string& name);
	const std::string& State() const { return state; }
	bool IsMoving() const;
	// Of a state's clip, in seconds at speed 1. Of the present one if none is named.
	float Length(const std::string& state = {}) const;

	void OnEnable() override;
	void OnDisable() override;
	~Animator() override;

private:
	std::string state;
	std::map<std::string, ClipRun*> runs;
};
