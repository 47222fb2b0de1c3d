#pragma once

// Somebody who has the game on their phone and knows their way about in it. They do everything with a finger and the
// back key, and the calendar goes on while they play. Whatever keeps them from going on is thrown: an error in the log,
// a debt, a screen that does not let them out. With GLIMMERWAY_SHOTS=<folder> that screen is kept as stuck.png.

#include "Phone.h"

#include <random>

class CandyController;

class Person
{
public:
	// They have homes and a cloud of their own, which go with them.
	explicit Person(DateTime today, unsigned seed = 1);
	~Person();

	// The game is started, with nothing but what the home holds; no frame has run yet.
	void SwitchOn();
	// In good order, or killed between two frames.
	void SwitchOff(bool inOrder = true);
	// None after the game has quit.
	void Frames(int count);
	void Seconds(float seconds) { Frames(int(seconds * 60)); }
	// Does the step again and again, until the goal is reached or that much of the game's time is over.
	void Until(const std::string& goal, const std::function<bool()>& reached, const std::function<void()>& step = {},
	    float seconds = 60);

	// The pixel of its middle, if a finger there would touch it.
	static std::optional<Vec2> PlaceOf(const Object* object);
	void TapAt(Vec2 pixel);
	void Drag(Vec2 from, Vec2 to, int frames);
	void Back();
	// False if it cannot be touched just now.
	bool TryTap(const std::string& name);
	// Waits until it can be touched, and afterwards until windows have come or gone.
	void Tap(const std::string& name);

	// The name of the topmost window's template; empty without one.
	static std::string Window();
	// No window lies over it, and nothing moves on it.
	static bool BoardWaits();
	// Does what a lesson asks for or makes a good move, if the board waits for either. Takes a frame at least.
	void Move();
	// From wherever they are, to the map with nothing over it.
	void GoToMap();
	// From the map, or from the window at the end of a level.
	void BeginLevel();
	// Up to the window at its end; true if it is won. Moves are bought so many times.
	bool PlayLevel(int purchases);
	// The next level of the road, however many tries it takes.
	void WinLevel();
	// Takes from every window that shows a reward.
	void Collect();

	std::filesystem::path home = "home";
	DateTime now;
	bool hasFixedPages = false;
	bool isTired = false; // and plays badly
	float frameTime = 1 / 60.0f;
	double clockIsAhead = 0; // seconds by which it was set while the game runs
	std::optional<Phone> phone;
	struct
	{
		long frames = 0;
		int moves = 0;
		int purchases = 0;
		int losses = 0;
	} tally;

private:
	static bool IsOnFreeMap();
	void Swipe(Vec2 fromCell, Vec2 toCell);
	bool PutBoosterAway();
	std::pair<CandyController*, CandyController*> Choose();
	void FollowLesson();
	void Leave();
	void Dismiss();
	void FetchCoins();
	void LookAtStock();
	[[noreturn]] void Fail(const std::string& why) const;

	const std::filesystem::path folder;
	std::mt19937 chance;
	int errors = 0;
	int coins = 0;
	std::string debt;
};
