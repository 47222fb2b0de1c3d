#pragma once

// Plays the game by itself: a text of one step a line. Steps follow each other; each waits until the last is done.
// Places are pixels from the lower left corner, or the names of objects, whose middle is meant.
//
//	at 30                       waits for that frame
//	wait 20                     so many frames more
//	until Canvas/Window         until such an object is shown (and `gone Canvas/Window` until none is)
//	tap 270 480                 a place, an object or a place of the world
//	tap Canvas/PlayBtn          in quotes, if the name has a blank or begins with a digit
//	tap world 3 4               on a board its column and row: those of the level's map, with its empty ones
//	swipe 100 200 300 200 10    from, to, frames
//	swipe world 3 4 4 4
//	press 100 200, move 150 200, release 150 200    a step a line, for a finger that stays
//	key back                    the back key
//	type Maria                  into the text field that was tapped; `key enter` ends it
//	shot start                  a picture of that name, if anybody takes them (see OnShot)
//	log ready                   a line in the log
//	quit                        ends the game
//
// A step that cannot be done (nothing to tap after 10 s) stops the script with an error in the log.

#include <functional>
#include <memory>
#include <string>

class Script
{
public:
	Script();
	// Unknown words throw std::runtime_error with the line.
	explicit Script(const std::string& text);
	static Script FromFile(const std::string& path);

	// Adds lines in the words above.
	Script& Add(const std::string& lines);

	// Steps are done in the input phase of the present world from now on.
	void Play();
	bool IsOver() const;
	// A step could not be done.
	bool HasFailed() const;

	// Says who takes the pictures.
	void OnShot(std::function<void(const std::string& name)> take);

private:
	struct Steps;
	std::shared_ptr<Steps> steps;
};
