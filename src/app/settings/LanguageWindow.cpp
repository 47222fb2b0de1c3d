#include "app/settings/LanguageWindow.h"

#include "data/text/Localization.h"
#include "engine/core/Describe.h"
#include "engine/draw/Image.h"

#include <algorithm>

static const auto languageControllerDescription = Describe<LanguageController>("LanguageController")
                                                      .Field("ChooseBtn", &LanguageController::ChooseBtn)
                                                      .Field("ChoosePicRes", &LanguageController::ChoosePicRes)
                                                      .Operation("Choose", &LanguageController::Choose);

void LanguageController::Choose(int button)
{
	Localization::SwitchLanguage(Localization::Languages().at(std::size_t(button)));
}

void LanguageController::Awake()
{
	LanguageChanged.Listen(this, [this] { OnEnable(); });
}

void LanguageController::OnEnable()
{
	int chosen = std::max(0, Localization::IndexOf(Localization::CurrentLanguage()));
	for (int i = 0; i < int(ChooseBtn.size()); ++i)
		ChooseBtn[i]->sprite = ChoosePicRes.at(i == chosen);
}
