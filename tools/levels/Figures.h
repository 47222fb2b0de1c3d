#pragma once

// What can be said in numbers of many boards together: how they look, and how fair they are.

#include "catalogue/LevelText.h"
#include "play/Verdict.h"

void PrintLooks(const std::vector<WrittenLevel>& boards);

// One verdict for each board. Only boards that were laid out by hand or by the workshop are held to the limits. False
// if one of them breaks a rule that has no exceptions.
bool PrintFairness(const std::vector<WrittenLevel>& boards, const std::vector<Verdict>& verdicts);

// "61,75,80", as the command line takes it.
template <class Numbers>
std::string Listed(const Numbers& numbers)
{
	std::string text;
	for (const int number : numbers)
		text += (text.empty() ? "" : ",") + std::to_string(number);
	return text;
}
