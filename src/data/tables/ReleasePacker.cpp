/*
 * Turns the readable tables and texts into the packed files that the game falls back on when the
 * readable ones are absent. Both ways end in WritePacked, which compresses a text and writes it
 * below the assets.
 */
#include "data/save/ZipHelper.h"
#include "data/tables/JsonLoader.h"
#include "data/text/Localization.h"
#include "engine/core/Assets.h"
#include "engine/core/Log.h"

#include <filesystem>
#include <fstream>

// What the JsonLoader reads, and the texts, packed for a release.

static bool WritePacked(const std::string& text, const std::string& name)
{
	const std::string target = Assets::Path(name);
	// An error here needs no report of its own: without the folder the file cannot be opened, and
	// the result is false.
	std::error_code ignored;
	std::filesystem::create_directories(std::filesystem::path(target).parent_path(), ignored);
	const std::string packed = ZipHelper::GZipCompressString(text);
	Log::Info(packed);
	std::ofstream out(target, std::ios::binary);
	out << packed;
	// Closing first writes out what is still buffered, so a failure at that point counts in the
	// result too.
	out.close();
	return bool(out);
}

bool JsonLoader::LoadTextChange(const std::string& source, const std::string& target)
{
	std::string text = Assets::Read(source);
	if (text.empty()) {
		Log::Error("!!!!!!!!!!!!!!!!!!!!!Can not load activitydb data: " + source);
		return false;
	}
	return WritePacked(text, target);
}

void JsonLoader::LoadText()
{
	for (const std::string& language : Localization::Languages()) {
		const std::string lines = Localization::Lines(language);
		if (lines.empty()) {
			Log::Error("Can not load LanguageConf data!!!!!!!!!!!!!!!!!! " + language);
			// The first language without texts ends the run, and those after it are not packed.
			return;
		}
		WritePacked(lines, "LanguageConf/" + language + ".txt");
	}
}

void JsonLoader::LoadText2()
{
	constexpr std::pair<const char*, const char*> tables[] = {{"award", "=====award==="},
	    {"awardlev", "=====boxlevel==="}, {"anovice", "=====novice==="}, {"shop1", "=====shop==="},
	    {"shop2", "=====shop2==="}, {"updatetxt", "=====updatetxt==="}, {"hardleveldb", "=====hardleveldb==="}};
	for (const auto& [table, banner] : tables) {
		const std::string name = table;
		Log::Info(banner);
		// A table that fails is logged and the next one still gets its turn, unlike the languages
		// above.
		if (!LoadTextChange("tables/" + name + ".json", "DB/" + name + ".txt"))
			Log::Error("Can not load LoadText2 data!!!!!!!!!!!!!!!!!!!");
	}
}
