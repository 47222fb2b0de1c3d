/*
 * Opens the error windows and runs the one that asks before quitting. ErrorShow and ShowErrorWin
 * both go through OpenOnce, so several errors in a row share one window instead of piling up.
 * Their texts are keys to be looked up, except for the raw error text that ErrorShow takes when
 * isKey is false.
 */
#include "app/dialogs/Dialogs.h"

#include "app/windows/WindowController.h"
#include "data/settings/Paths.h"
#include "data/text/LocalizedText.h"
#include "engine/core/Describe.h"
#include "engine/core/World.h"
#include "engine/draw/Text.h"
#include "platform/Device.h"

static const auto errorControllerDescription = Describe<ErrorController>("ErrorController")
                                                   .Field("CommonObj", &ErrorController::CommonObj)
                                                   .Field("CommonText", &ErrorController::CommonText)
                                                   .Field("LogErrorObj", &ErrorController::LogErrorObj)
                                                   .Field("ErrorText", &ErrorController::errorText);
static const auto showErrorDescription = Describe<ShowError>("ShowError").Field("ErrorText", &ShowError::errorText);
static const auto gameQuitControllerDescription = Describe<GameQuitController>("GameQuitController")
                                                      .Field("Words", &GameQuitController::Words)
                                                      .Operation("QuitGame", &GameQuitController::QuitGame);

// The window that was opened last if it is still there, else a new one.
template <class Dialog>
static Dialog& OpenOnce(const char* path, const char* canvas)
{
	// A static in a template exists once for each type, so ErrorController and ShowError do not
	// share this Ref.
	static Ref<Dialog> open;
	// The check for an empty Ref has to come first, as the others call into the window. One that
	// is closing is not used again, because the new words would vanish with it.
	if (!open || !open->IsShown() || open->template Get<WindowController>()->IsClosing())
		open = WindowController::Open<Dialog>(path, canvas);
	return *open;
}

void ErrorShow(const std::string& text, bool isKey)
{
	auto& window = OpenOnce<ErrorController>(Paths::ErrorShow, "Canvas");
	if (isKey)
		window.SetCommonStr(text);
	else
		window.SetErrorStr(text);
}

void ShowErrorWin(const std::string& key)
{
	OpenOnce<ShowError>(Paths::ShowFail, "CanvasH").UpdateErrorText(key);
}

void ErrorController::SetCommonStr(const std::string& key)
{
	// The window may have been used before with a raw error, so each of the two setters hides the
	// other's half as well as showing its own.
	LogErrorObj->SetActive(false);
	CommonObj->SetActive(true);
	CommonText->SetKey(key);
}

void ErrorController::SetErrorStr(const std::string& error)
{
	CommonObj->SetActive(false);
	LogErrorObj->SetActive(true);
	// Added to the text, not put in its place: in a window that is used again, "A" and then "B"
	// leave " A B" behind the words that were there.
	errorText->text += " " + error;
}

void ShowError::UpdateErrorText(const std::string& key)
{
	errorText->SetKey(key);
}

// The disk may begin to refuse, or stop it, while the player thinks.
void GameQuitController::Update()
{
	// Chosen afresh in each Update, so the warning about unsaved progress can appear or go while
	// the window is open.
	Words->SetKey(Device::Get().preferences.KeepsFailing() ? "IDS_COMMON_QUIT_UNSAVED" : "IDS_COMMON_QUIT_TEXT");
}

void GameQuitController::QuitGame()
{
	World::Current().Quit();
}
