#pragma once

// Which build this is. CMakeLists.txt has the settings and hands them to Build.cpp alone, so the players' build and the
// testers' (`./play --debug`) differ in one file, and ccache has the others.

#include <string>
#include <string_view>

namespace Build {

// Such as "1.0.0", and the number that grows with every release. The game asks the Device, which a test can change.
std::string Version();
int VersionCode();

// A build for testers has one fixed number as its code and as the third field of its version.
int DebugNumber();
bool IsDebugVersion(std::string_view version);

} // namespace Build
