/*
 * Cuts one line of level text into words at its blanks and turns them into numbers, cell codes and
 * places. `rest` begins at a word or is empty, because the constructor and the methods that take a
 * word skip the blanks behind it; End and IsNext rely on that. The typed readers take their word
 * through Next and pass it to ToNumber or ToCode, and a missing or unfit word ends in a
 * LevelTextError.
 */
#include "catalogue/Words.h"

#include "catalogue/LevelText.h"
#include "engine/core/Number.h"

#include <algorithm>
#include <string>

namespace {

bool IsBlank(char c)
{
	return c == ' ' || c == '\t' || c == '\r';
}

[[noreturn]] void Refuse(std::string_view word, const char* what)
{
	throw LevelTextError(std::string("expected ") + what + ", found '" + std::string(word) + "'");
}

template <class T = int>
T ToNumber(std::string_view word, const char* what)
{
	const std::optional<T> number = NumberIn<T>(word);
	if (!number)
		Refuse(word, what);
	return *number;
}

// What stands before the sign, and behind it.
std::pair<std::string_view, std::string_view> Part(std::string_view word, char sign, const char* what)
{
	const std::size_t place = word.find(sign);
	if (place == word.npos)
		Refuse(word, what);
	return {word.substr(0, place), word.substr(place + 1)};
}

// "b" gives -3 and "r", at index 2, gives -5. A single digit is not among the letters and falls
// through to ToNumber.
int ToCode(std::string_view word)
{
	static constexpr std::string_view letters = "bgrpyw";
	if (word == ".")
		return 0;
	if (word.size() == 1)
		if (const std::size_t colour = letters.find(word[0]); colour != letters.npos)
			return -3 - static_cast<int>(colour);
	return ToNumber(word, "a cell code");
}

} // namespace

Words::Words(std::string_view line) : rest(line)
{
	SkipBlanks();
	// Counts characters, not columns: two tabs make an indent of 2.
	indent = line.size() - rest.size();
}

void Words::SkipBlanks()
{
	while (!rest.empty() && IsBlank(rest.front()))
		rest.remove_prefix(1);
}

// The result is a view into the line, so that text must outlive it.
std::string_view Words::Next(const char* what)
{
	if (End())
		throw LevelTextError(std::string("expected ") + what);
	const auto end = std::ranges::find_if(rest, IsBlank);
	const std::string_view word = rest.substr(0, static_cast<std::size_t>(end - rest.begin()));
	rest.remove_prefix(word.size());
	SkipBlanks();
	return word;
}

bool Words::IsNext(std::string_view word) const
{
	// Only a whole word matches: "map" is not next in "maps 3". The size is compared first, so the
	// index stays inside `rest`.
	return rest.starts_with(word) && (rest.size() == word.size() || IsBlank(rest[word.size()]));
}

bool Words::Skip(std::string_view word)
{
	if (!IsNext(word))
		return false;
	rest.remove_prefix(word.size());
	SkipBlanks();
	return true;
}

int Words::Number(const char* what)
{
	return ToNumber(Next(what), what);
}

float Words::Real(const char* what)
{
	return ToNumber<float>(Next(what), what);
}

int Words::Code(const char* what)
{
	return ToCode(Next(what));
}

std::pair<int, int> Words::CodeAndCount()
{
	const auto [code, count] = Part(Next("code*count"), '*', "code*count");
	const int number = ToNumber(count, "a count");
	return {ToCode(code), number};
}

DropLocation Words::Place()
{
	// This `rest` hides the member, which Next has already moved on. "4,2:1" gives column 4, row
	// 2, level 1.
	const auto [column, rest] = Part(Next("a cell"), ',', "column,row");
	DropLocation place;
	place.column = ToNumber(column, "a column");
	const std::size_t colon = rest.find(':');
	// Without a colon, substr up to npos takes everything as the row.
	place.row = ToNumber(rest.substr(0, colon), "a row");
	if (colon != rest.npos)
		place.level = ToNumber(rest.substr(colon + 1), "a level");
	return place;
}
