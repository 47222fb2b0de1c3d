/*
 * Sends each line to stderr, to a short list of recent lines and to an optional listener, all in
 * Write under one mutex. The error count and the print switch are atomic because they are also
 * touched outside that lock.
 */
#include "engine/core/Log.h"

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <deque>
#include <mutex>

namespace {

std::atomic<int> errors;
std::atomic<bool> printsLess = false;
std::mutex mutex;
constexpr std::size_t KeptLines = 40;
std::deque<std::string> latest;
std::function<void(char, const std::string&)> listener;

void Write(char severity, const std::string& text)
{
	std::lock_guard lock(mutex);
	if (severity != 'I' || !printsLess)
		std::fprintf(stderr, "%c %s\n", severity, text.c_str());
	latest.push_back(text);
	if (latest.size() > KeptLines)
		latest.pop_front();
	// Called with the mutex held: a listener that logs or asks for Latest would wait for itself.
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

void Log::PrintLess()
{
	printsLess = true;
}

std::vector<std::string> Log::Latest(int count)
{
	std::lock_guard lock(mutex);
	// With 40 lines kept, a count of 100 gives 40 and a negative one gives none.
	return {latest.end() - std::clamp<std::ptrdiff_t>(count, 0, std::ssize(latest)), latest.end()};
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
