#pragma once

// A sound of the game by its name: "JewelPop0". A light value; the samples are read when it is first heard, and long
// pieces are read while they play.

#include "engine/Describe.h"

#include <string>

class Sound
{
public:
	struct Data;

	Sound() = default;
	// An unknown name is reported once and stays silent.
	explicit Sound(const std::string& name);
	static bool Exists(const std::string& name);

	bool IsEmpty() const { return !data; }
	explicit operator bool() const { return data != nullptr; }
	bool operator==(const Sound&) const = default;
	const std::string& Name() const;
	float Seconds() const;
	// Made to be repeated without a seam.
	bool Loops() const;

private:
	friend class AudioSource;
	friend class Mixer;
	Data* data = nullptr;
};

template <>
struct Reader<Sound> : ValueReader<Sound>
{
	static Sound Read(const Json& json);
};
