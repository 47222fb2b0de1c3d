#pragma once

// Where a phone shows the social network's own page, a desktop shows this window: the player names an account, or
// chooses one that was used here before. However else it closes, nobody hears of it.

#include "engine/core/Component.h"

#include <string>
#include <vector>

class Button;
class InputField;

class AccountChooser : public Component
{
public:
	Ref<InputField> NameEdit;
	Ref<Button> OkBtn;
	std::vector<Ref<Object>> KnownBtns;

	// For Social::Start, which calls it when somebody signs in.
	static void Ask(std::vector<std::string> known, std::function<void(std::string name)> answer);

	void Choose(int button);
	void OkClick();

	void Update() override;

private:
	std::string TypedName() const;

	std::vector<std::string> known;
	std::function<void(std::string)> answer;
};
