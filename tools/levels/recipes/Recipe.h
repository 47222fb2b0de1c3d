#pragma once

// What a level is made of before anybody says where it stands: so many cells of each code, goals, moves, colours and
// stars. A finished board has a recipe too, which is read off its map.

#include "catalogue/LevelText.h"

#include <array>
#include <cstdint>

// Every goal that a recipe may ask for, in the order in which they are written.
constexpr std::array<std::string_view, 32> GoalNames = {"random", "Mail", "Penguin", "LeavesSpread", "Leaves", "pink",
    "Flower", "Spider", "BlackGhost", "HardRock", "EggBox", "CageBox", "Snake", "Angry", "Eye", "HairBall", "Skull",
    "yellow", "green", "red", "blue", "white", "lilipad2", "lilipad", "SoftRock", "ColorCrate", "Crate", "Dirt", "Web",
    "GiftBox", "BombJewel", "Fire"};

constexpr int GoalNamed(std::string_view name)
{
	for (std::size_t goal = 0; goal < GoalNames.size(); goal++)
		if (GoalNames[goal] == name)
			return static_cast<int>(goal);
	throw std::invalid_argument("no such goal: " + std::string(name));
}

struct Recipe
{
	struct Portion
	{
		int code = 0;
		int count = 0;
		bool operator==(const Portion&) const = default;
	};
	struct Goal
	{
		int name = 0; // in GoalNames
		int count = 0;
	};
	using Holdings = std::array<int, GoalNames.size()>;

	// What the level's lists and layers bring along, whatever its cells are.
	struct Furniture
	{
		int leaves = 0;
		int figures = 0;
		int figureCells = 0;
		int hairballs = 0;
	};

	explicit Recipe(const WrittenLevel& written);

	const WrittenLevel* written;
	bool isOpen = false; // its cells and goals may change
	Furniture furniture;
	std::vector<Portion> cells; // all but the plain ones
	std::vector<Goal> goals;
	int fruit;
	int moves;
	int colours;
	int twoStars;
	int threeStars;

	int Number() const { return written->level.LevelNumber; }
	int Count(int code) const;
	int Plain() const; // what is left of the board; below 0 if the cells do not fit
	int Playing() const;
	int Fruits() const { return Count(8) + Count(9); }

	// Large objects bring their fillers. The amount of FirstTeleporter is that of all pairs.
	int Amount(int code) const;
	void SetAmount(int code, int amount);

	// Cells, fruit and goals: all that its drawing depends on.
	bool HasCellsOf(const Recipe& other) const;
	void TakeCellsOf(const Recipe& other);

	// How much of each goal the board holds. Of mail and of colours that is the mailboxes and the trophies.
	Holdings Held() const;
	bool Asks(int goal) const;
	std::uint32_t GoalSet() const; // one bit for each

	// The lines of the level text, each under the words that it begins with.
	std::vector<std::pair<std::string, std::string>> Lines() const;

	static constexpr int FirstTeleporter = 101;
};

// Each has the next code for its switch.
inline constexpr std::array SmallTorches = {80, 82, 84};

// What one cell of a code gives for which goals.
const std::vector<Recipe::Goal>& GoalsOf(int code);
// Its count is not that of things on the board: they give as often as they are hit.
bool IsEndless(int goal);
