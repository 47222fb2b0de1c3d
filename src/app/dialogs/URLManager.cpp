#include "app/dialogs/URLManager.h"

#include "data/settings/Persistent.h"
#include "platform/Device.h"

static const auto uRLManagerDescription = Describe<URLManager>("URLManager")
                                              .Field("GooglePlusURL", &URLManager::GooglePlusURL)
                                              .Field("PrivacyPolicyURL", &URLManager::PrivacyPolicyURL)
                                              .Field("TermsOfServiceURL", &URLManager::TermsOfServiceURL)
                                              .Field("Email", &URLManager::Email)
                                              .Field("EmailLevelTest", &URLManager::EmailLevelTest);

static Ref<URLManager> current;

const URLManager& URLManager::Instance()
{
	static const URLManager whileQuitting;
	const URLManager* addresses = MakeOnce(current, "Logic/Base/URLManager");
	return addresses ? *addresses : whileQuitting;
}

void URLManager::Awake()
{
	current = this;
}

void URLManager::OpenStore()
{
	Device::Get().links->Open(Instance().GooglePlusURL);
}

void URLManager::OpenMail(const std::string& body)
{
	Device::Get().links->Open(Links::Mail(Instance().Email, Instance().EmailSubject, body));
}
