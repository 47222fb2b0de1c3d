/*
 * Turns a folder of level texts into one list of designs and an index from level number to a
 * position in that list. The defaults fill the index first, over the ranges they are written for,
 * and the boards then overwrite their own numbers. Slot 0 holds the first default and answers for
 * numbers outside the index.
 */
#include "catalogue/Catalogue.h"

#include <algorithm>
#include <filesystem>
#include <fstream>

// Calls visit(std::vector<WrittenLevel>) for each file, in the order of their names.
template <class Visit>
static void ForFiles(const std::string& folder, Visit&& visit)
{
	std::error_code error;
	std::vector<std::filesystem::path> files;
	for (const auto& entry : std::filesystem::directory_iterator(folder, error))
		if (entry.path().extension() == ".txt")
			files.push_back(entry.path());
	if (files.empty())
		throw LevelTextError("no levels in " + folder);
	// The directory gives its entries in no certain order. Sorting makes it the same on each run
	// which default comes first.
	std::sort(files.begin(), files.end());
	for (const std::filesystem::path& file : files) {
		std::string text(std::filesystem::file_size(file), '\0');
		std::ifstream(file, std::ios::binary).read(text.data(), static_cast<std::streamsize>(text.size()));
		visit(ReadLevels(text, file.string()));
	}
}

Catalogue::Catalogue(const std::string& folder)
{
	struct Range
	{
		int from;
		int to;
		std::size_t level;
	};
	std::vector<Range> defaults;
	std::vector<std::size_t> boards;
	ForFiles(folder, [&](std::vector<WrittenLevel> file) {
		for (WrittenLevel& written : file) {
			// levels.size() is the position this design is about to take, so it is noted before
			// the push.
			if (written.to)
				defaults.push_back({written.from, written.to, levels.size()});
			else
				boards.push_back(levels.size());
			levels.push_back(std::move(written.level));
		}
	});
	if (defaults.empty())
		throw LevelTextError("no default level in " + folder);

	byNumber.push_back(defaults[0].level);
	const auto set = [this](int number, std::size_t level) {
		const auto place = static_cast<std::size_t>(number);
		// Never shrinks. If the first range is 5 to 6, the index grows from 1 slot to 6, and slots
		// 1 to 4 stay with the first default.
		byNumber.resize(std::max(byNumber.size(), place + 1), byNumber[0]);
		byNumber[place] = level;
	};
	for (const Range& range : defaults)
		for (int number = range.from; number <= range.to; number++)
			set(number, range.level);
	for (const std::size_t level : boards) {
		set(levels[level].LevelNumber, level);
		last = std::max(last, levels[level].LevelNumber);
	}
}

LevelDesign Catalogue::Get(int number) const
{
	const bool known = number >= 1 && number < static_cast<int>(byNumber.size());
	LevelDesign level = levels[byNumber[known ? static_cast<std::size_t>(number) : 0]];
	level.LevelNumber = number;
	return level;
}

std::vector<WrittenLevel> ReadLevelFolder(const std::string& folder)
{
	std::vector<WrittenLevel> all;
	ForFiles(
	    folder, [&](std::vector<WrittenLevel> file) { std::move(file.begin(), file.end(), std::back_inserter(all)); });
	return all;
}
