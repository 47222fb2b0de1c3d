#pragma once

// Gives the Text beside it words in the player's language, and new ones when the player chooses another. The letters
// come from that language's font, and can have a size of their own in languages that need longer or denser words.

#include "engine/core/Component.h"
#include "engine/draw/Lettering.h"

#include <map>
#include <string>
#include <vector>

class LocalizedText : public Component
{
public:
	static Lettering::Font FontOf(std::string_view language);

	std::string KeyString;
	// Off, the label keeps what was written last.
	bool IsOpenLocalize = true;
	// The size of the letters in all languages, and in some ("German": 36). 0 leaves the label's own.
	float FontSizeReal = 0;
	std::map<std::string, float> FontSizes;
	// What stands in place of {0}, {1} and so on.
	std::vector<std::string> Values;

	void Show(std::string key, std::vector<std::string> values = {});
	void Fill(std::vector<std::string> values) { Show(KeyString, std::move(values)); }
	void SetKey(std::string key) { Show(std::move(key)); }
	// Words that are the same everywhere, such as a name: they stay until a key is shown again.
	void Write(const std::string& words);

	void Awake() override;
	void OnEnable() override { OnLocalize(); }

private:
	void OnLocalize();
	float SizeIn(const std::string& language) const;

	float ownSize = 0;
};
