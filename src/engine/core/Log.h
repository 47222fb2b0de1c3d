#pragma once

// What the game tells its developers. Errors are counted, so that a test run can fail on them.

#include <functional>
#include <string>
#include <vector>

namespace Log {

void Info(const std::string& text);
void Warning(const std::string& text);
void Error(const std::string& text);

// From now on only warnings and errors are printed. Listeners and Latest still get every line.
void PrintLess();

// How many errors there were since the start.
int ErrorCount();

// The last lines, the oldest first; only some dozens are kept.
std::vector<std::string> Latest(int count);

// Also hands every line to a listener: (severity 'I', 'W' or 'E', text). None removes it. For tests.
void Listen(std::function<void(char, const std::string&)> listener);

} // namespace Log
