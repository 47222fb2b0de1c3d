#pragma once

// What makes a recipe a game worth playing, beside the sums of the mix: a few things that belong together, in amounts
// that can be drawn, with room to play, and work enough for its moves.

#include "recipes/Recipe.h"

#include <map>

struct IngredientFamily
{
	enum class Role
	{
		Main,
		Side,
		Shape
	};
	std::string name;
	Role role = Role::Main;
	int least = 0;
	int most = 0;
	std::vector<int> codes;
};

class Palate
{
public:
	Palate(); // from ingredients.txt

	const std::vector<IngredientFamily>& Families() const { return families; }
	// None for what only comes with something else, such as fillers.
	const IngredientFamily* FamilyOf(int code) const;

	// Reasons why it could not be laid out or won, about 1 each.
	float Faults(const Recipe& recipe) const;
	// What makes it less of an idea; 1 is a noticeable flaw.
	float Flaws(const Recipe& recipe) const;
	// About how many moves the automatic player will take.
	float Moves(const Recipe& recipe) const;

private:
	struct Ingredient
	{
		int family = -1;
		float work = 0;
		bool isFree = false; // a plain piece that can be matched from the start
		bool hasLeaves = false;
		bool isRare = false;
	};
	const Ingredient& Of(int code) const { return ingredients[static_cast<std::size_t>(code - LowestCode)]; }
	int Room(const Recipe& recipe) const;

	static constexpr int LowestCode = -30;
	static constexpr int HighestCode = 10100;
	std::vector<IngredientFamily> families;
	std::vector<Ingredient> ingredients;
};
