#include "engine/core/Log.h"

#include <atomic>
#include <cstdio>
#include <mutex>

namespace {

std::atomic<int> errors;
std::mutex mutex;
std::function<void(char, const std::string&)> listener;

void Write(char severity, const std::string& text)
{
	std::lock_guard lock(mutex);
	std::fprintf(stderr, "%c %s\n", severity, text.c_str());
	if (listener)
		listener(severity, text);
}

} // namespace

void Log::Info(const std::string& text)
{
	Write('I', text);
}

void Log::Warning(const std::string& text)
{
	Write('W', text);
}

void Log::Error(const std::string& text)
{
	errors++;
	Write('E', text);
}

int Log::ErrorCount()
{
	return errors;
}

void Log::Listen(std::function<void(char, const std::string&)> newListener)
{
	std::lock_guard lock(mutex);
	listener = std::move(newListener);
}
