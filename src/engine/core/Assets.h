#pragma once

// Where the game's resources lie on this machine: pictures, sounds, fonts, templates, texts, tables and levels.

#include <string>

namespace Assets {

// "templates/UI/Pause/pause.json" -> a path that can be opened.
std::string Path(const std::string& name);
// The whole file; empty if there is none.
std::string Read(const std::string& name);

// Notes a file that the game cannot do without and cannot read.
void Lack(const std::string& name);
// Looks for every file that the build has listed.
void LookForAll();
// The first file that was found lacking; empty while there is none. The program ends over it.
const std::string& Lacking();

// Tests may bring a folder of their own.
void SetFolder(std::string folder);

} // namespace Assets
