#pragma once

// The sound device. A thread of its own opens it, and opens it again when it has gone. That can take long, and all the
// while it holds the lock: the game waits for nothing, and what it cannot reach at once is not there.

#include <atomic>
#include <functional>
#include <mutex>
#include <semaphore>

union SDL_Event;

class SoundDevice
{
public:
	// `opened` is called by that thread whenever the device has come, with so many channels; nothing plays there yet.
	SoundDevice(int channels, std::function<void()> opened) : channels(channels), opened(std::move(opened)) {}
	void Enable(bool on);
	// Keeps it for as long as the lock is held. Holds nothing if there is no device now.
	std::unique_lock<std::mutex> Reach();

private:
	void Serve();
	void OpenAnew();
	void Close();
	static int Notice(void* device, SDL_Event* event);

	const int channels;
	const std::function<void()> opened;
	bool enabled = false;

	std::mutex use;
	bool isOpen = false;
	std::atomic<bool> hasGone = false;
	// The thread is told to leave, and says that it has left.
	std::binary_semaphore leave{0};
	std::binary_semaphore left{0};
};
