#pragma once

// A timeline: how the properties of an object and its children change, and what is called on the way. The same format
// serves buttons, windows, effects and figures. It stands in the template of the object that plays it, or in a file of
// its own under resources/clips when several share it; resources/clips/README.md describes it.
//
//	{
//		"tracks": {
//			".":     { "scale": [[0, 0], [0.25, 1, "OutBack"]] },
//			"Shine": { "active": [[0, false], [0.2, true]], "alpha": [[0.2, 0], [0.4, 1]] }
//		},
//		"events": [[0.25, "SoundPlayer.Play(Star0)"]]
//	}

#include "engine/core/Describe.h"
#include "engine/motion/Motion.h"
#include "engine/motion/Property.h"

#include <memory>
#include <string>
#include <vector>

class SpriteGraphic;
struct ClipData;

// A light value; all who play a clip share its data.
class Clip
{
public:
	Clip() = default;
	float Length() const;
	// The clip that follows it by itself; none if empty.
	const std::string& Next() const;

private:
	friend struct Reader<Clip>;
	friend class ClipRun;
	std::shared_ptr<const ClipData> data;
};

template <>
struct Reader<Clip>
{
	struct Plan
	{
		Clip clip;
		// Whether the object that plays it was found to have all that the clip moves and calls.
		std::shared_ptr<bool> fits = std::make_shared<bool>(false);
	};
	static Plan Read(const Json& json);
	static Clip Build(const Plan& plan, const Assembly& assembly);
};

// One clip on one object, and where it stands. Players and figures own these, and carry them on.
class ClipRun
{
public:
	// `whenOver` is called at the end, of a loop at each of its ends.
	ClipRun(Component* player, Clip clip, std::function<void()> whenOver);

	// From the beginning; the first pose shows at once.
	void Play();
	// Whatever the clip itself says about looping.
	void Play(bool loops);
	void Stop() { playing = false; }
	bool IsPlaying() const { return playing; }

	void Advance(double now);

private:
	struct Target
	{
		Property property;
		Ref<Object> object;
		Ref<SpriteGraphic> graphic;
	};
	void Bind();
	// Not if that play is over, or something that the clip called has stopped it or begun it anew.
	bool GoesOn(std::uint32_t play) const { return playing && plays == play; }
	// Both answer whether it goes on.
	bool ShowAt(float time);
	bool EndRound();
	void Pose(float time);
	void ShowOrHide(float time);

	Component* player;
	Clip clip;
	std::function<void()> whenOver;
	std::vector<Target> targets;
	std::vector<Signal> events;
	double begun = 0;
	std::size_t nextEvent = 0;
	// How often it has begun: the number of the present play.
	std::uint32_t plays = 0;
	bool playing = false;
	bool loops = false;
};
