#pragma once

// What the running game will have come to, before anybody has seen it: a copy of the whole process plays the same
// frames ahead, unseen. So a win is worth what its show brings even if the game is closed or killed in the middle of
// it. Where no copy can be made, or one fails, there is no answer, and nobody waits for it.

#include <functional>
#include <string>

class Foresight
{
public:
	Foresight() = default;
	Foresight(const Foresight&) = delete;
	~Foresight() { End(); }

	// Between two frames. The copy plays on until `isOver`; then `tell` says there, in a few words, what has come of
	// it.
	void Begin(const std::function<bool()>& isOver, const std::function<std::string()>& tell);
	// An answer may still come.
	bool IsOpen() const { return answer >= 0; }
	// The answer, once; empty while there is none. It is waited for so many real milliseconds at most.
	std::string Take(int patience = 0);

private:
	void End();
	int answer = -1; // the end of a pipe
	int copy = 0;
};
