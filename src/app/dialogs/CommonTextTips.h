#pragma once

// A few words that rise over whatever is open and go by themselves. They take no touch and no key.
//
//	CommonTextTips::Show().SetText("IDS_COMMON_TIP_LOCKED");

#include "engine/core/Component.h"

#include <string>

class LocalizedText;

class CommonTextTips : public Component
{
public:
	Ref<LocalizedText> TipsText;

	// In the middle of the screen, in place of the tip that may still stand there.
	static CommonTextTips& Show();

	void SetText(const std::string& key);
	// The words themselves, in place of their key.
	void SetStr(const std::string& text); // offered

	void Start() override;
};
