#include "engine/ui/InputField.h"

#include "engine/core/Letters.h"
#include "engine/core/World.h"
#include "engine/draw/Text.h"
#include "engine/ui/Input.h"

#include <cmath>

namespace {

const auto inputFieldDescription = Describe<InputField, Widget>("InputField")
                                       .Field("Text", &InputField::text)
                                       .Field("Limit", &InputField::limit)
                                       .Field("DigitsOnly", &InputField::digitsOnly)
                                       .Field("Interactable", &InputField::interactable)
                                       .Field("Label", &InputField::label)
                                       .Field("Placeholder", &InputField::placeholder)
                                       .Field("OnChange", &InputField::OnChange)
                                       .Field("OnEndEdit", &InputField::OnEndEdit)
                                       .Field("OnEnter", &InputField::OnEnter)
                                       .Operation("SetText", &InputField::SetText)
                                       .Operation("BeginEdit", &InputField::BeginEdit)
                                       .Operation("EndEdit", &InputField::EndEdit)
                                       .MayLack("Label", "Placeholder");

} // namespace

int InputField::Length(const std::string& text)
{
	int units = 0;
	for (std::size_t at = 0; at < text.size();)
		units += NextLetter(text, at) > 0xffff ? 2 : 1;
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
	const std::string& typed = Input::Typed();
	std::string changed = text;
	const bool ended = Write(typed, changed);
	caretTime = typed.empty() ? caretTime + Time::RealDelta() : 0;
	const Ref<InputField> self = this;
	SetText(changed);
	if (!self || !editing)
		return;
	if (!ended) {
		Show();
		return;
	}
	EndEdit();
	if (self && typed.find('\n') != typed.npos)
		OnEnter.Fire(text);
}

bool InputField::Write(const std::string& typed, std::string& line) const
{
	for (std::size_t at = 0; at < typed.size();) {
		const std::size_t from = at;
		const char32_t code = NextLetter(typed, at);
		const std::string letter = typed.substr(from, at - from);
		if (code == '\n' || code == '\x1b')
			return true;
		if (code == '\b') {
			while (!line.empty() && (line.back() & 0xc0) == 0x80)
				line.pop_back();
			if (!line.empty())
				line.pop_back();
		} else if (code >= ' ' && (!digitsOnly || (code >= '0' && code <= '9')) &&
		    (limit <= 0 || Length(line + letter) <= limit)) {
			line += letter;
		}
	}
	return false;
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
