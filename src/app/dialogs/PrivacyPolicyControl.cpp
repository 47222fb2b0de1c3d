#include "app/dialogs/PrivacyPolicyControl.h"

#include "app/dialogs/URLManager.h"
#include "app/windows/WindowController.h"
#include "data/settings/Choices.h"
#include "data/settings/Paths.h"
#include "platform/Device.h"

static const auto privacyPolicyControlDescription =
    Describe<PrivacyPolicyControl>("PrivacyPolicyControl")
        .Operation("PrivacyPolicyOK", &PrivacyPolicyControl::PrivacyPolicyOK)
        .Operation("PrivacyPolicy", &PrivacyPolicyControl::PrivacyPolicy)
        .Operation("TeamsService", &PrivacyPolicyControl::TeamsService);

Routine PrivacyPolicyControl::Ask()
{
	if (Choices::PrivacyPolicyOK == 1)
		co_return;
	const Ref<WindowController> form = WindowController::Open(Paths::PrivacyPolicy, "CanvasH");
	co_await Until([&form] { return !form; });
}

void PrivacyPolicyControl::PrivacyPolicyOK()
{
	Choices::PrivacyPolicyOK = 1;
}

static void Read(const std::string& address, const char* text)
{
	if (address.empty())
		WindowController::Open(text, "CanvasH");
	else
		Device::Get().links->Open(address);
}

void PrivacyPolicyControl::PrivacyPolicy()
{
	Read(URLManager::Instance().PrivacyPolicyURL, "UI/LogIn/PrivacyText");
}

void PrivacyPolicyControl::TeamsService()
{
	Read(URLManager::Instance().TermsOfServiceURL, "UI/LogIn/TermsText");
}
