#pragma once

// All that play tells about one level, in one line. README.md explains its figures, and the words at its end.

#include <cstdint>
#include <string>

struct LevelDesign;

extern const char* const VerdictHeading;

// `games` of the automatic player, and fewer of the other kinds. Each series has games of its own.
std::string VerdictOn(const LevelDesign& level, int games, std::uint64_t series);
