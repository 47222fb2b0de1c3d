#pragma once

// A sound of the game by its name: "JewelPop0". A light value; the samples are read when it is first heard.

#include "engine/core/Describe.h"

#include <string>

class Sound
{
public:
	// What the mixer keeps of it.
	struct Data;

	Sound() = default;
	// An unknown name is reported once and stays silent.
	explicit Sound(const std::string& name);
	static bool Exists(const std::string& name);

	explicit operator bool() const { return data != nullptr; }
	bool operator==(const Sound&) const = default;
	const std::string& Name() const;
	float Seconds() const;

private:
	friend class Mixer;
	Data* data = nullptr;
};

template <>
struct Reader<Sound> : ValueReader<Sound>
{
	static Sound Read(const Json& json);
};
