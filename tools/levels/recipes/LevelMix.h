#pragma once

// What a range of levels shall be like as a whole: how often each code, goal, budget and pair of stars comes, where it
// begins and ends, and what is settled for single levels. It is read from mix.txt, and keeps count while levels are
// entered and taken out again, so that it can say at any time how far they are from it.

#include "recipes/Traits.h"

#include <algorithm>
#include <unordered_map>

class LevelMix
{
public:
	// How much a level has of one row of the mix.
	struct Mark
	{
		int row = 0;
		int amount = 0;
	};
	using Marks = std::vector<Mark>;

	struct Deviation
	{
		int level = 0;
		bool isCount = false; // over many levels, of which that is the first; else something settled does not hold
		std::string text;
	};

	using Spans = std::vector<std::pair<std::int64_t, std::int64_t>>;
	// One more of these levels should have a trait of this kind, with one of these values.
	struct Want
	{
		Trait::Kind kind;
		const Spans* values; // empty = any
		int from = 0;
		int to = 0;
		int amount = 0; // 0 = any
	};

	explicit LevelMix(const std::string& text);
	static LevelMix Read(); // the game's own

	bool Covers(int level) const { return required.contains(level); }
	// The first and the last of the levels that this one is counted with.
	std::pair<int, int> RangeOf(int level) const;
	void Measure(int level, const std::vector<Trait>& traits, Marks& marks);
	// sign: 1 enters the level, -1 takes it out.
	void Enter(int level, const Marks& marks, int sign);

	// Both are 0 when all is as it should be, and about 1 for each level that would have to change.
	float Distance() const { return static_cast<float>(distance); }
	float Breaches(int level, const Marks& marks) const;

	// Counts that are still off weigh more in the distance from now on, the others a little less again. This gets a
	// search out of places where mending one count would upset two.
	void Insist();
	std::vector<Want> Wants() const;
	void AddWants(int level, const Marks& marks, std::vector<Want>& wants) const;

	// The amount of a trait that is settled for a level; 0 if none is.
	int Settled(int level, Trait trait);
	// The values of a kind that rows name one by one.
	std::vector<int> Values(Trait::Kind kind) const;

	// Of these levels; nothing may have been entered before.
	std::vector<Deviation> Compare(const std::vector<WrittenLevel>& levels);

	// Sums may be off by this share, and one more.
	static constexpr float Leeway = 0.03f;

private:
	static constexpr int Countless = 1'000'000;

	struct Interval
	{
		int least = 0;
		int most = Countless;

		int Off(int number) const { return std::abs(number - std::clamp(number, least, most)); }
		std::string Text() const;
	};
	struct Tally
	{
		enum class Of
		{
			Levels,
			Lead, // the levels with one of its amounts, less those with another
			Total,
			Sum // a total without leeway
		};

		int from = 0;
		int to = 0;
		Of of = Of::Levels;
		Interval wanted;
		Interval amounts;
		int found = 0;
		float weight = 1;

		int PartOf(int amount) const;
		float Distance() const;
		bool Holds() const;
		std::string Text() const;
	};
	struct Bound
	{
		bool required = false;
		bool forbidden = false;
		Interval amounts;
	};
	struct Row
	{
		std::string subject;
		Trait::Kind kind;
		Spans values; // empty = any
		int from = 0;
		int to = 0;
		Interval amounts;
		std::vector<Bound> bounds; // one for each level
		std::vector<Tally> tallies;

		Bound& At(int level) { return bounds.at(static_cast<std::size_t>(level - from)); }
		const Bound& At(int level) const { return bounds[static_cast<std::size_t>(level - from)]; }
		void Read(const std::string& word, const std::vector<std::string>& figures);
		void ReadTimes(const std::vector<std::string>& figures, bool areCommonest);
		// amount: none if the level lacks the trait.
		float Breach(int level, std::optional<int> amount) const;
	};

	void ReadRow(const std::string& line, int from, int to);
	const std::vector<int>& RowsOf(int level, const Trait& trait);
	template <class Visit>
	void ForBreaches(int level, const Marks& marks, Visit visit) const;

	std::vector<Row> rows;
	std::unordered_map<int, std::vector<int>> required; // by level: the rows that it must have something of
	std::unordered_map<std::int64_t, std::vector<int>> rowsOfTrait;
	double distance = 0;
};
