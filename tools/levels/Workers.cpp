#include "Workers.h"

#include <cstdio>
#include <map>
#include <poll.h>
#include <stdexcept>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>
#include <vector>

namespace {

struct Worker
{
	int job;
	pid_t process;
	int pipe;
	std::string answer;
};

Worker Start(int number, const std::function<std::string(int)>& job)
{
	int ends[2];
	std::fflush(nullptr);
	const pid_t process = pipe(ends) == 0 ? fork() : -1;
	if (process < 0)
		throw std::runtime_error("no process can be started");
	if (process > 0) {
		close(ends[1]);
		return {number, process, ends[0]};
	}
	try {
		const std::string answer = job(number);
		std::FILE* out = fdopen(ends[1], "w");
		_exit(std::fwrite(answer.data(), 1, answer.size(), out) != answer.size() || std::fflush(nullptr) != 0);
	} catch (const std::exception& error) {
		std::fprintf(stderr, "%s\n", error.what());
		_exit(1);
	}
}

// False at the end of the answer.
bool ReadMore(Worker& running)
{
	char buffer[1 << 16];
	const ssize_t length = read(running.pipe, buffer, sizeof buffer);
	if (length > 0)
		running.answer.append(buffer, static_cast<std::size_t>(length));
	return length > 0;
}

std::optional<std::string> Finish(Worker& running)
{
	close(running.pipe);
	int status = 0;
	waitpid(running.process, &status, 0);
	return status == 0 ? std::optional(std::move(running.answer)) : std::nullopt;
}

void ShowProgress(int finished, int jobs)
{
	if (isatty(STDERR_FILENO))
		std::fprintf(stderr, finished < jobs ? "%d of %d\r" : "                \r", finished, jobs);
}

} // namespace

void Workers::Run(int jobs, const std::function<std::string(int)>& job,
    const std::function<void(int, std::optional<std::string>)>& done) const
{
	const std::size_t most = count > 0 ? static_cast<std::size_t>(count) : std::thread::hardware_concurrency();
	std::vector<Worker> running;
	std::map<int, std::optional<std::string>> answers;
	for (int started = 0, told = 0; told < jobs;) {
		while (started < jobs && running.size() < most)
			running.push_back(Start(started++, job));

		std::vector<pollfd> pipes;
		for (const Worker& one : running)
			pipes.push_back({one.pipe, POLLIN, 0});
		poll(pipes.data(), pipes.size(), -1);
		for (std::size_t i = pipes.size(); i-- > 0;) {
			if (!pipes[i].revents || ReadMore(running[i]))
				continue;
			answers[running[i].job] = Finish(running[i]);
			running.erase(running.begin() + static_cast<std::ptrdiff_t>(i));
			ShowProgress(started - static_cast<int>(running.size()), jobs);
		}
		for (; answers.contains(told); told++)
			done(told, std::move(answers.extract(told).mapped()));
	}
}
