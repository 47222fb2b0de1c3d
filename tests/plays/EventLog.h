/*
 * Turns each event of the board into one short line of text, with NameOf and NameOfSpecial putting
 * words in place of the numbers that an event carries for modes and kinds of piece.
 */
#pragma once

// What happens in a level, as the lines of a log.

#include "board/GameModes.h"
#include "board/PlayEvent.h"
#include "level/Match.h"

#include <map>
#include <string>

// The value of the mode is the index, so the names must stay in the order of GameModes, and a new
// mode needs its name at the same place. The index is not checked.
inline const char* NameOf(GameModes mode)
{
	static constexpr const char* names[] = {"Init", "Spawn", "Hint", "Play", "Paused", "TimeUp", "OutOfMoves",
	    "MissionFailed", "LevelCleared", "WaitLaserJewel", "Quit", "ShowTime"};
	return names[static_cast<int>(mode)];
}

// A kind that is not in the table throws std::out_of_range, so a new special piece must be added
// here before it can be logged.
inline std::string NameOfSpecial(int powerUp)
{
	static const std::map<int, std::string> names = {{PlainPiece, "plain"}, {LinePiece, "line"}, {AreaBomb, "bomb"},
	    {ColourBomb, "colour-bomb"}, {LaserPiece, "laser"}, {ButterflyMatch, "butterfly"}};
	return names.at(powerUp);
}

// "goal red 17", "special 3,0 red line".
inline std::string ToText(const PlayEvent& event)
{
	const std::string cell = std::to_string(event.column) + "," + std::to_string(event.row);
	const std::string name(event.name);
	switch (event.kind) {
	case PlayEvent::ModeChanged:
		return std::string("mode ") + NameOf(static_cast<GameModes>(event.amount));
	// An amount of zero means that the pieces went back: at 3,0 the line is "swap 3,0 back".
	case PlayEvent::Swapped:
		return "swap " + cell + (event.amount ? "" : " back");
	case PlayEvent::PieceHit:
		return "hit " + cell + " " + name;
	case PlayEvent::PieceGone:
		return "gone " + name;
	case PlayEvent::SpecialMade:
		return "special " + cell + " " + name + " " + NameOfSpecial(event.amount) + " of " +
		    std::to_string(event.total);
	case PlayEvent::BlockHit:
		return "cell " + cell;
	case PlayEvent::Scored:
		return "score " + std::to_string(event.total);
	case PlayEvent::MovesChanged:
		return "moves " + std::to_string(event.total);
	case PlayEvent::TimeChanged:
		return "seconds " + std::to_string(event.total);
	case PlayEvent::GoalCounted:
		return "goal " + name + " " + std::to_string(event.total);
	case PlayEvent::IconFlies:
		return "icon " + name;
	case PlayEvent::GoalsChanged:
		return "goals";
	case PlayEvent::Combo:
		return "combo " + std::to_string(event.amount);
	case PlayEvent::Rested:
		return "rest " + std::to_string(event.total);
	case PlayEvent::Dealt:
		return event.amount ? "dealt, no move was left" : "dealt";
	case PlayEvent::EnergyGained:
		return "energy " + NameOfSpecial(event.amount);
	case PlayEvent::FewMoves:
		return "few-moves";
	}
	// A kind without a case above gives an empty line.
	return {};
}
