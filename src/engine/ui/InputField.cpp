#include "engine/ui/InputField.h"

#include "engine/core/World.h"
#include "engine/draw/Text.h"
#include "engine/ui/Input.h"

#include <cmath>

namespace {

const auto description = Describe<InputField, Widget>("InputField")
                             .Field("Text", &InputField::text)
                             .Field("Limit", &InputField::limit)
                             .Field("DigitsOnly", &InputField::digitsOnly)
                             .Field("Interactable", &InputField::interactable)
                             .Field("Label", &InputField::label)
                             .Field("Placeholder", &InputField::placeholder)
                             .Field("OnChange", &InputField::OnChange)
                             .Field("OnEndEdit", &InputField::OnEndEdit)
                             .Operation("SetText", &InputField::SetText)
                             .Operation("BeginEdit", &InputField::BeginEdit)
                             .Operation("EndEdit", &InputField::EndEdit);

bool BeginsLetter(char byte)
{
	return (byte & 0xc0) != 0x80;
}

} // namespace

int InputField::Length(const std::string& text)
{
	int units = 0;
	for (const char byte : text)
		if (BeginsLetter(byte))
			units += static_cast<unsigned char>(byte) >= 0xf0 ? 2 : 1;
	return units;
}

void InputField::SetText(const std::string& newText)
{
	if (newText == text)
		return;
	text = newText;
	Show();
	OnChange.Fire(text);
}

void InputField::BeginEdit()
{
	if (!interactable || editing)
		return;
	editing = true;
	caretTime = 0;
	Input::WantText(true);
	Show();
}

void InputField::EndEdit()
{
	if (!editing)
		return;
	editing = false;
	Input::WantText(false);
	Show();
	OnEndEdit.Fire(text);
}

void InputField::OnPress(Vec2)
{
	touched = true;
}

void InputField::Update()
{
	const bool elsewhere = Input::Began() && !touched;
	touched = false;
	if (!editing)
		return;
	if (elsewhere) {
		EndEdit();
		return;
	}
	std::string changed = text;
	const std::string& typed = Input::Typed();
	bool ended = false;
	for (std::size_t at = 0; at < typed.size() && !ended;) {
		std::size_t next = at + 1;
		while (next < typed.size() && !BeginsLetter(typed[next]))
			next++;
		const std::string letter = typed.substr(at, next - at);
		at = next;
		if (letter == "\b") {
			while (!changed.empty() && !BeginsLetter(changed.back()))
				changed.pop_back();
			if (!changed.empty())
				changed.pop_back();
		} else if (letter == "\n" || letter == "\x1b") {
			ended = true;
		} else if (static_cast<unsigned char>(letter[0]) >= ' ' &&
		    (!digitsOnly || std::isdigit(static_cast<unsigned char>(letter[0]))) &&
		    (limit <= 0 || Length(changed + letter) <= limit)) {
			changed += letter;
		}
	}
	caretTime = typed.empty() ? caretTime + Time::RealDelta() : 0;
	const Ref<InputField> self = this;
	SetText(changed);
	if (!self || !editing)
		return;
	if (ended)
		EndEdit();
	else
		Show();
}

void InputField::Show()
{
	constexpr float blink = 1.06f;
	const bool caret = editing && std::fmod(caretTime, blink) < blink / 2;
	if (label)
		label->text = text + (caret ? "|" : "");
	if (placeholder)
		placeholder->SetActive(text.empty() && !editing);
}
