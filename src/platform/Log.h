#pragma once

// The game's log: one line a call, to the error stream, or to wherever a test listens.

#include <functional>
#include <string_view>

enum class LogLevel
{
	Info,
	Warning,
	Error,
};

void Log(std::string_view text);
void LogWarning(std::string_view text);
void LogError(std::string_view text);

// Replaces the error stream; an empty listener brings it back.
void ListenToLog(std::function<void(LogLevel, std::string_view)> listener);
