#pragma once

// What the words of a script do (see Script.h).

#include <functional>
#include <string>

namespace ScriptWords {

enum class Stand
{
	// For what it needs, such as a button that is not shown yet.
	Waiting,
	Going,
	Done
};

// Called in each frame until it is done, with the number of frames in which it was going.
using Step = std::function<Stand(int frame)>;

// None for an empty line or a remark. Whoever takes the pictures may come later. Throws std::runtime_error.
Step Read(const std::string& line, const std::function<void(const std::string&)>& takeShot);

// What the last step that waited has waited for.
const std::string& Lack();

} // namespace ScriptWords
