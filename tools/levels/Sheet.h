#pragma once

// A contact sheet: many boards in one picture, each drawn by the game as it stands when its level begins, with its
// number and its goals above it.

#include <string>
#include <vector>

struct LevelDesign;
struct Workers;

// False if the file cannot be written. The fewer boards, the larger each one. bare: pieces that chance has dealt are
// mere dots, so that the drawing shows.
bool SaveSheet(const std::vector<LevelDesign>& levels, const std::string& path, bool bare, const Workers& workers);
