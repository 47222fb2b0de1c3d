#pragma once

// The addresses outside the game that its windows open. The template Logic/Base/URLManager has them.

#include "engine/core/Component.h"

#include <string>

class URLManager : public Component
{
public:
	static const URLManager& Instance();

	std::string GooglePlusURL; // the game's page in the store
	std::string PrivacyPolicyURL;
	std::string TermsOfServiceURL;
	std::string Email;
	std::string EmailLevelTest; // for the logs of levels that testers played
	std::string EmailSubject = "Feedback";
	std::string EmailBody = "Body";

	static void OpenStore();
	static void OpenMail(const std::string& body);

	void Awake() override;
};
