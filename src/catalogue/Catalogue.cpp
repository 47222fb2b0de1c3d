#include "catalogue/Catalogue.h"

#include <algorithm>
#include <filesystem>
#include <fstream>

Catalogue::Catalogue(const std::string& folder)
{
	std::error_code error;
	std::vector<std::filesystem::path> files;
	for (const auto& entry : std::filesystem::directory_iterator(folder, error))
		if (entry.path().extension() == ".txt")
			files.push_back(entry.path());
	if (files.empty())
		throw LevelTextError("no levels in " + folder);
	std::sort(files.begin(), files.end());

	levels.reserve(2000);
	for (const std::filesystem::path& file : files) {
		std::string text(std::filesystem::file_size(file), '\0');
		std::ifstream(file, std::ios::binary).read(text.data(), static_cast<std::streamsize>(text.size()));
		for (WrittenLevel& written : ReadLevels(text, file.string()))
			(written.to ? defaults : levels).push_back(std::move(written));
	}
	if (defaults.empty())
		throw LevelTextError("no default level in " + folder);

	std::sort(levels.begin(), levels.end(),
	    [](const WrittenLevel& a, const WrittenLevel& b) { return a.level.LevelNumber < b.level.LevelNumber; });
	for (const WrittenLevel& written : defaults) {
		if (written.from < 1 || written.to > 10000)
			throw LevelTextError(written.file + ":" + std::to_string(written.line) + ": default levels are 1 to 10000");
		byNumber.resize(std::max(byNumber.size(), written.to + std::size_t{1}), &defaults[0]);
		std::fill(byNumber.begin() + written.from, byNumber.begin() + written.to + 1, &written);
	}
	const WrittenLevel* last = nullptr;
	for (const WrittenLevel& written : levels) {
		std::string place =
		    written.file + ":" + std::to_string(written.line) + ": level " + std::to_string(written.level.LevelNumber);
		if (written.level.LevelNumber < 1 || written.level.LevelNumber >= static_cast<int>(byNumber.size()))
			throw LevelTextError(place + " lies outside the default levels");
		if (last && last->level.LevelNumber == written.level.LevelNumber)
			throw LevelTextError(place + " was written before, in " + last->file + ":" + std::to_string(last->line));
		last = &written;
		if (written.finished)
			byNumber[written.level.LevelNumber] = &written;
	}
}

Level Catalogue::Get(int number) const
{
	bool known = number >= 1 && number < static_cast<int>(byNumber.size());
	Level level = (known ? byNumber[number] : &defaults[0])->level;
	level.LevelNumber = number;
	level.MakeLayers();
	return level;
}
