#pragma once

// What the running game will have come to, before anybody has seen it: a copy of the whole process plays the same
// frames ahead, unseen. So a win is worth what its show brings even if the game is closed or killed in the middle of
// it.

#include <functional>
#include <string>

class Foresight
{
public:
	Foresight() = default;
	Foresight(const Foresight&) = delete;
	~Foresight() { Take(); }

	// Between two frames. The copy plays on until `isOver`; then `tell` says there what has come of it.
	void Begin(const std::function<bool()>& isOver, const std::function<std::string()>& tell);
	// What it has told, once; the copy is waited for. Empty if there is none.
	std::string Take();

private:
	int answer = -1; // the end of a pipe
	int copy = 0;
};
