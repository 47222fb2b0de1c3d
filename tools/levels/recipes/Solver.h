#pragma once

// Finds a recipe for every open level, and moves, colours and stars for all of them, so that together they make the
// mix, each is to our taste, and each is about as hard as its place on the map asks. It anneals: it tries a small
// change to one level or an exchange between two, keeps what is better, and at first also what is a little worse.

#include "Fairness.h"
#include "recipes/Whims.h"

#include <set>

// What play has shown of a board.
struct Trial
{
	float moves = 0; // that the automatic player takes
	int score = 0;   // that four wins in five reach; 0 = not known
};

class Solver
{
public:
	struct Settings
	{
		int steps = 20'000; // for each level
		float heat = 20;    // at the start: about the worsening that is put up with
		std::uint64_t seed = 1;
	};

	// The levels follow each other, and must outlive it. Only those that are open and named get new cells and goals.
	Solver(const std::vector<WrittenLevel>& levels, const std::set<int>& named, const std::map<int, Trial>& trials);

	std::vector<Recipe> Solve(const Settings& settings);

private:
	struct Seat
	{
		Recipe recipe;
		Recipe before;
		Aim aim;
		std::optional<Trial> trial;
		float surprise = 1; // moves in play by moves estimated
		LevelMix::Marks marks;
		float need = 1;
		float cost = 0;     // of all that concerns it alone
		float breaches = 0; // the part of that which comes from the mix
	};

	void TakeStock();
	std::size_t ChooseSeat(const LevelMix::Want* want);
	std::size_t ChoosePartner(std::size_t seat);
	void Step(float heat);
	float Savour(Seat& seat);
	float Enter(Seat& seat);
	float Unfairness(const Seat& seat) const;
	float Monotony(std::size_t seat) const;
	void Recount(Recipe& recipe);

	LevelMix mix = LevelMix::Read();
	Palate palate;
	Chance chance{1};
	Whims whims{mix, palate, chance};
	std::vector<Seat> seats;
	std::vector<std::size_t> openSeats;
	std::vector<LevelMix::Want> wants;

	// Kept from step to step for their memory.
	std::vector<Trait> traits;
	struct Undo
	{
		std::optional<Recipe> recipe;
		LevelMix::Marks marks;
		float need = 1;
		float cost = 0;
		float breaches = 0;
	};
	std::array<Undo, 2> undo;
};
