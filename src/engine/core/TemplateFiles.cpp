/*
 * Reads template files and merges each with its bases. A file is parsed once, its short words are
 * spelled out, and the result is kept by path. Written starts from an empty value and lays the
 * deepest base down first, then each template over it. Origin follows the same links to tell which
 * file a merged value came from.
 */
#include "engine/core/TemplateFiles.h"

#include "engine/core/Assets.h"
#include "engine/core/Template.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <nlohmann/json.hpp>

namespace {

struct ShortWord
{
	std::string component;
	std::string field;
};

// Made at first use, since Short objects in static variables of other files may register before
// this file's own statics exist.
std::map<std::string, ShortWord, std::less<>>& ShortWords()
{
	static std::map<std::string, ShortWord, std::less<>> words;
	return words;
}

std::string folder;
// Holds the files as written, bases not yet merged. Entries keep their address, so Lay can go on
// reading one file while its bases are added.
std::map<std::string, Json> files;

std::string TopFolder()
{
	return folder.empty() ? Assets::Path("templates") : folder;
}

std::string FileOf(const std::string& path)
{
	return TopFolder() + "/" + path + ".json";
}

// Short words become the fields that they stand for, so that a template and its base may use either.
void SpellOut(Json& node)
{
	for (const auto& [word, meaning] : ShortWords()) {
		const auto found = node.find(word);
		if (found == node.end())
			continue;
		// Taken out before the erase, which ends the iterator. With "sprite" standing for
		// SpriteRenderer.Sprite, "sprite": "a" becomes components.SpriteRenderer.Sprite = "a",
		// replacing such a field if the same node has one.
		Json value = std::move(*found);
		node.erase(found);
		node["components"][meaning.component][meaning.field] = std::move(value);
	}
	if (const auto children = node.find("children"); children != node.end())
		for (Json& child : *children)
			if (child.is_object())
				SpellOut(child);
}

const Json& ReadFile(const std::string& path)
{
	const auto known = files.find(path);
	if (known != files.end())
		return known->second;
	std::ifstream in(FileOf(path));
	if (!in)
		throw TemplateError("there is no template \"" + path + "\"");
	Json json;
	try {
		json = Json::parse(in);
		if (!json.is_object())
			throw std::runtime_error("an object is wanted");
		SpellOut(json);
	} catch (const std::exception& error) {
		throw TemplateError(path + ".json: " + error.what());
	}
	return files.emplace(path, std::move(json)).first->second;
}

Json WithBases(const std::string& path, int depth);

// Lays what is written over what is there: fields one by one, children and components by name; null takes away.
void Lay(const Json& written, Json& there, const std::string& file, int depth)
{
	// A name that the base lacks arrives as null, just created by operator[].
	if (there.is_null())
		there = Json::object();
	// The base goes down first so that the words written here win: scale [1, 1] in the base and
	// [2, 2] here give [2, 2].
	if (const auto base = written.find("base"); base != written.end()) {
		const std::string path = base->get<std::string>();
		if (!TemplateFiles::Has(path))
			throw TemplateError(file + ".json: unknown base \"" + path + "\"");
		Lay(WithBases(path, depth + 1), there, path, depth + 1);
	}
	for (const auto& [word, value] : written.items()) {
		if (word == "components") {
			// Fields not named here keep the base's value, but a named one is replaced whole,
			// arrays included. New components come after those of the base.
			for (const auto& [name, fields] : value.items()) {
				if (fields.is_null())
					there[word].erase(name);
				else
					there[word][name].update(fields);
			}
		} else if (word == "children") {
			// The depth stays the same, since it counts bases and not levels of children.
			for (const auto& [name, child] : value.items()) {
				if (child.is_null())
					there[word].erase(name);
				else
					Lay(child, there[word][name], file, depth);
			}
		} else if (word != "base") {
			there[word] = value;
		}
	}
}

Json WithBases(const std::string& path, int depth)
{
	// The template itself is at depth 0, so a chain of 16 bases passes and a 17th throws. This is
	// what ends the recursion when A builds on B and B on A.
	constexpr int Deepest = 16;
	if (depth > Deepest)
		throw TemplateError(path + ".json: templates build on each other in a circle");
	Json whole;
	Lay(ReadFile(path), whole, path, depth);
	return whole;
}

// Looks in the node itself first, then in its base, from the innermost node outwards. For
// children/Shine/active that means Shine's own words, then "active" in Shine's base, then the
// whole place in the file's base. Empty means found nowhere.
std::string OriginIn(const std::string& file, const Json& node, std::span<const std::string> place)
{
	if (place.empty())
		return file;
	if (const auto next = node.find(place[0]); next != node.end())
		if (std::string found = OriginIn(file, *next, place.subspan(1)); !found.empty())
			return found;
	const auto base = node.find("base");
	return base != node.end() ? TemplateFiles::Origin(base->get<std::string>(), place) : "";
}

} // namespace

bool TemplateFiles::Has(const std::string& path)
{
	return std::filesystem::exists(FileOf(path));
}

std::vector<std::string> Template::AllPaths()
{
	namespace fs = std::filesystem;
	// Gives paths in the form that Make takes: UI/Shop.json under the root becomes "UI/Shop". They
	// are sorted because a directory is listed in no fixed order.
	const fs::path root = TopFolder();
	std::vector<std::string> paths;
	for (const auto& entry : fs::recursive_directory_iterator(root, fs::directory_options::follow_directory_symlink))
		if (entry.path().extension() == ".json")
			paths.push_back(entry.path().lexically_relative(root).replace_extension().generic_string());
	std::sort(paths.begin(), paths.end());
	return paths;
}

Json Template::Written() const
{
	try {
		// Errors of the JSON library, such as a base that is not a string, become TemplateErrors,
		// as callers expect.
		return WithBases(path, 0);
	} catch (const Json::exception& error) {
		throw TemplateError(path + ".json: " + error.what());
	}
}

std::string TemplateFiles::Origin(const std::string& path, std::span<const std::string> place)
{
	return OriginIn(path, ReadFile(path), place);
}

void TemplateFiles::SetFolder(std::string newFolder)
{
	folder = std::move(newFolder);
	files.clear();
}

Template::Short::Short(std::string word, std::string component, std::string field)
{
	// A word registered again takes the new meaning. Files already read keep their old spelling,
	// so words must be registered before the first read.
	ShortWords().insert_or_assign(std::move(word), ShortWord{std::move(component), std::move(field)});
}
