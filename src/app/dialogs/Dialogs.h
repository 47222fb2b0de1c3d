#pragma once

// The small windows that only say something: a notice, an error, "Leaving already?".

#include "engine/core/Component.h"

#include <string>

class LocalizedText;
class Text;

// The notice window, with a text by its key or (offered) with the bare words of an error. An open one is used again.
void ErrorShow(const std::string& text, bool isKey);
// The larger one, above everything.
void ShowErrorWin(const std::string& key);

class ErrorController : public Component
{
public:
	Ref<Object> CommonObj;
	Ref<LocalizedText> CommonText;
	Ref<Object> LogErrorObj;
	Ref<Text> errorText;

	void SetCommonStr(const std::string& key);
	// Bare words, behind those that stand there already.
	void SetErrorStr(const std::string& error);
};

class ShowError : public Component
{
public:
	Ref<LocalizedText> errorText;
	void UpdateErrorText(const std::string& key);
};

class GameQuitController : public Component
{
public:
	Ref<LocalizedText> Words;

	void QuitGame();

	void Update() override;
};
