/*
 * Edits one line of text between BeginEdit and EndEdit. While editing, Update runs the frame's
 * typed letters and control codes through Write on a copy of the text, then gives the copy to
 * SetText, which fires OnChange only if it differs. An ending key, a press elsewhere or disabling
 * leads to EndEdit, which fires OnEndEdit; OnEnter follows only for '\n'.
 */
#include "engine/ui/InputField.h"

#include "engine/core/Letters.h"
#include "engine/core/World.h"
#include "engine/draw/Layout.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Text.h"
#include "engine/ui/Input.h"

#include <cmath>
#include <SDL_clipboard.h>

namespace {

const auto inputFieldDescription = Describe<InputField, Widget>("InputField")
                                       .Field("Text", &InputField::text)
                                       .Field("Limit", &InputField::limit)
                                       .Field("DigitsOnly", &InputField::digitsOnly)
                                       .Field("Label", &InputField::label)
                                       .Field("Placeholder", &InputField::placeholder)
                                       .Field("Mark", &InputField::mark)
                                       .Field("OnChange", &InputField::OnChange)
                                       .Field("OnEndEdit", &InputField::OnEndEdit)
                                       .Field("OnEnter", &InputField::OnEnter)
                                       .MayLack("Label", "Mark", "Placeholder");

void RemoveLastLetter(std::string& line)
{
	// In UTF-8 the bytes 10xxxxxx continue a letter, so they go first and its leading byte last:
	// c3 a9 loses a9, then c3.
	const auto isInnerByte = [](char byte) { return (byte & 0xc0) == 0x80; };
	while (!line.empty() && isInnerByte(line.back()))
		line.pop_back();
	if (!line.empty())
		line.pop_back();
}

} // namespace

int InputField::Length(const std::string& text)
{
	int units = 0;
	// NextLetter moves `at` past the letter it returns. A plain "a" and a code above 0xffff
	// together give 3.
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
	if (editing)
		return;
	editing = true;
	caretTime = 0;
	Input::WantText(true);
	const Box box = Layout::BoxOf(*object);
	const auto pixel = [this](Vec2 corner) { return Input::ToPixel(object->ToWorld(corner).Flat()); };
	Screen::WriteAt({pixel(box.from), pixel(box.to)});
	Show();
}

void InputField::EndEdit()
{
	if (!editing)
		return;
	// Cleared before any signal fires, so a listener that calls EndEdit again or disables the
	// field does not end it twice.
	editing = false;
	// What an input method has not finished yet is kept as it stands here.
	std::string line = text;
	// Has to come before WantText(false), which clears the composed text. Going through Write
	// keeps the limit and digitsOnly in force.
	Write(Input::Composed(), line);
	Input::WantText(false);
	isMarked = false;
	SetText(line);
	// SetText shows nothing new if the text is unchanged, but the caret still has to go.
	Show();
	OnEndEdit.Fire(text);
}

void InputField::OnPress(Vec2)
{
	touched = true;
}

void InputField::Update()
{
	// OnPress sets touched for a press on this field, so a press without it came down elsewhere.
	const bool elsewhere = Input::Began() && !touched;
	touched = false;
	if (!editing)
		return;
	if (elsewhere) {
		EndEdit();
		return;
	}
	const std::string& typed = Input::Typed();
	std::string line = text;
	const std::optional<char32_t> end = Write(typed, line);
	// Typing restarts the blinking, so the caret is visible right after each letter.
	caretTime = typed.empty() ? caretTime + Time::RealDelta() : 0;
	SetText(line);
	Show();
	if (!end)
		return;
	EndEdit();
	if (end == '\n')
		OnEnter.Fire(text);
}

std::optional<char32_t> InputField::Write(const std::string& typed, std::string& line)
{
	std::optional<char32_t> end;
	for (std::size_t at = 0; at < typed.size();) {
		const std::size_t from = at;
		const char32_t code = NextLetter(typed, at);
		switch (code) {
		case '\n':
		case '\x1b':
			// An input method hands over its last word behind the key that ends the line.
			end = code;
			break;
		case '\b':
			if (!RemoveMarked(line))
				RemoveLastLetter(line);
			break;
		case Input::MarkAll:
			isMarked = !line.empty();
			break;
		case Input::CopyMarked:
			if (isMarked)
				SDL_SetClipboardText(line.c_str());
			break;
		case Input::RemoveMarked:
			RemoveMarked(line);
			break;
		default:
			if (digitsOnly ? code < '0' || code > '9' : code < ' ')
				break;
			// The marked text goes before the limit is checked: with limit 5 and "abcde" marked,
			// "x" fits and leaves "x".
			RemoveMarked(line);
			if (const std::string longer = line + typed.substr(from, at - from); limit <= 0 || Length(longer) <= limit)
				line = longer;
		}
	}
	return end;
}

bool InputField::RemoveMarked(std::string& line)
{
	// The mark is used up here, so a second '\b' in the same input takes away a single letter
	// again.
	if (!std::exchange(isMarked, false))
		return false;
	line.clear();
	return true;
}

void InputField::Show()
{
	constexpr float blink = 1.06f;
	// Visible for the first 0.53 s of each 1.06 s, and hidden while the text is marked.
	const char* caret = !isMarked && std::fmod(caretTime, blink) < blink / 2 ? "|" : "";
	if (label)
		label->text = editing ? text + Input::Composed() + caret : text;
	if (placeholder)
		placeholder->SetActive(text.empty() && !editing);
	if (mark) {
		mark->object->SetActive(isMarked);
		mark->size = label->Measure(0);
	}
}
