/*
 * Puts translated words, a font and a letter size on the Text beside it. Show stores key and
 * values and applies them at once; otherwise OnLocalize runs when the component is enabled and
 * after LanguageChanged. Write switches off the words alone, so font and size still follow the
 * language.
 */
#include "data/text/LocalizedText.h"

#include "data/text/Localization.h"
#include "engine/core/Template.h"
#include "engine/draw/Text.h"

static const auto localizedTextDescription = Describe<LocalizedText>("LocalizedText")
                                                 .Field("KeyString", &LocalizedText::KeyString)
                                                 .Field("IsOpenLocalize", &LocalizedText::IsOpenLocalize)
                                                 .Field("FontSizeReal", &LocalizedText::FontSizeReal)
                                                 .Field("FontSizes", &LocalizedText::FontSizes)
                                                 .Field("Values", &LocalizedText::Values);
static const Template::Short keyWord("key", "LocalizedText", "KeyString");

Lettering::Font LocalizedText::FontOf(std::string_view language)
{
	if (language == "Japanese")
		return Lettering::Font::Japanese;
	return language == "ChineseTraditional" ? Lettering::Font::TraditionalChinese : Lettering::Font::Common;
}

void LocalizedText::Show(std::string key, std::vector<std::string> values)
{
	KeyString = std::move(key);
	Values = std::move(values);
	IsOpenLocalize = true;
	OnLocalize();
}

void LocalizedText::Write(const std::string& words)
{
	IsOpenLocalize = false;
	if (Text* label = Get<Text>())
		label->text = words;
}

void LocalizedText::Awake()
{
	// Must be read before OnLocalize overwrites it, since SizeIn falls back on it.
	if (const Text* label = Get<Text>())
		ownSize = label->fontSize;
	LanguageChanged.Listen(this, [this] { OnLocalize(); });
}

float LocalizedText::SizeIn(const std::string& language) const
{
	// With "German" at 36 and FontSizeReal at 30, German gets 36 and French 30.
	if (const auto own = FontSizes.find(language); own != FontSizes.end())
		return own->second;
	return FontSizeReal > 0 ? FontSizeReal : ownSize;
}

void LocalizedText::OnLocalize()
{
	Text* label = Get<Text>();
	if (!label)
		return;
	if (IsOpenLocalize && !KeyString.empty())
		label->text = Localization::Get(KeyString, Values);
	// The choice may be stored as a short name, while FontOf and FontSizes compare full ones.
	const std::string language = Localization::FullName(Localization::CurrentLanguage());
	label->font = FontOf(language);
	if (const float size = SizeIn(language); size > 0)
		label->fontSize = size;
}
