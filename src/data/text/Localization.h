#pragma once

// The game's texts in the player's language. A text is asked for by its key, "IDS_" and more; its readable source is
// resources/languages/<Language>.json, and a release may carry it packed instead. The first start follows the device's
// language; the player can switch at any time, and whoever shows a text is told.

#include "engine/core/Notice.h"

#include <string>
#include <string_view>
#include <vector>

// The player has chosen another language.
inline Notice<> LanguageChanged;

class Localization
{
public:
	// What is no key, and a key without a text, comes back as it is.
	static std::string Get(std::string_view key);
	// The same with {0}, {1} and so on filled in.
	static std::string Get(std::string_view key, const std::vector<std::string>& values);

	// Takes a name of the list below, or one of the short names that older versions stored.
	static void SwitchLanguage(std::string_view language);
	// The player's choice as it is stored, else the device's language, else English.
	static std::string CurrentLanguage();
	// From now on it stays, whatever the device speaks later.
	static void KeepLanguage();

	// All languages in the order of the language window's buttons, and where one stands there (-1 if it is none).
	static const std::vector<std::string>& Languages();
	static int IndexOf(std::string_view language);
	// The name in that list for a short name; any other comes back as it is.
	static std::string FullName(std::string_view language);

	// The texts of a language as lines of "key = text", as they are packed for a release.
	static std::string Lines(std::string_view language);

	// As if the program had just started: for tests.
	static void Forget();
};
