/*
 * Runs the first screen, from the loading bar to the way into a level or the map. On the first
 * visit LoadWaiting counts frames and calls GameInit on the way, then hands over to ShowLogin; on
 * later visits LoadingOnce is false and the bar is skipped. A new player goes straight into level
 * 1, while others get the login page and leave from there. Both ways out end in Leave.
 */
#include "app/start/Splash.h"

#include "app/account/PageWriter.h"
#include "app/account/PlatformFactory.h"
#include "app/dialogs/PrivacyPolicyControl.h"
#include "app/dialogs/UpdateController.h"
#include "app/sound/MusicFactory.h"
#include "app/start/Transition.h"
#include "app/testers/AutoTestFactory.h"
#include "app/windows/WindowController.h"
#include "app/windows/WindowObject.h"
#include "catalogue/LevelFactory.h"
#include "data/player/DataBase.h"
#include "data/settings/BaseConfig.h"
#include "engine/core/Log.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Button.h"
#include "platform/Device.h"

namespace {

const auto splashDescription = Describe<Splash>("Splash")
                                   .Field("ShowLoginObj", &Splash::ShowLoginObj)
                                   .Field("SplashScene", &Splash::SplashScene)
                                   .Field("VersionText", &Splash::VersionText)
                                   .Field("BgMusic", &Splash::BgMusic)
                                   .Field("LogObj", &Splash::LogObj)
                                   .Field("FacebookObj", &Splash::FacebookObj)
                                   .Field("FbNoLoginBtn", &Splash::FbNoLoginBtn)
                                   .Field("FbLoginBtn", &Splash::FbLoginBtn)
                                   .Field("FbLoginNameText", &Splash::FbLoginNameText)
                                   .Field("FacebookWait", &Splash::FacebookWait)
                                   .Field("FacebookLogin", &Splash::FacebookLogin)
                                   .Field("FacebookFail", &Splash::FacebookFail)
                                   .Operation("FbLoginButtonClick", &Splash::FbLoginButtonClick)
                                   .Operation("CallFBLogout", &Splash::CallFBLogout)
                                   .Operation("OnFacebookLikeClick", &Splash::OnFacebookLikeClick)
                                   .Operation("OnClickLeve2", &Splash::OnClickLeve2)
                                   .Operation("ShowQuitWin", &Splash::ShowQuitWin)
                                   .Operation("OnClickLeve", &Splash::OnClickLeve);
const auto loadWaitingDescription =
    Describe<LoadWaiting>("LoadWaiting").Field("Loadbar", &LoadWaiting::loadbar).Field("Login", &LoadWaiting::Login);

// The bar counts frames, not work done: step 10 shows 11/30 and only then calls GameInit.
constexpr int LoadingSteps = 30;
constexpr int InitStep = 10;
constexpr int SoundStep = 20;
// The social network has started by then.
constexpr float AccountWait = 0.5f;
// Longer than the cloud needs, if it answers at all.
constexpr float GameWait = 3;

} // namespace

void Splash::Start()
{
	// GameInit clears this flag, so it tells the first visit from later ones. On the first,
	// GameInit itself sees to OnLoadingCompleted; later nothing else would, so it runs from here
	// without a wait.
	if (DataBase::Instance()->LoadingOnce) {
		const int code =
		    Device::Get().analytics->StartMonitoring([](const std::string& request) { Log::Info(request); });
		Log::Info("Performance monitoring starts: " + std::to_string(code));
		InitUMP();
	} else {
		Run(OnLoadingCompleted(0));
	}
	LogObj->SetActive(Device::Get().IsForTesters());
	Log::Info("===============Start==============");
}

void Splash::InitUMP()
{
	const auto logError = [](const std::string& error) {
		if (!error.empty())
			Log::Warning("Consent: " + error);
	};
	// The form is asked for only once the request has come back without an error. The callbacks
	// hold logError by value, as they may run after this method has returned.
	Device::Get().consent->Request(false, [logError](const std::string& error) {
		logError(error);
		if (error.empty())
			Device::Get().consent->ShowFormIfRequired(logError);
	});
}

bool Splash::IsFirstPlay()
{
	return DataBase::Instance()->firstLoading == 0;
}

void Splash::GameInit()
{
	DataBase& data = *DataBase::Instance();
	// LoadWaiting::Load has tested the flag before its loop, so clearing it here does not cut the
	// bar short.
	data.LoadingOnce = false;
	AutoTestFactory::InitData();
	Template(Paths::ActivityManager).Make();
	if (Device::Get().IsForTesters()) {
		Device::Get().preferences.SetInt(Keys::string_selfrunlevel, 1);
		data.selfrunlevel = true;
	}
	PlatformFactory::Current()->Init();
	PlatformFactory::Current()->Get<UpdateOffer>()->InitializeFirebaseAndStart();
	// A new player gets neither music nor the question about an account here; ShowLogin turns the
	// music on if a game is found for them.
	if (IsFirstPlay())
		Device::Get().preferences.SetInt(Keys::is_first_login, 1);
	else
		Run(OnLoadingCompleted(AccountWait));
}

Routine Splash::OnLoadingCompleted(float waitTime)
{
	BgMusic->SetActive(true);
	if (waitTime > 0)
		co_await Seconds(waitTime);
	GoOnSignedIn();
	// Fires the click of the login button that is showing, so the question takes the same path as
	// a tap. The wish is dropped afterwards even if the waiting sign kept it from being asked.
	if (asksForAccount && !FacebookWait->popup) {
		const Object& button = FbLoginBtn->IsActive() ? *FbLoginBtn : *FbNoLoginBtn;
		button.Get<Button>()->OnClick.Fire();
	}
	asksForAccount = false;
}

// A player who is signed in may have a game on another computer.
static Routine FetchGame()
{
	PlatformFactory& platform = *PlatformFactory::Current();
	if (!platform.IsLoggedIn() || !platform.Get<PageWriter>()->ResumeAccount())
		co_return;
	// An answer that does not come is no error: after three seconds the caller goes on and looks
	// at what is there.
	const double latest = Time::Clock() + GameWait;
	co_await Until([latest] { return !DataBase::Instance()->UserId.empty() || Time::Clock() > latest; });
}

Routine Splash::ShowLogin()
{
	if (IsFirstPlay()) {
		// The policy is asked before anything is fetched for the account.
		co_await PrivacyPolicyControl::Ask();
		co_await FetchGame();
		// Asked again because FetchGame may have brought a game that is past its first play.
		if (IsFirstPlay()) {
			PlayFirstLevel();
			co_return;
		}
		// Their game has come from elsewhere, and the account with it.
		BgMusic->SetActive(true);
		ShowAccount();
	}
	ShowLoginObj->SetActive(true);
	FacebookObj->SetActive(true);
	VersionText->text = Device::Get().version;
}

void Splash::PlayFirstLevel()
{
	LevelFactory::CurrentLevel = 1;
	OnClickLeve2();
}

void Splash::OnClickLeve2()
{
	// A second tap during a change of scene would otherwise start another.
	if (DataBase::WaitLoading())
		return;
	DataBase& data = *DataBase::Instance();
	// From here on IsFirstPlay is false. LevelFactory::CurrentLevel is not set here, so the caller
	// must have chosen it.
	if (IsFirstPlay())
		data.SaveFirstLoading(1);
	data.OldPos = {-1, -1, 0};
	Leave("PlayNew");
}

// The game that goes on is the one that the player has just seen: no merge changes it under the loading screen.
void Splash::Leave(const std::string& scene)
{
	attempt.Stop();
	SplashScene->SetMapName(scene);
	SplashScene->PerformTransition();
}

void Splash::OnClickLeve(bool PlayBtnMusic)
{
	if (!DataBase::WaitLoading())
		Run(OnClickLeveWait(PlayBtnMusic));
}

// A newer version may have more levels than the one that the player has finished, or fewer.
static void FitOpenedLevel(DataBase& data)
{
	// If the last level was 200 and is now 250, a player with a score in 200 gets 201 opened and
	// saved. If 260 is open where 250 is the last, it becomes 250 in memory alone.
	const int last = BaseConfig::Instance()->maxLevel;
	if (data.openedLevel < last && data.GetLevelScore(data.openedLevel) > 0)
		data.SaveOpendedLevel(data.openedLevel + 1);
	else if (data.openedLevel > last)
		data.openedLevel = last; // the store keeps what a version with more levels has opened
}

Routine Splash::OnClickLeveWait(bool PlayBtnMusic)
{
	if (IsFirstPlay()) {
		PlayFirstLevel();
		co_return;
	}
	DataBase& data = *DataBase::Instance();
	FitOpenedLevel(data);
	// Must follow FitOpenedLevel, or the map could be that of a level this version does not have.
	data.ChooseMap = data.MapOfLevel(data.openedLevel);
	co_await NextFrame();
	Leave("LevelMap");
	if (PlayBtnMusic)
		MusicFactory::Current()->ButtonClickAudio();
}

void Splash::ShowQuitWin()
{
	WindowController::Open(Paths::Out, "CanvasH");
}

void LoadWaiting::Start()
{
	Run(Load());
}

Routine LoadWaiting::Load()
{
	if (DataBase::Instance()->LoadingOnce) {
		// Waiting for the end of each frame lets the bar be drawn between steps. With thirty
		// steps, both InitStep and SoundStep must stay below LoadingSteps, or their work would be
		// left out.
		for (int step = 0; step < LoadingSteps; step++) {
			loadbar->fill = static_cast<float>(step + 1) / LoadingSteps;
			if (step == InitStep)
				Login->GameInit();
			// The call is for its effect: it makes the service now, under the bar, and not at the
			// first sound.
			if (step == SoundStep)
				MusicFactory::Current();
			co_await EndOfFrame();
		}
	}
	// Runs on Login because this object is switched off right after.
	Login->Run(Login->ShowLogin());
	object->SetActive(false);
}
