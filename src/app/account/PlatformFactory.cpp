#include "app/account/PlatformFactory.h"

#include "app/account/Account.h"
#include "app/account/AccountChooser.h"
#include "app/account/Awaited.h"
#include "app/start/Splash.h"
#include "app/windows/WindowController.h"
#include "data/player/DataBase.h"
#include "data/save/GameUtil.h"
#include "data/settings/BaseConfig.h"
#include "data/settings/Persistent.h"
#include "platform/Device.h"

static const auto platformFactoryDescription = Describe<PlatformFactory>("PlatformFactory")
                                                   .Field("AppNamespace", &PlatformFactory::AppNamespace)
                                                   .Field("LevelPage", &PlatformFactory::LevelPage)
                                                   .Field("BoastMessage", &PlatformFactory::BoastMessage)
                                                   .Field("DigestKey", &PlatformFactory::DigestKey);

static constexpr const char* Available = "Available";
static constexpr const char* Resuming = "resuming";
static constexpr float TryAgainAfter = 10;
static Ref<PlatformFactory> current;

PlatformFactory* PlatformFactory::Current()
{
	return MakeOnce(current, Paths::LoadSocialManager);
}

void PlatformFactory::Awake()
{
	current = this;
	Run(FollowGame());
}

void PlatformFactory::Init()
{
	if (!IsInitCalled)
		StartService([] { Device::Get().social->ReportActivation(); });
}

void PlatformFactory::StartService(std::function<void()> then)
{
	IsInitCalled = true;
	Device::Get().social->Start(AccountChooser::Ask, [self = Ref(this), then = std::move(then)] {
		if (!self)
			return;
		self->IsFacebookInit = true;
		then();
	});
}

bool PlatformFactory::IsLoggedIn() const
{
	return IsFacebookInit && Device::Get().social->IsSignedIn();
}

std::string PlatformFactory::GetAccessToken() const
{
	return IsLoggedIn() ? Device::Get().social->Token() : "";
}

void PlatformFactory::Login(ConnectionHandler done)
{
	if (IsLoggedIn())
		done(true);
	else if (IsFacebookInit)
		Device::Get().social->LogIn(std::move(done));
	else
		StartService([this, done = std::move(done)] { Login(done); });
}

bool PlatformFactory::ResumeAccount()
{
	const std::optional<Cloud::Account> account = Account::Last();
	if (!account)
		return false;
	DataBase::Instance()->UserName = account->name;
	StopRoutines(Resuming);
	resuming = Run(JoinGame(*account), Resuming);
	return true;
}

Routine PlatformFactory::JoinGame(Cloud::Account account)
{
	while (true) {
		const Awaited<Cloud::Node> pages;
		Device::Get().cloud->Read("messages/" + account.id, pages);
		co_await pages.Arrival(TryAgainAfter);
		// Only on the start screen does nothing show the game that would change.
		const auto join = Splash::current && !DataBase::WaitLoading() ? Account::Join : Account::GoOn;
		if (pages && !pages->failed && join(*DataBase::Instance(), account, pages->json))
			co_return;
		co_await Seconds(TryAgainAfter);
	}
}

Routine PlatformFactory::FollowGame()
{
	while (true) {
		co_await Until([] { return DataBase::Instance()->pageIsDue && !DataBase::Instance()->UserId.empty(); });
		co_await EndOfFrame();
		const Awaited<bool> taken;
		WritePage(taken);
		co_await taken.Arrival(TryAgainAfter);
		if (taken && *taken) {
			DataBase::Instance()->lostPages.clear();
		} else {
			DataBase::Instance()->pageIsDue = true;
			co_await Seconds(TryAgainAfter);
		}
	}
}

void PlatformFactory::WritePage(std::function<void(bool taken)> done)
{
	DataBase& data = *DataBase::Instance();
	// Whenever the process dies, the disk knows what the cloud does.
	Device::Get().preferences.Flush();
	data.pageIsDue = false;
	Device::Get().cloud->Update("messages/" + data.UserId, data.PageAndCopy(), std::move(done));
}

void PlatformFactory::OnApplicationQuit()
{
	if (DataBase* data = DataBase::Instance(); data && data->pageIsDue && !data->UserId.empty())
		WritePage({});
}

bool PlatformFactory::HasAccount() const
{
	return !DataBase::Instance()->UserId.empty() || !resuming.IsOver();
}

void PlatformFactory::Logout()
{
	StopRoutines(Resuming);
	if (!IsLoggedIn())
		return;
	Device::Get().social->LogOut();
	friends.clear();
}

void PlatformFactory::InitializeFirebaseAndStart()
{
	Run(StartCloud());
}

Routine PlatformFactory::StartCloud()
{
	if (dependencyStatus != Available) {
		const Awaited<std::string> status;
		Device::Get().cloud->CheckDependencies(status);
		co_await status.Arrival();
		dependencyStatus = *status;
	}
	if (dependencyStatus == Available)
		CheckPackageUpdate();
	else
		Log::Warning("Could not resolve all Firebase dependencies: " + dependencyStatus);
}

void PlatformFactory::CheckPackageUpdate()
{
	Run(ReadNewestVersion());
}

Routine PlatformFactory::ReadNewestVersion()
{
	const Awaited<Cloud::Node> newest;
	Device::Get().cloud->Read("bundleversioncode", newest);
	co_await newest.Arrival();
	if (!newest->failed && BaseConfig::Instance()->versionDebug < GameUtil::StrToInteger(newest->json, 0))
		co_await ShowUpdate();
}

Routine PlatformFactory::ShowUpdate()
{
	co_await NextFrame();
	// On a scene that is being left the window would go with it.
	co_await Until([] { return !DataBase::WaitLoading(); });
	const Device& device = Device::Get();
	if (device.calendar.Now().Day() != device.preferences.GetInt(Keys::show_update_tips_day))
		WindowController::Open(Paths::UpdateWin, "CanvasH");
}
