/*
 * Starts the social service on request and passes logins, logouts and questions on to it. Init and
 * Login both go through StartService, whose callback sets IsFacebookInit. Until then nobody counts
 * as logged in, and the token and the user id come out empty.
 */
#include "app/account/PlatformFactory.h"

#include "app/account/AccountChooser.h"
#include "app/account/Sharing.h"
#include "data/settings/Keys.h"
#include "data/settings/Paths.h"
#include "data/settings/Persistent.h"
#include "platform/Device.h"

static const auto platformFactoryDescription = Describe<PlatformFactory>("PlatformFactory");

static Ref<PlatformFactory> current;

PlatformFactory* PlatformFactory::Current()
{
	return MakeOnce(current, Paths::LoadSocialManager);
}

void PlatformFactory::Awake()
{
	current = this;
}

void PlatformFactory::Init()
{
	// StartService sets IsInitCalled, so a start that Login has already asked for keeps Init from
	// starting the service again.
	if (!IsInitCalled)
		StartService([] { Device::Get().social->ReportActivation(); });
}

void PlatformFactory::StartService(std::function<void()> then)
{
	IsInitCalled = true;
	// The Ref is checked when the service answers. That also covers the callback from Login, which
	// captures a bare `this` and runs only after the check.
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

std::string PlatformFactory::GetFBUserId() const
{
	return IsLoggedIn() ? Device::Get().social->UserId() : "";
}

bool PlatformFactory::IsLoginRewarded()
{
	return Device::Get().preferences.GetInt(Keys::FacebookReward) == 1;
}

void PlatformFactory::Login(ConnectionHandler done)
{
	// When the service has to be started first, its callback calls Login a second time.
	// IsFacebookInit is set by then, so that call takes one of the first two branches.
	if (IsLoggedIn())
		done(true);
	else if (IsFacebookInit)
		Device::Get().social->LogIn(std::move(done));
	else
		StartService([this, done = std::move(done)] { Login(done); });
}

void PlatformFactory::Logout()
{
	if (!IsLoggedIn())
		return;
	Device::Get().social->LogOut();
	Get<Sharing>()->friends.clear();
}
