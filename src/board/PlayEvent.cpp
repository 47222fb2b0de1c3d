/*
 * Turns an event's kind into a fixed short word, using its value as index.
 */
#include "board/PlayEvent.h"

const char* NameOf(PlayEvent::Kind kind)
{
	static constexpr const char* names[] = {"mode", "swap", "hit", "special", "block", "score", "moves", "time", "goal",
	    "icon", "goals", "combo", "rest", "dealt", "energy", "few-moves"};
	return names[kind];
}
