/*
 * Shows the small windows around a sign-in and passes on what comes of them. LoadingController
 * watches the clock, closes itself and tells Splash when the time is up. The others hand a tap to
 * Splash or to a stored callback, or show what PageWriter, DataBase and the cloud say about the
 * account. Splash::current is checked before each use, as it is set only while there is a start
 * screen.
 */
#include "app/account/SignInWindows.h"

#include "app/account/PageWriter.h"
#include "app/account/PlatformFactory.h"
#include "app/start/Splash.h"
#include "app/start/Transition.h"
#include "app/windows/WindowController.h"
#include "data/player/DataBase.h"
#include "data/settings/Paths.h"
#include "data/text/LocalizedText.h"
#include "engine/core/Describe.h"
#include "engine/core/World.h"
#include "platform/Device.h"

static const auto loadingControllerDescription = Describe<LoadingController>("LoadingController")
                                                     .Field("LoadingText", &LoadingController::LoadingText)
                                                     .Field("Delay", &LoadingController::delay);
static const auto facebookLogoutControlDescription =
    Describe<FacebookLogoutControl>("FacebookLogoutControl").Operation("FBLogout", &FacebookLogoutControl::FBLogout);
static const auto gameQuestionDescription = Describe<GameQuestion>("GameQuestion")
                                                .Field("Words", &GameQuestion::Words)
                                                .Operation("Answer", &GameQuestion::Answer);
static const auto copyRefusedDescription = Describe<CopyRefused>("CopyRefused").Field("Words", &CopyRefused::Words);
static const auto accountWindowDescription = Describe<AccountWindow>("AccountWindow")
                                                 .Field("State", &AccountWindow::State)
                                                 .Field("ButtonText", &AccountWindow::ButtonText)
                                                 .Operation("Change", &AccountWindow::Change);

void LoadingController::OnEnable()
{
	openedAt = Time::Clock();
}

void LoadingController::Update()
{
	// IsClose is set as soon as ShowError is called, so a window that already shows a failure and
	// waits to close does not report a timeout as well.
	if (IsClose || Time::Clock() - openedAt <= delay)
		return;
	// The empty text keeps the words that are there. This call also sets IsClose, without which
	// the failure would be reported to Splash again in the next frame.
	ShowError("", 0);
	if (Splash::current)
		Splash::current->FbLoginFailWinOpen();
}

void LoadingController::ShowError(const std::string& text, float waitTime)
{
	if (!text.empty())
		LoadingText->Write(text);
	// A second call may still change the words, but the wait of the first one decides when the
	// window closes.
	if (!IsClose) {
		IsClose = true;
		Run(CloseAfter(waitTime));
	}
}

Routine LoadingController::CloseAfter(float seconds)
{
	co_await Seconds(seconds);
	Get<WindowController>()->Close();
}

void FacebookLogoutControl::FBLogout()
{
	if (Splash::current)
		Splash::current->CallFBLogoutOk();
}

void GameQuestion::Ask(int level, std::function<void(bool)> answer)
{
	GameQuestion& question = *WindowController::Open<GameQuestion>(Paths::GameQuestion, "CanvasH");
	question.Words->Show("IDS_COMMON_LOGIN_MINE_TEXT", {std::to_string(level)});
	// Until this line the member holds a function that does nothing, so Answer can call it without
	// a check.
	question.answer = std::move(answer);
}

void GameQuestion::Answer(bool isTheirs)
{
	answer(isTheirs);
	Get<WindowController>()->Close();
}

void CopyRefused::Update()
{
	// Looked up in each Update, so the words come and go as the cloud begins or stops refusing.
	Words->SetActive(PlatformFactory::Current()->Get<PageWriter>()->HasAccount() && Device::Get().cloud->IsRefusing());
}

void AccountWindow::Change()
{
	if (DataBase::WaitLoading())
		return;
	// Set before the scene changes; the flag is static, so it does not depend on a Splash object
	// being there yet.
	Splash::asksForAccount = true;
	Transition::LoadLevel("Splash");
}

void AccountWindow::OnEnable()
{
	// Without an account both texts stay as they are. While PageWriter is still reading the pages
	// of a resumed account this already passes, and the name is there because ResumeAccount sets
	// it before the reading starts.
	if (!PlatformFactory::Current()->Get<PageWriter>()->HasAccount())
		return;
	State->Show("IDS_COMMON_LOGIN_AS", {DataBase::Instance()->UserName});
	ButtonText->Show("IDS_COMMON_LOGOUT_BUTTON");
}
