#pragma once

// Where the game's resources lie on this machine: pictures, sounds, fonts, templates, texts, tables and levels.

#include <string>

namespace Assets {

// "templates/UI/Pause/pause.json" -> a path that can be opened.
std::string Path(const std::string& name);
// The whole file; empty if there is none.
std::string Read(const std::string& name);

// Tests may bring their own.
void SetFolder(std::string folder);

} // namespace Assets
