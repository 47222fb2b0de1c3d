#pragma once

// What a clip's text says, as its players share it.

#include "engine/core/Describe.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/Ease.h"
#include "engine/motion/Property.h"

#include <memory>
#include <string>
#include <vector>

struct ClipData
{
	struct Key
	{
		float time;
		Ease ease;
		Property::Values values;
		Sprite sprite;
	};
	struct Track
	{
		enum class What : std::uint8_t
		{
			Numbers,
			Active,
			Sprite
		};
		What what;
		std::string path;
		std::string property;
		// In order, and never none.
		std::vector<Key> keys;

		// The latest by that time, or the first.
		const Key& KeyAt(float time) const;
		Property::Values ValuesAt(float time) const;
	};
	struct Event
	{
		float time;
		Reader<Signal>::Plan call;
	};
	std::vector<Track> tracks;
	std::vector<Event> events;
	std::string next;
	float length = 0;
	bool loops = false;

	// From a file's name or from what stands in place of it. Throws std::runtime_error, with the place of a mistake.
	static std::shared_ptr<const ClipData> Read(const Json& json);
};
