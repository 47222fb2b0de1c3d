/*
 * Reads the mix into rows and measures levels against them. A row has tallies, which count over a
 * range of levels, and one bound for each level, which says what must or must not be there.
 * Measure turns the traits of a level into marks, Enter adds these to the tallies or takes them
 * off again while it keeps the distance up to date, and Breaches looks at the bounds of a single
 * level. A level has to be taken out with the same marks that it was entered with, or the counts
 * drift.
 */
#include "recipes/LevelMix.h"

#include "recipes/Notes.h"

#include <algorithm>
#include <set>

namespace {

// ReadRow ends the figures of one word where the next of these begins. A word that Row::Read
// understands must stand here too, or it is taken for a figure.
const std::set<std::string> Words = {"levels", "total", "sum", "by-50", "by-100", "first", "last", "each", "spans",
    "median", "times", "commonest", "with", "only", "never"};

} // namespace

std::string LevelMix::Interval::Text() const
{
	return std::to_string(least) + (most == Countless ? " or more" : most > least ? ".." + std::to_string(most) : "");
}

// What one level adds to `found`. For a lead, a level outside the amounts counts against it, so
// the result is the difference between the two groups.
int LevelMix::Tally::PartOf(int amount) const
{
	if (of == Of::Total || of == Of::Sum)
		return amount;
	return amounts.Off(amount) == 0 ? 1 : of == Of::Lead ? -1 : 0;
}

float LevelMix::Tally::Distance() const
{
	const auto off = static_cast<float>(wanted.Off(found));
	// A level that changes sides moves a lead by 2, so half of it is the number of levels to
	// change.
	if (of == Of::Levels || of == Of::Lead)
		return weight * (of == Of::Lead ? off / 2 : off);
	// Aims at half the leeway, and takes the step by which one level changes such a sum.
	const auto size = static_cast<float>(wanted.least);
	// A total of 1000 has a slack of 15 and is divided by about 15.8, half its square root. When
	// it is off by 50, the distance is 35 / 15.8, or about 2.2.
	const float slack = of == Of::Total ? size * Leeway / 2 : 0;
	return weight * std::max(off - slack, 0.f) / std::max({2.f, std::sqrt(size) / 2, size / 100});
}

bool LevelMix::Tally::Holds() const
{
	const auto off = static_cast<float>(wanted.Off(found));
	// Wider than the slack in Distance, so a search that reaches its aim is well inside: a total
	// of 1000 holds when it is off by up to 31. Other tallies must fit exactly.
	return off <= (of == Of::Total ? static_cast<float>(wanted.least) * Leeway + 1 : 0);
}

std::string LevelMix::Tally::Text() const
{
	if (of == Of::Lead)
		return "the median is not " + amounts.Text();
	const std::string which = amounts.most == Countless ? "" : " with " + amounts.Text();
	return std::to_string(found) + (of == Of::Levels ? " levels" + which : " in all") + ", not " + wanted.Text();
}

void LevelMix::Row::Read(const std::string& word, const std::vector<std::string>& figures)
{
	using enum Tally::Of;
	if (figures.empty())
		throw std::invalid_argument("nothing follows '" + word + "'");
	const int number = std::stoi(figures[0]);
	// std::stoi stops at the first dot, so "3..7" gives 3 here and its second half gives 7, while
	// a lone "5" gives 5 to 5. `some` is one or more.
	const Interval span{number, std::stoi(Notes::Span(figures[0]).second)}, some{1};
	if (word == "levels" || word == "total" || word == "sum") {
		tallies.push_back({from, to, word == "levels" ? Levels : word == "total" ? Total : Sum, span});
	} else if (word.starts_with("by-")) {
		const int length = std::stoi(word.substr(3));
		// One figure for each stretch: in a range from 101, "by-50 3 5" wants 3 levels in 101..150
		// and 5 in 151..200.
		for (int start = from; const std::string& figure : figures) {
			tallies.push_back({start, start + length - 1, Levels, {std::stoi(figure), std::stoi(figure)}});
			start += length;
		}
	} else if (word == "first" || word == "last") {
		// A number outside the range makes At throw, which the constructor reports together with
		// the line. The loop only adds prohibitions, so those of earlier words stay.
		At(number).required = true;
		for (int level = from; level <= to; level++)
			At(level).forbidden |= word == "first" ? level < number : level > number;
	} else if (word == "each" || word == "spans") {
		// This overwrites the amounts of every bound, so a row must name it before words that
		// settle the amount of single levels, such as "with 12=3". ReadTimes also needs `amounts`
		// for "commonest".
		amounts = span;
		for (Bound& bound : bounds)
			bound.amounts = span;
		if (word == "spans")
			for (const int end : {span.least, span.most})
				tallies.push_back({from, to, Levels, some, {end, end}});
	} else if (word == "median") {
		// The median is 5 when levels with up to 5 outnumber those with more, and levels with at
		// least 5 outnumber those with less. Amounts of 3, 5 and 9 give a lead of 1 in both
		// tallies. Levels without the trait count on neither side.
		tallies.push_back({from, to, Lead, some, {0, span.most}});
		tallies.push_back({from, to, Lead, some, {span.least}});
	} else if (word == "times" || word == "commonest") {
		ReadTimes(figures, word == "commonest");
	} else {
		for (const std::string& figure : figures) {
			// "with", "only" and "never" share this loop. "12=3" is level 12 with an amount of
			// exactly 3; a plain "12" leaves the amount as it was.
			Bound& bound = At(std::stoi(figure));
			(word == "never" ? bound.forbidden : bound.required) = true;
			if (const std::size_t equals = figure.find('='); equals != figure.npos)
				bound.amounts.least = bound.amounts.most = std::stoi(figure.substr(equals + 1));
		}
		if (word == "only")
			for (Bound& bound : bounds)
				bound.forbidden = !bound.required;
	}
}

void LevelMix::Row::ReadTimes(const std::vector<std::string>& figures, bool areCommonest)
{
	std::set<int> named;
	int rarest = Countless;
	for (const std::string& figure : figures) {
		// "5=3" means that three levels have an amount of 5. Without the equals sign there is no
		// second part, and at() throws.
		const int amount = std::stoi(figure), times = std::stoi(Notes::Split(figure, '=').at(1));
		tallies.push_back({from, to, Tally::Of::Levels, {times, times}, {amount, amount}});
		named.insert(amount);
		rarest = std::min(rarest, times);
	}
	if (!areCommonest)
		return;
	if (amounts.most == Countless)
		throw std::invalid_argument("'each' or 'spans' must come before 'commonest'");
	// Every other amount within `amounts` must come less often than the rarest named one. After
	// "each 1..4", "commonest 2=6 3=5" lets 1 and 4 come at most 4 times each.
	for (int amount = amounts.least; amount <= amounts.most; amount++)
		if (!named.contains(amount))
			tallies.push_back({from, to, Tally::Of::Levels, {0, rarest - 1}, {amount, amount}});
}

float LevelMix::Row::Breach(int level, std::optional<int> amount) const
{
	const Bound& bound = At(level);
	if (!amount)
		return bound.required ? 2.f : 0.f;
	if (bound.forbidden)
		return 1;
	// Less than to lack it, and the less the nearer: a search finds its way from there.
	const auto off = static_cast<float>(bound.amounts.Off(*amount));
	// Stays below 1.7, and so below the 2 for a missing trait. With a least amount of 8, being off
	// by 1 gives 0.7 + 1/7, about 0.84.
	return off > 0 ? 0.7f + off / (off + 4 + static_cast<float>(bound.amounts.least) / 4) : 0;
}

LevelMix::LevelMix(const std::string& text)
{
	int from = 0, to = -1;
	for (const std::string& line : Notes::Lines(text)) {
		// std::stoi and at() throw kinds of std::logic_error, as the checks in here do, so any of
		// them ends up in a message that quotes the line.
		try {
			if (line.starts_with("within ")) {
				const auto [first, last] = Notes::Span(Notes::Split(line, ' ').at(1));
				from = std::stoi(first);
				to = std::stoi(last);
			} else {
				ReadRow(line, from, to);
			}
		} catch (const std::logic_error& error) {
			throw std::invalid_argument("the mix cannot be read at '" + line.substr(0, 60) + "': " + error.what());
		}
	}
}

LevelMix LevelMix::Read()
{
	return LevelMix(Notes::Read("mix.txt"));
}

// A row is a subject, then perhaps values such as "1..3,7", then words with their figures. What
// follows the subject is taken for values unless it is one of Words.
void LevelMix::ReadRow(const std::string& line, int from, int to)
{
	const std::vector<std::string> words = Notes::Split(line, ' ');
	const auto isWord = [](const std::string& word) { return Words.contains(word); };
	Row row{.subject = words[0], .kind = Trait::KindNamed(words[0]), .from = from, .to = to};
	row.bounds.resize(static_cast<std::size_t>(to - from + 1));
	auto word = words.begin() + 1;
	if (word != words.end() && !isWord(*word)) {
		row.subject += " " + *word;
		for (const std::string& part : Notes::Split(*word++, ',')) {
			const auto [first, last] = Notes::Span(part);
			row.values.emplace_back(Trait::ReadValue(first), Trait::ReadValue(last));
		}
	}
	if (word == words.end() || !isWord(*word))
		throw std::invalid_argument("it does not say how often");
	while (word != words.end()) {
		const auto next = std::find_if(word + 1, words.end(), isWord);
		row.Read(*word, {word + 1, next});
		word = next;
	}

	// The lookup makes an entry for each level of the range, even if nothing is required there.
	// Covers and ForBreaches depend on that. The index is the place that the row gets at the end,
	// so it must be taken before the push.
	for (int level = from; level <= to; level++)
		if (std::vector<int>& wanted = required[level]; row.At(level).required)
			wanted.push_back(static_cast<int>(rows.size()));
	// Nothing has been found yet, so this is the distance of an empty set of levels.
	for (const Tally& tally : row.tallies)
		distance += tally.Distance();
	rows.push_back(std::move(row));
}

// Rows over 1..100 and 50..200 give level 60 the range 1..200. Rows that merely overlap one of
// these, but lack the level itself, do not widen it.
std::pair<int, int> LevelMix::RangeOf(int level) const
{
	if (!Covers(level))
		throw std::invalid_argument("the mix says nothing of level " + std::to_string(level));
	std::pair range(level, level);
	for (const Row& row : rows)
		if (level >= row.from && level <= row.to)
			range = {std::min(range.first, row.from), std::max(range.second, row.to)};
	return range;
}

const std::vector<int>& LevelMix::RowsOf(int level, const Trait& trait)
{
	// Remembered for every fifty levels, since most rows are about others.
	constexpr int Block = 50;
	const int block = (level - 1) / Block;
	// The key packs value, kind and block into one number, which stays unique while there are
	// fewer than 64 kinds and 256 blocks. An empty result is remembered as well.
	const auto [place, isNew] =
	    rowsOfTrait.try_emplace((trait.value * 64 + static_cast<int>(trait.kind)) * 256 + block);
	const auto names = [&](const auto& span) { return trait.value >= span.first && trait.value <= span.second; };
	for (std::size_t i = 0; isNew && i < rows.size(); i++) {
		const Row& row = rows[i];
		// A row that covers only part of the block is included, so callers still have to compare
		// its ends with the level.
		if (row.kind == trait.kind && row.from <= (block + 1) * Block && row.to > block * Block &&
		    (row.values.empty() || std::ranges::any_of(row.values, names)))
			place->second.push_back(static_cast<int>(i));
	}
	return place->second;
}

void LevelMix::Measure(int level, const std::vector<Trait>& traits, Marks& marks)
{
	marks.clear();
	for (const Trait& trait : traits) {
		for (const int row : RowsOf(level, trait)) {
			if (level < rows[row].from || level > rows[row].to)
				continue;
			// Several traits can fall under one row, and the bounds and tallies judge their sum:
			// amounts of 4 and 6 become one mark of 10.
			if (const auto mark = std::ranges::find(marks, row, &Mark::row); mark != marks.end())
				mark->amount += trait.amount;
			else
				marks.push_back({row, trait.amount});
		}
	}
}

void LevelMix::Enter(int level, const Marks& marks, int sign)
{
	for (const Mark& mark : marks) {
		for (Tally& tally : rows[mark.row].tallies) {
			const int part = tally.PartOf(mark.amount);
			if (part == 0 || level < tally.from || level > tally.to)
				continue;
			// The old share has to leave the sum before `found` changes, since it can't be worked
			// out afterwards.
			distance -= tally.Distance();
			tally.found += sign * part;
			distance += tally.Distance();
		}
	}
}

// Visits marks that break a bound, then required rows for which there is no mark at all; these
// come with an empty amount. A level that the mix does not cover makes at() throw.
template <class Visit>
void LevelMix::ForBreaches(int level, const Marks& marks, Visit visit) const
{
	for (const Mark& mark : marks)
		if (const float breach = rows[mark.row].Breach(level, mark.amount); breach > 0)
			visit(rows[mark.row], mark.amount, breach);
	for (const int row : required.at(level))
		if (std::ranges::find(marks, row, &Mark::row) == marks.end())
			visit(rows[row], std::nullopt, rows[row].Breach(level, std::nullopt));
}

float LevelMix::Breaches(int level, const Marks& marks) const
{
	float sum = 0;
	ForBreaches(level, marks, [&](const Row&, std::optional<int>, float breach) { sum += breach; });
	return sum;
}

void LevelMix::Insist()
{
	constexpr float step = 0.04f, fading = 0.999f, heaviest = 20;
	// New weights change every share, so the sum is built afresh. A tally that stays off goes from
	// weight 1 to 2 in 25 calls and stops at 20; one that holds loses a thousandth each time, down
	// to 1.
	distance = 0;
	for (Row& row : rows) {
		for (Tally& tally : row.tallies) {
			tally.weight = std::clamp(tally.Holds() ? tally.weight * fading : tally.weight + step, 1.f, heaviest);
			distance += tally.Distance();
		}
	}
}

// Only counts that are too low give a want; a surplus gives none. The wants point to values inside
// the rows, so they must not outlive this mix.
std::vector<LevelMix::Want> LevelMix::Wants() const
{
	std::vector<Want> wants;
	for (const Row& row : rows)
		for (const Tally& tally : row.tallies)
			if (tally.of == Tally::Of::Levels && tally.found < tally.wanted.least)
				wants.push_back({row.kind, &row.values, tally.from, tally.to, tally.amounts.least});
	return wants;
}

void LevelMix::AddWants(int level, const Marks& marks, std::vector<Want>& wants) const
{
	ForBreaches(level, marks, [&](const Row& row, std::optional<int>, float) {
		wants.push_back({row.kind, &row.values, level, level});
	});
}

// Settled means required with a single possible amount, as by "12=3". The first such row decides.
int LevelMix::Settled(int level, Trait trait)
{
	for (const int index : RowsOf(level, trait))
		if (const Row& row = rows[index]; level >= row.from && level <= row.to)
			if (const Bound& bound = row.At(level); bound.required && bound.amounts.least == bound.amounts.most)
				return bound.amounts.least;
	return 0;
}

// Spans of several values are left out: "1..3,7" gives only 7. The set sorts the values and drops
// duplicates.
std::vector<int> LevelMix::Values(Trait::Kind kind) const
{
	std::set<int> values;
	for (const Row& row : rows)
		for (const auto& [first, last] : row.values)
			if (row.kind == kind && first == last)
				values.insert(static_cast<int>(first));
	return {values.begin(), values.end()};
}

std::vector<LevelMix::Deviation> LevelMix::Compare(const std::vector<WrittenLevel>& levels)
{
	using std::to_string;
	std::vector<Deviation> deviations;
	for (const WrittenLevel& written : levels) {
		const int level = written.level.LevelNumber;
		if (!Covers(level))
			continue;
		const Recipe recipe(written);
		std::vector<Trait> traits = LastingTraits(recipe);
		AddTraits(recipe, traits);
		Marks marks;
		Measure(level, traits, marks);
		// The levels stay entered when this returns, so a second call on the same mix would count
		// them twice.
		Enter(level, marks, 1);
		ForBreaches(level, marks, [&](const Row& row, std::optional<int> amount, float) {
			const Bound& bound = row.At(level);
			std::string text = "level " + to_string(level) + ": " + row.subject + ": ";
			if (!amount || bound.forbidden)
				text += amount ? "must not be there" : "is missing";
			else
				text += to_string(*amount) + ", not " + bound.amounts.Text();
			deviations.push_back({level, false, text});
		});
	}
	// The tallies can be judged only now that all the levels are in.
	for (const Row& row : rows)
		for (const Tally& tally : row.tallies)
			if (!tally.Holds())
				deviations.push_back({tally.from, true,
				    to_string(tally.from) + ".." + to_string(tally.to) + ": " + row.subject + ": " + tally.Text()});
	return deviations;
}
