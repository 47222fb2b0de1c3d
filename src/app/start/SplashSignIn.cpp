// The start screen's sign-in: the social network first, then the cloud, then the game. An attempt is one routine, so
// whatever answers after it was given up, or after this screen has gone, finds nobody waiting. The waits for the cloud
// need no limit of their own: the window that says "Signing you in" ends the attempt once its time is up
// (LoadingController).

#include "app/account/Account.h"
#include "app/account/Awaited.h"
#include "app/account/PageWriter.h"
#include "app/account/PlatformFactory.h"
#include "app/account/SignInWindows.h"
#include "app/start/Splash.h"
#include "app/windows/WindowController.h"
#include "app/windows/WindowObject.h"
#include "data/player/DataBase.h"
#include "data/settings/Keys.h"
#include "data/settings/Paths.h"
#include "data/text/LocalizedText.h"
#include "engine/draw/Text.h"
#include "platform/Device.h"

#include <nlohmann/json.hpp>

static constexpr float CancelledStands = 3;

static void OpenOnce(WindowObject& holder)
{
	if (!holder.popup || holder.popup->Get<WindowController>()->IsClosing())
		holder.OpenPopup("CanvasH");
}

void Splash::GoOnSignedIn()
{
	const PlatformFactory& platform = *PlatformFactory::Current();
	// The network knows the player, but the sign-in never came to its end.
	const bool isHalfDone = platform.IsLoggedIn() && !platform.Get<PageWriter>()->ResumeAccount();
	ShowAccount();
	if (isHalfDone && !DataBase::WaitLoading()) {
		attempt.Stop();
		attempt = Run(FireBaseLogin());
	}
}

void Splash::ShowAccount() const
{
	const bool signedIn = PlatformFactory::Current()->Get<PageWriter>()->HasAccount();
	FbNoLoginBtn->SetActive(!signedIn);
	FbLoginBtn->SetActive(signedIn);
	FbLoginNameText->text = DataBase::Instance()->UserName;
}

void Splash::FbLoginButtonClick()
{
	if (DataBase::WaitLoading())
		return;
	attempt.Stop();
	Account::Begin();
	attempt = Run(LogIn());
}

Routine Splash::LogIn()
{
	PlatformFactory& platform = *PlatformFactory::Current();
	// Who taps before the service has started is told of no failure. The next tap finds it ready.
	const bool wasStarted = platform.IsFacebookInit;
	const Awaited<bool> connected;
	platform.Login(connected);
	co_await connected.Arrival();
	if (*connected)
		co_await FireBaseLogin();
	else if (wasStarted)
		FbLoginFailWinOpen();
}

Routine Splash::FireBaseLogin()
{
	struct Answer
	{
		Cloud::SignInResult result;
		Cloud::Account account;
	};
	const std::string token = PlatformFactory::Current()->GetAccessToken();
	if (token.empty())
		co_return;
	OpenOnce(*FacebookWait);
	const Awaited<Answer> signIn;
	Device::Get().cloud->SignIn(token, signIn);
	co_await signIn.Arrival();
	if (signIn->result == Cloud::SignInResult::Done) {
		co_await SetUsersInfo(signIn->account);
		co_return;
	}
	if (signIn->result == Cloud::SignInResult::Cancelled)
		CloseLoadingBg("SignInWithCredentialAsync was canceled.", CancelledStands);
	else
		CloseLoadingBg();
	FbLoginFailWinOpen();
}

Routine Splash::SetUsersInfo(Cloud::Account account)
{
	const Awaited<Cloud::Node> copies;
	Device::Get().cloud->Read("messages/" + account.id, copies);
	co_await copies.Arrival();
	CloseLoadingBg();
	if (copies->failed) {
		FbLoginFailWinOpen();
		co_return;
	}
	std::optional<bool> isTheirs;
	if (const std::optional<int> level = Account::LevelToAskFor(account, *copies)) {
		const Awaited<bool> answer;
		GameQuestion::Ask(*level, answer);
		co_await answer.Arrival();
		isTheirs = *answer;
	}
	JoinGame(account, *copies, isTheirs);
}

// As the cloud lists an account.
static std::string User(const Cloud::Account& account)
{
	return nlohmann::ordered_json{{"userid", account.id}, {"username", account.name}, {"email", ""}}.dump();
}

void Splash::JoinGame(const Cloud::Account& account, const Cloud::Node& copies, std::optional<bool> isTheirs)
{
	DataBase& data = *DataBase::Instance();
	const bool isAnotherGame = Account::Join(data, account, copies, isTheirs);
	if (copies.texts.empty())
		Device::Get().cloud->Write("users/" + account.id, User(account));
	ShowAccount();
	OpenOnce(*FacebookLogin);
	if (!isAnotherGame || !FacebookLogin->popup)
		return;
	auto* words = FacebookLogin->popup->Child("Textual")->Get<LocalizedText>();
	if (IsFirstPlay())
		words->SetKey("IDS_COMMON_LOGIN_NEW_TEXT");
	else
		words->Show("IDS_COMMON_LOGIN_OTHER_TEXT", {std::to_string(data.openedLevel)});
}

void Splash::CloseLoadingBg(const std::string& errorStr, float waitTime) const
{
	if (FacebookWait->popup)
		FacebookWait->popup->Get<LoadingController>()->ShowError(errorStr, waitTime);
}

void Splash::FbLoginFailWinOpen()
{
	CallFBLogoutOk();
	OpenOnce(*FacebookFail);
}

void Splash::CallFBLogout()
{
	WindowController::Open(Paths::FacebookOut, "CanvasH");
}

void Splash::CallFBLogoutOk()
{
	attempt.Stop();
	PlatformFactory::Current()->Logout();
	Device::Get().cloud->SignOut();
	PlatformFactory::Current()->Get<PageWriter>()->LeaveAccount();
	ShowAccount();
}

void Splash::OnFacebookLikeClick()
{
	Device::Get().preferences.SetInt(Keys::SocialFacebookClick, 1);
}
