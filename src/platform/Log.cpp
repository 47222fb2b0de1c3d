/*
 * Passes texts to the listener, or to stderr without one, under a mutex that also guards replacing
 * it.
 */
#include "platform/Log.h"

#include <cstdio>
#include <mutex>

static std::mutex mutex;
static std::function<void(LogLevel, std::string_view)> listener;

static void Write(LogLevel level, std::string_view text)
{
	// Held while the listener runs, so a listener must not log or call ListenToLog itself.
	std::lock_guard lock(mutex);
	if (listener) {
		listener(level, text);
		return;
	}
	const char* mark = level == LogLevel::Error ? "error: " : level == LogLevel::Warning ? "warning: " : "";
	std::fprintf(stderr, "%s%.*s\n", mark, static_cast<int>(text.size()), text.data());
}

void Log(std::string_view text)
{
	Write(LogLevel::Info, text);
}

void LogWarning(std::string_view text)
{
	Write(LogLevel::Warning, text);
}

void LogError(std::string_view text)
{
	Write(LogLevel::Error, text);
}

void ListenToLog(std::function<void(LogLevel, std::string_view)> replacement)
{
	std::lock_guard lock(mutex);
	listener = std::move(replacement);
}
