#pragma once

#include "engine/draw/Lettering.h"

#include <string>

// Tells the player why the game ends: in a box on the display, if there is one. It waits to be closed.
void ShowLastWords(const std::string& title, const std::string& text, Lettering::Font font);
