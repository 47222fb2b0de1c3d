#pragma once

// The window in which the player chooses a language. One button a language, in the order of Localization::Languages.

#include "engine/core/Component.h"
#include "engine/draw/Sprite.h"

class Image;

class LanguageController : public Component
{
public:
	std::vector<Ref<Image>> ChooseBtn;
	std::vector<Sprite> ChoosePicRes; // of a button, and of the chosen one

	void Choose(int button);

	void Awake() override;
	void OnEnable() override;
};
