#pragma once

// What a piece is, for as long as it lives. Line pieces and area bombs are plain pieces with a PowerUp.

#include <map>
#include <string>

enum class PieceKind
{
	// These four share one list of PlayPoolFactory: chance chooses by the order in which they were made.
	Plain,
	Random, // changes its colour
	ColourBomb,
	Laser, // offered: has no colour; blasts the eight cells around it

	TimeBomb, // from here on each has a list of its own
	Butterfly,
	Darts,
	Fruit,
	LilyPad,
	HardLilyPad,
	GiftBox,
	Dirt,
};

inline std::map<std::string, PieceKind> NamesOf(PieceKind)
{
	return {{"plain", PieceKind::Plain}, {"random", PieceKind::Random}, {"colour bomb", PieceKind::ColourBomb},
	    {"laser", PieceKind::Laser}, {"time bomb", PieceKind::TimeBomb}, {"butterfly", PieceKind::Butterfly},
	    {"darts", PieceKind::Darts}, {"fruit", PieceKind::Fruit}, {"lily pad", PieceKind::LilyPad},
	    {"hard lily pad", PieceKind::HardLilyPad}, {"gift box", PieceKind::GiftBox}, {"dirt", PieceKind::Dirt}};
}
