#pragma once

// A table whose rows are read word by word:
//
//	TableRow::ForEach("items", [](TableRow& row) { things[row.name].lives = row.Get("lives", 0); });
//
// Whatever is wrong with it (a word that nobody asks for, a row that stands there twice, a value of another kind, or
// anything that the reader throws) ends the game with a sentence that names the file, the row and the word. The tables
// that a release may carry packed have a reader of their own (JsonLoader).

#include "engine/core/Describe.h"

#include <nlohmann/json.hpp>
#include <set>

class TableRow
{
public:
	std::string name;

	// Of resources/tables/<table>.json, in its order.
	static void ForEach(const std::string& table, const std::function<void(TableRow&)>& read);

	template <class T>
	T Get(const std::string& word, T otherwise = {})
	{
		const Json* value = Find(word);
		return value ? Read<T>(word, *value) : otherwise;
	}
	// Nothing if the row does not have the word.
	const Json* Find(const std::string& word);
	// A row inside this one.
	void Inside(const std::string& word, const std::function<void(TableRow&)>& read);

private:
	TableRow(std::string name, const Json& words) : name(std::move(name)), words(words) {}
	void ReadBy(const std::function<void(TableRow&)>& read);
	template <class T>
	static T Read(const std::string& word, const Json& value)
	{
		try {
			return Reader<T>::Read(value);
		} catch (const std::exception& error) {
			throw std::runtime_error("\"" + word + "\": " + error.what());
		}
	}

	const Json& words;
	std::set<std::string> asked;
};
