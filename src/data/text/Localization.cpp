/*
 * Finds the text for a key in the player's language. The texts of one language are held at a time
 * and loaded at the first request, from the readable JSON or else from packed lines of the form
 * "key = text". SwitchLanguage loads another language, stores the choice and tells the listeners,
 * while Forget drops the texts so that the next request loads them again.
 */
#include "data/text/Localization.h"

#include "data/save/GameUtil.h"
#include "data/save/ZipHelper.h"
#include "data/settings/Keys.h"
#include "engine/core/Assets.h"
#include "engine/core/Log.h"
#include "platform/Device.h"

#include <algorithm>
#include <map>
#include <nlohmann/json.hpp>

namespace {

using Texts = std::map<std::string, std::string, std::less<>>;

// Kept apart from `texts`, so that a language that turns out empty is not read again at every
// request.
bool isLoaded = false;
Texts texts; // in the current language

// Other names under which a language may be asked for. A name that is not here passes through
// FullName unchanged.
const std::pair<std::string_view, std::string_view> Aliases[] = {{"en", "English"}, {"Russia", "Russian"},
    {"zh-Hans", "ChineseSimplified"}, {"Tzh-Hans", "ChineseTraditional"}, {"Germany", "German"}, {"France", "French"},
    {"Italy", "Italian"}, {"Spain", "Spanish"}, {"Portugal", "Portuguese"}};

std::string_view Trim(std::string_view text)
{
	constexpr std::string_view blanks = " \t";
	std::size_t from = text.find_first_not_of(blanks);
	// Both positions are inclusive, hence the + 1: " ab " has its first letter at 1 and its last
	// at 2, which makes a length of 2.
	return from == text.npos ? "" : text.substr(from, text.find_last_not_of(blanks) + 1 - from);
}

void Replace(std::string& text, std::string_view what, std::string_view by)
{
	// The search goes on behind what was put in, so a replacement that contains `what` does not
	// loop forever. `what` must not be empty.
	for (std::size_t at = 0; (at = text.find(what, at)) != text.npos; at += by.size())
		text.replace(at, what.size(), by);
}

Texts ReadLines(std::string content)
{
	Texts result;
	// A Windows line end becomes two breaks, and the empty line between them is skipped below for
	// want of an equals sign.
	std::ranges::replace(content, '\r', '\n');
	for (std::string_view line : GameUtil::Split(content, '\n')) {
		// Without the cast, the bytes of letters beyond ASCII could count as negative and be cut
		// off as control characters.
		while (!line.empty() && static_cast<unsigned char>(line[0]) < ' ')
			line.remove_prefix(1);
		// The first equals sign parts key and text, so a text may contain more of them but a key
		// may not.
		std::size_t equals = line.find('=');
		if (line.starts_with("//") || equals == line.npos || equals == 0 || equals + 1 == line.size())
			continue;
		std::string text(Trim(line.substr(equals + 1)));
		Replace(text, "\\n", "\n");
		// If a key stands there twice, the later line wins.
		result.insert_or_assign(std::string(Trim(line.substr(0, equals))), text);
	}
	return result;
}

Texts ReadLanguage(std::string_view language)
{
	std::string name = Localization::FullName(language);
	std::string source = Assets::Read("languages/" + name + ".json");
	if (source.empty())
		return ReadLines(ZipHelper::GZipDecompressString(Assets::Read("LanguageConf/" + name + ".txt")).value_or(""));
	try {
		return nlohmann::json::parse(source).get<Texts>();
	} catch (const std::exception& error) {
		Log::Error("The texts in " + name + " cannot be read: " + error.what());
		return {};
	}
}

void Load(std::string_view language)
{
	texts = ReadLanguage(language);
	// English itself is not tried a second time.
	if (texts.empty() && language != "English") {
		Log::Error("There are no texts in " + std::string(language) + ", so English stands in");
		texts = ReadLanguage("English");
	}
	if (texts.empty())
		Assets::Lack("languages/English.json");
	// A text of its own for small screens takes the place of the general one.
	constexpr std::string_view mobile = " Mobile";
	// Adding to a map while walking it leaves the iterators valid. "IDS_A Mobile" writes to
	// "IDS_A", which sorts before it, so the loop does not meet what it adds.
	for (const auto& [key, text] : texts)
		if (key.ends_with(mobile))
			texts.insert_or_assign(key.substr(0, key.size() - mobile.size()), text);
	isLoaded = true;
}

} // namespace

std::string Localization::Get(std::string_view key)
{
	// Whatever is no key comes back as it is, so callers may pass plain text. An unknown key also
	// comes back itself.
	if (!key.starts_with("IDS_"))
		return std::string(key);
	if (!isLoaded)
		Load(CurrentLanguage());
	auto found = texts.find(key);
	return found == texts.end() ? std::string(key) : found->second;
}

std::string Localization::Get(std::string_view key, const std::vector<std::string>& values)
{
	std::string text = Get(key);
	int index = 0;
	// "{0} of {1}" with the values 3 and 5 becomes "3 of 5". A value without a place in the text
	// is left out.
	for (const std::string& value : values)
		Replace(text, "{" + std::to_string(index++) + "}", value);
	return text;
}

void Localization::SwitchLanguage(std::string_view language)
{
	// The new texts must be there before the announcement, since listeners may ask for them at
	// once.
	Load(language);
	Device::Get().preferences.SetText(Keys::Language, language);
	LanguageChanged.Announce();
}

std::string Localization::CurrentLanguage()
{
	const Device& device = Device::Get();
	// A stored choice goes before the device's language and is returned as it was stored, which
	// may be an alias.
	if (const std::string chosen = device.preferences.GetText(Keys::Language); !chosen.empty())
		return chosen;
	const std::string system = device.language == "Chinese" ? "ChineseSimplified" : device.language;
	// A device language that the game does not have becomes English.
	return std::ranges::count(Languages(), system) ? system : "English";
}

void Localization::KeepLanguage()
{
	// Stores even a language that was only derived from the device, so a later change of the
	// device's setting no longer alters the game's.
	Device::Get().preferences.SetText(Keys::Language, CurrentLanguage());
}

const std::vector<std::string>& Localization::Languages()
{
	// IndexOf gives out positions in this list, so changing the order changes those numbers.
	static const std::vector<std::string> languages = {"English", "Russian", "ChineseSimplified", "ChineseTraditional",
	    "German", "French", "Italian", "Spanish", "Portuguese", "Vietnamese", "Polish", "Japanese"};
	return languages;
}

std::string Localization::FullName(std::string_view language)
{
	for (auto [alias, name] : Aliases)
		if (language == alias)
			return std::string(name);
	return std::string(language);
}

int Localization::IndexOf(std::string_view language)
{
	// Aliases count too: "Russia" gives 1, as "Russian" does. An unknown language gives -1.
	auto found = std::ranges::find(Languages(), FullName(language));
	return found == Languages().end() ? -1 : int(found - Languages().begin());
}

std::string Localization::Lines(std::string_view language)
{
	std::string lines;
	for (auto [key, text] : ReadLanguage(language)) {
		// The reverse of what ReadLines does, so that a text with line breaks stays on one line.
		// The loop works on copies.
		Replace(text, "\n", "\\n");
		lines.append(key).append(" = ").append(text).append("\n");
	}
	return lines;
}

void Localization::Forget()
{
	isLoaded = false;
	texts.clear();
}
