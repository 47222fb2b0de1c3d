/*
 * Asks for an account name, typed or picked from known ones, and hands it to a callback. Ask opens
 * the window and stores the callback in it. Choose writes the picked name into the field and goes
 * on through OkClick, so both ways share the same trimming and check.
 */
#include "app/account/AccountChooser.h"

#include "app/windows/WindowController.h"
#include "data/settings/Paths.h"
#include "engine/draw/Layout.h"
#include "engine/draw/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"

static const auto accountChooserDescription = Describe<AccountChooser>("AccountChooser")
                                                  .Field("NameEdit", &AccountChooser::NameEdit)
                                                  .Field("OkBtn", &AccountChooser::OkBtn)
                                                  .Field("KnownBtns", &AccountChooser::KnownBtns)
                                                  .Operation("Choose", &AccountChooser::Choose)
                                                  .Operation("OkClick", &AccountChooser::OkClick);

static constexpr float RoomForAName = 120;

void AccountChooser::Ask(std::vector<std::string> known, std::function<void(std::string)> answer)
{
	WindowController* window = WindowController::Open(Paths::AccountChooser, "CanvasH");
	AccountChooser& chooser = *window->Get<AccountChooser>();
	chooser.known = std::move(known);
	chooser.answer = std::move(answer);
	// Names beyond the number of buttons are not shown. The window grows by 120 for each one
	// shown, so two names add 240.
	for (std::size_t i = 0; i < chooser.KnownBtns.size() && i < chooser.known.size(); i++) {
		chooser.KnownBtns[i]->SetActive(true);
		window->Get<Layout>()->size.y += RoomForAName;
		chooser.KnownBtns[i]->GetInChildren<Text>()->text = chooser.known[i];
	}
	if (chooser.known.empty())
		chooser.NameEdit->BeginEdit();
}

std::string AccountChooser::TypedName() const
{
	const std::string& text = NameEdit->text;
	const std::size_t first = text.find_first_not_of(' ');
	// Cuts spaces at both ends only: " Ann " has first 1 and last 3, which gives three letters.
	// Nothing but spaces gives an empty name.
	return first == text.npos ? "" : text.substr(first, text.find_last_not_of(' ') + 1 - first);
}

void AccountChooser::Update()
{
	OkBtn->SetInteractable(!TypedName().empty());
}

void AccountChooser::Choose(int button)
{
	NameEdit->SetText(known.at(static_cast<std::size_t>(button)));
	OkClick();
}

void AccountChooser::OkClick()
{
	// Checked here too, since Choose comes here without the button that Update disables.
	const std::string name = TypedName();
	if (name.empty())
		return;
	answer(name);
	Get<WindowController>()->Close();
}
