#include "app/dialogs/Dialogs.h"

#include "data/text/LocalizedText.h"
#include "engine/core/Describe.h"
#include "engine/core/World.h"
#include "engine/draw/Text.h"

static const auto description = Describe<ErrorController>("ErrorController")
                                    .Field("CommonObj", &ErrorController::CommonObj)
                                    .Field("CommonText", &ErrorController::CommonText)
                                    .Field("LogErrorObj", &ErrorController::LogErrorObj)
                                    .Field("ErrorText", &ErrorController::errorText)
                                    .Operation("SetCommonStr", &ErrorController::SetCommonStr)
                                    .Operation("SetErrorStr", &ErrorController::SetErrorStr);
static const auto errorDescription = Describe<ShowError>("ShowError")
                                         .Field("ErrorText", &ShowError::errorText)
                                         .Operation("UpdateErrorText", &ShowError::UpdateErrorText);
static const auto quitDescription =
    Describe<GameQuitController>("GameQuitController").Operation("QuitGame", &GameQuitController::QuitGame);

void ErrorController::SetCommonStr(const std::string& key)
{
	LogErrorObj->SetActive(false);
	CommonObj->SetActive(true);
	CommonText->SetKey(key);
}

void ErrorController::SetErrorStr(const std::string& error)
{
	CommonObj->SetActive(false);
	LogErrorObj->SetActive(true);
	errorText->text += " " + error;
}

void ShowError::UpdateErrorText(const std::string& key)
{
	errorText->SetKey(key);
}

void GameQuitController::QuitGame()
{
	World::Current().Quit();
}
