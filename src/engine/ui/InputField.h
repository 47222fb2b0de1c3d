#pragma once

// A line that the player writes. A tap on it begins, Enter, the back key or a tap elsewhere ends it.

#include "engine/ui/Widget.h"

#include <optional>
#include <string>

class Layout;
class Text;

class InputField : public Widget
{
public:
	std::string text;
	// In 16-bit units, as the game's servers count: most letters are one, pictographs two. 0 for no limit.
	int limit = 0;
	bool digitsOnly = false;
	// Where it is written, and what stands there while it is empty.
	Ref<Text> label;
	Ref<Object> placeholder;
	// Lies behind the letters while all of them are marked: what is typed next takes their place.
	Ref<Layout> mark;
	// Both get the text.
	Signal OnChange;
	Signal OnEndEdit;
	// After that, if it was this key.
	Signal OnEnter;

	void SetText(const std::string& newText);
	bool IsEditing() const { return editing; } // for tests
	void BeginEdit();
	void EndEdit();

	static int Length(const std::string& text);

	bool TakesTaps() const override { return true; }
	void OnPress(Vec2 place) override;
	void OnTap() override { BeginEdit(); }
	void OnEnable() override { Show(); }
	void Update() override;
	void OnDisable() override { EndEdit(); }

private:
	// The key that has ended the line, if any.
	std::optional<char32_t> Write(const std::string& typed, std::string& line);
	bool RemoveMarked(std::string& line);
	void Show();
	bool isMarked = false;
	bool editing = false;
	// The finger came down here in this frame.
	bool touched = false;
	float caretTime = 0;
};
