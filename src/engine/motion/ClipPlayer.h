#pragma once

// Plays clips by name, one at a time: an effect's burst, a panel that slides in and back out again. When a clip is
// over, the object stays as it has become.

#include "engine/motion/Clip.h"

#include <map>

class ClipPlayer : public Component
{
public:
	std::map<std::string, Clip> Clips;
	// What plays when nothing is named; the only clip needs no mention.
	std::string Default;
	// Plays the default clip at every show.
	bool PlayOnShow = true;
	// Gets the name of the clip that has come to its end.
	Signal OnEnd;

	// From the beginning, also while it is playing. An unknown name does nothing.
	void Play(const std::string& clip = {});
	void Stop()
	{
		if (run)
			run->Stop();
	}
	bool IsPlaying() const { return run && run->IsPlaying(); }
	// The name of the clip that was played last.
	const std::string& Latest() const { return latest; }
	bool Has(const std::string& clip) const { return Clips.contains(clip); }
	// In seconds; 0 for an unknown clip.
	float Length(const std::string& clip = {}) const;

	void OnEnable() override;
	void OnDisable() override { Stop(); }

private:
	friend class MovementOf<ClipPlayer>;
	bool Advance(double now);
	const std::string& NameOr(const std::string& clip) const;

	std::string latest;
	// One for each clip that has been played, and that of the latest.
	std::map<std::string, ClipRun> runs;
	ClipRun* run = nullptr;
	Ref<Movement> motion;
};
