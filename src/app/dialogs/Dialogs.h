#pragma once

// The small windows that only say something: a notice, an error, "Leaving already?". DataBase opens the first two.

#include "engine/core/Component.h"

#include <string>

class LocalizedText;
class Text;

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
	void QuitGame();
};
