/*
 * Keeps a script's lines as a queue of callable steps and asks the foremost one, call by call,
 * whether it is done, still going or waiting. Lines are turned into steps when they are added, so
 * a bad one throws before it could play. The queue sits behind a shared pointer: copies of a
 * script share it, and the player given to Input keeps it alive.
 */
#include "engine/run/Script.h"

#include "engine/core/Log.h"
#include "engine/run/ScriptWords.h"
#include "engine/ui/Input.h"

#include <deque>
#include <fstream>
#include <sstream>
#include <stdexcept>

// Frames that a step waits for what it needs.
static constexpr int Patience = 600;

struct Script::Steps
{
	struct Named
	{
		std::string line;
		ScriptWords::Step step;
	};
	std::deque<Named> left;
	std::function<void(const std::string&)> takeShot;
	// For how long the first of those that are left has been going, and has waited.
	int frame = 0;
	int waited = 0;
	bool playing = false;
	bool failed = false;

	// False when it is over.
	bool Play()
	{
		using ScriptWords::Stand;
		while (!left.empty()) {
			switch (left.front().step(frame)) {
			case Stand::Done:
				left.pop_front();
				// The loop goes on to the next step within the same call, so steps that are done
				// at once take no frame.
				frame = waited = 0;
				break;
			case Stand::Going:
				frame++;
				return true;
			case Stand::Waiting:
				// Calls 1 to 599 wait on, and the 600th gives up.
				if (++waited < Patience)
					return true;
				Log::Error("The script waits in vain: " + left.front().line + " (" + ScriptWords::Lack() + ")");
				failed = true;
				left.clear();
				break;
			}
		}
		// Lets Script::Play register a player again for lines added after the end.
		playing = false;
		return false;
	}
};

Script::Script() : steps(std::make_shared<Steps>()) {}

Script::Script(const std::string& text) : Script()
{
	Add(text);
}

Script Script::FromFile(const std::string& path)
{
	std::ifstream file(path);
	if (!file)
		throw std::runtime_error("The script " + path + " cannot be read");
	return Script(std::string(std::istreambuf_iterator<char>(file), {}));
}

Script& Script::Add(const std::string& lines)
{
	std::istringstream text(lines);
	for (std::string line; std::getline(text, line);)
		if (ScriptWords::Step step = ScriptWords::Read(line, steps->takeShot))
			steps->left.push_back({line, std::move(step)});
	return *this;
}

void Script::Play()
{
	if (steps->playing)
		return;
	steps->playing = true;
	Input::AddPlayer([steps = steps] { return steps->Play(); });
}

bool Script::IsOver() const
{
	return steps->left.empty();
}

bool Script::HasFailed() const
{
	return steps->failed;
}

void Script::OnShot(std::function<void(const std::string&)> take)
{
	steps->takeShot = std::move(take);
}
