#include "app/dialogs/PrivacyPolicyControl.h"

#include "app/dialogs/URLManager.h"
#include "app/windows/WindowController.h"
#include "data/player/DataBase.h"
#include "data/settings/BaseConfig.h"
#include "platform/Device.h"

static const auto description = Describe<PrivacyPolicyControl>("PrivacyPolicyControl")
                                    .Operation("PrivacyPolicyOK", &PrivacyPolicyControl::PrivacyPolicyOK)
                                    .Operation("PrivacyPolicy", &PrivacyPolicyControl::PrivacyPolicy)
                                    .Operation("TeamsService", &PrivacyPolicyControl::TeamsService);

void PrivacyPolicyControl::CheckPrivacyPolicyOK()
{
	if (BaseConfig::Instance()->PrivacyPolicyOK != 1 && DataBase::Instance()->openedLevel <= 1)
		WindowController::Open(Paths::PrivacyPolicy, "CanvasH");
}

void PrivacyPolicyControl::PrivacyPolicyOK()
{
	BaseConfig::Instance()->PrivacyPolicyOK = 1;
	Device::Get().preferences.SetInt(Keys::privacy_policy, 1);
}

void PrivacyPolicyControl::PrivacyPolicy()
{
	Device::Get().links->Open(URLManager::Instance().PrivacyPolicyURL);
}

void PrivacyPolicyControl::TeamsService()
{
	Device::Get().links->Open(URLManager::Instance().TermsOfServiceURL);
}
