#pragma once

// What a piece is, for as long as it lives. Line pieces and area bombs are plain pieces with a PowerUp.

#include <map>
#include <string>

enum class PieceKind
{
	// They share a place in the registry, where chance goes by the order in which they were made.
	Plain,
	Random, // changes its colour
	ColourBomb,
	Laser, // offered: has no colour; blasts the eight cells around it

	TimeBomb, // from here on each has a place of its own
	Butterfly,
	Darts,
	Fruit,
	LilyPad,
	HardLilyPad,
	GiftBox,
	Dirt,
};

template <class E>
struct EnumNames;
template <>
struct EnumNames<PieceKind>
{
	static const std::map<std::string, PieceKind>& Names()
	{
		static const std::map<std::string, PieceKind> names = {{"plain", PieceKind::Plain},
		    {"random", PieceKind::Random}, {"colour bomb", PieceKind::ColourBomb}, {"laser", PieceKind::Laser},
		    {"time bomb", PieceKind::TimeBomb}, {"butterfly", PieceKind::Butterfly}, {"darts", PieceKind::Darts},
		    {"fruit", PieceKind::Fruit}, {"lily pad", PieceKind::LilyPad}, {"hard lily pad", PieceKind::HardLilyPad},
		    {"gift box", PieceKind::GiftBox}, {"dirt", PieceKind::Dirt}};
		return names;
	}
};
