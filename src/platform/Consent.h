#pragma once

// Whether the player allows personal advertising. The service knows if it has to ask, and asks with a form of its own.
// Errors come back as the service's own words; an empty text is none.

#include "platform/Answers.h"

#include <functional>
#include <string>

class Consent
{
public:
	using Done = std::function<void(std::string error)>;
	virtual ~Consent() = default;
	virtual void Request(bool underAge, Done done) = 0;
	virtual void ShowFormIfRequired(Done done) = 0;
	virtual bool CanRequestAds() const = 0;
};

class LocalConsent : public Consent
{
public:
	explicit LocalConsent(Answers& answers) : answers(answers) {}
	void Request(bool, Done done) override { Answer(requests, std::move(done)); }
	void ShowFormIfRequired(Done done) override { Answer(forms, std::move(done)); }
	bool CanRequestAds() const override { return given; }

	bool given = true;
	Reactions requests;
	Reactions forms;

private:
	void Answer(Reactions& script, Done done);
	Answers& answers;
};
