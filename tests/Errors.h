#pragma once

// A test fails if an error was logged while it ran. One that provokes errors on purpose takes them out of the log.

#include <string>
#include <vector>

// What was logged as an error since the test began, or since the last call.
std::vector<std::string> TakeErrors();
