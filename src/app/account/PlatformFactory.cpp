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
static constexpr float ReadAgainAfter = 30;
static Ref<PlatformFactory> current;

PlatformFactory* PlatformFactory::Current()
{
	return MakeOnce(current, Paths::LoadSocialManager);
}

void PlatformFactory::Awake()
{
	current = this;
	CopyUnseen.Listen(this, [this] { ResumeAccount(); });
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
	resuming = Run(FollowCopy(*account), Resuming);
	return true;
}

Routine PlatformFactory::FollowCopy(Cloud::Account account)
{
	while (true) {
		co_await Until([] { return !DataBase::WaitLoading(); });
		const Awaited<Cloud::Node> copy;
		Device::Get().cloud->Read("messages/" + account.id, copy);
		co_await copy.Arrival();
		DataBase& data = *DataBase::Instance();
		std::optional<Merge> merge;
		if (!copy->failed)
			merge = Account::Compare(data, account.id, copy->json, copy->json);
		// Only on the start screen does nothing show the game that would change.
		const bool mayChangeGame = Splash::current && !DataBase::WaitLoading();
		if (merge && merge->MustAsk() && mayChangeGame) {
			Splash::current->AskWhichGame(account);
			co_return;
		}
		if (merge && Account::Resume(data, *merge, mayChangeGame))
			co_return;
		co_await Seconds(ReadAgainAfter);
	}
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
