/*
 * Walks through a table whose rows are named members of one object and hands them to a reader one
 * by one. Find notes each word that is asked for, and ReadBy compares these notes with the row
 * once the reader is done.
 */
#include "data/tables/TableRow.h"

#include "engine/core/Assets.h"

namespace {

// The parser would keep the last of two rows with one name and say nothing.
Json Parse(const std::string& text)
{
	// One set of names for each object that is still open, the innermost last. The same word may
	// thus stand in two rows, but not twice in one.
	std::vector<std::set<std::string>> names;
	return Json::parse(text, [&names](int, Json::parse_event_t event, const Json& read) {
		if (event == Json::parse_event_t::object_start)
			names.emplace_back();
		else if (event == Json::parse_event_t::object_end)
			names.pop_back();
		else if (event == Json::parse_event_t::key && !names.back().insert(read.get<std::string>()).second)
			throw std::runtime_error("\"" + read.get<std::string>() + "\" stands there twice");
		return true;
	});
}

} // namespace

void TableRow::ForEach(const std::string& table, const std::function<void(TableRow&)>& read)
{
	const std::string file = "tables/" + table + ".json";
	// Narrowed to the row as the loop goes on, so a parsing error names the file alone.
	std::string place = file;
	try {
		const Json rows = Parse(Assets::Read(file));
		ExpectObject(rows);
		for (const auto& [name, words] : rows.items()) {
			place = file + ", \"" + name + "\"";
			TableRow(name, words).ReadBy(read);
		}
	} catch (const std::exception& error) {
		throw std::runtime_error("The game cannot go on: " + place + ": " + error.what());
	}
}

const Json* TableRow::Find(const std::string& word)
{
	// Noted even if the row lacks the word.
	asked.insert(word);
	const auto found = words.find(word);
	return found == words.end() ? nullptr : &*found;
}

void TableRow::Inside(const std::string& word, const std::function<void(TableRow&)>& read)
{
	// The inner row keeps the outer name but has its own list of words asked for.
	if (const Json* inside = Find(word))
		TableRow(name, *inside).ReadBy(read);
}

void TableRow::ReadBy(const std::function<void(TableRow&)>& read)
{
	ExpectObject(words);
	read(*this);
	// Only after the reader has run is it known which words it wanted.
	for (const auto& [word, value] : words.items())
		if (!asked.contains(word))
			throw std::runtime_error("\"" + word + "\" means nothing here");
}
