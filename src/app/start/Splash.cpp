#include "app/start/Splash.h"

#include "app/sound/MusicFactory.h"
#include "app/start/SceneJumpController.h"
#include "app/testers/AutoTestFactory.h"
#include "app/windows/WindowController.h"
#include "data/player/DataBase.h"
#include "data/settings/BaseConfig.h"
#include "engine/core/Log.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "platform/Device.h"

#include <charconv>

namespace {

const auto description = Describe<Splash>("Splash")
                             .Field("ShowLoginObj", &Splash::ShowLoginObj)
                             .Field("SplashScene", &Splash::SplashScene)
                             .Field("VersionText", &Splash::VersionText)
                             .Field("BgMusic", &Splash::BgMusic)
                             .Field("LogObj", &Splash::LogObj)
                             .Operation("ShowQuitWin", &Splash::ShowQuitWin)
                             .Operation("OnClickLeve", &Splash::OnClickLeve);
const auto waitingDescription =
    Describe<LoadWaiting>("LoadWaiting").Field("Loadbar", &LoadWaiting::loadbar).Field("Login", &LoadWaiting::Login);

// A build with this number, or whose version has it as third field, is one for testers.
constexpr int DebugBuild = 900;

constexpr int LoadingSteps = 30;
constexpr int InitStep = 10;
constexpr int SoundStep = 20;

bool IsTestVersion(const std::string& version)
{
	const auto second = version.find('.', version.find('.') + 1);
	if (version.find('.') == std::string::npos || second == std::string::npos)
		return false;
	int number = 0;
	std::from_chars(version.data() + second + 1, version.data() + version.size(), number);
	return number == DebugBuild;
}

} // namespace

void Splash::Start()
{
	if (DataBase::Instance()->LoadingOnce) {
		Device& device = Device::Get();
		const int code = device.analytics->StartMonitoring([](const std::string& request) { Log::Info(request); });
		Log::Info("Performance monitoring starts: " + std::to_string(code));
		InitUMP();
	} else if (BgMusic) {
		BgMusic->SetActive(true);
	}
	Log::Info("===============Start==============");
}

void Splash::InitUMP()
{
	const auto logError = [](const std::string& error) {
		if (!error.empty())
			Log::Warning("Consent: " + error);
	};
	Device::Get().consent->Request(false, [logError](const std::string& error) {
		logError(error);
		if (error.empty())
			Device::Get().consent->ShowFormIfRequired(logError);
	});
}

void Splash::GameInit()
{
	DataBase& data = *DataBase::Instance();
	BaseConfig& config = *BaseConfig::Instance();
	data.LoadingOnce = false;
	AutoTestFactory::InitData();
	if (IsTestVersion(Device::Get().version)) {
		Device::Get().preferences.SetInt(Keys::string_selfrunlevel, 1);
		config.selfrunlevel = true;
	}
	IsFirstPlay = data.firstLoading == 0;
	if (IsFirstPlay)
		Device::Get().preferences.SetInt(Keys::is_first_login, 1);
	else if (BgMusic)
		BgMusic->SetActive(true);
	if (LogObj && config.versionDebug == DebugBuild)
		LogObj->SetActive(true);
}

void Splash::ShowLogin()
{
	if (IsFirstPlay) {
		PlayFirstLevel();
		return;
	}
	if (ShowLoginObj)
		ShowLoginObj->SetActive(true);
	if (VersionText)
		VersionText->text = Device::Get().version;
}

void Splash::PlayFirstLevel()
{
	DataBase::Instance()->SaveFirstLoading(1);
	BaseConfig::Instance()->OldPos = {-1, -1, 0};
	SplashScene->scene = "PlayNew";
	SplashScene->PerformTransition();
}

void Splash::OnClickLeve(bool PlayBtnMusic)
{
	if (!DataBase::WaitLoading())
		Run(OnClickLeveWait(PlayBtnMusic));
}

Routine Splash::OnClickLeveWait(bool PlayBtnMusic)
{
	DataBase& data = *DataBase::Instance();
	if (data.firstLoading == 0) {
		PlayFirstLevel();
		co_return;
	}
	// A newer version may have more levels than the one that the player has finished, or fewer.
	const int last = BaseConfig::Instance()->maxLevel;
	int opened = data.openedLevel;
	if (opened < last && data.GetLevelScore(opened) > 0)
		data.SaveOpendedLevel(++opened);
	else if (opened > last)
		data.SaveOpendedLevel(opened = last);
	data.FixMapNameAndLevelMaxList(opened);
	co_await NextFrame();
	SplashScene->scene = "LevelMap";
	SplashScene->PerformTransition();
	if (PlayBtnMusic)
		MusicFactory::Current()->ButtonClickAudio();
}

void Splash::ShowQuitWin()
{
	WindowController::Open(BaseConfig::Out, "CanvasH");
}

void LoadWaiting::Start()
{
	Run(Load());
}

Routine LoadWaiting::Load()
{
	if (DataBase::Instance()->LoadingOnce) {
		for (int step = 0; step < LoadingSteps; step++) {
			loadbar->fill = static_cast<float>(step + 1) / LoadingSteps;
			if (step == InitStep)
				Login->GameInit();
			if (step == SoundStep)
				MusicFactory::Current();
			co_await EndOfFrame();
		}
	}
	Login->ShowLogin();
	object->SetActive(false);
}
