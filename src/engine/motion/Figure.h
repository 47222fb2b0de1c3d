#pragma once

// A character made of parts: its children are its bones, its clips move them, and a skin dresses them. Clips run on
// numbered tracks side by side; where two move the same part, the higher track wins.

#include "engine/draw/Sprite.h"
#include "engine/motion/Clip.h"

#include <map>

class Figure : public Component
{
public:
	std::map<std::string, Clip> Clips;
	// Skin -> part -> the picture that it wears: "pf1": { "Body/Hat": "figures/hat-red" }. Without a picture the part
	// is taken off.
	std::map<std::string, std::map<std::string, Sprite>> Skins;
	std::string Skin;
	// Runs on track 0 from the first show on, over and over.
	std::string Default;
	// Gets the name of a clip that has come to its end; also at each end of one that loops.
	Signal OnEnd;

	// An unknown name does nothing.
	void Play(int track, const std::string& clip, bool loops);
	// Once, over what it does all the time.
	void Act(const std::string& clip) { Play(1, clip, false); }
	// Everything stands still as it is.
	void ClearTracks();
	void Wear(const std::string& skin);

	void OnEnable() override;
	void OnDisable() override { ClearTracks(); }

private:
	friend class MovementOf<Figure>;
	// All tracks together, the lowest first, so that the higher one wins.
	bool Advance(double now);

	std::map<int, ClipRun*> tracks;
	std::map<std::pair<int, std::string>, ClipRun> runs;
	Ref<Movement> motion;
};
