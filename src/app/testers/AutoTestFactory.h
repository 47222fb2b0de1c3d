#pragma once

// The settings of the test runs in which the game plays by itself: which levels, how often, and how it picks its moves.
// They are texts, as a tester types them, and live in the preferences under their names.

#include "engine/core/Notice.h"

#include <string>
#include <string_view>

// For the map, which knows how to play a range of levels by itself.
inline Notice<> TestRunWanted;

struct AutoTestFactory
{
	struct Setting
	{
		const char* name;
		const char* text; // until somebody writes another
	};
	// In the order in which the settings window shows them. Kinds of moves: five in a line, an angle of five, four in a
	// line, beside a special piece, two special pieces, three in a line.
	static constexpr Setting Levels[] = {
	    {"level_start", "1"}, {"level_end", "10"}, {"level_looptimes", "1"}, {"level_failtimes", "3"}};
	static constexpr Setting MatchTypes[] = {{"line_5_priority", "2"}, {"angle_5_priority", "3"},
	    {"line_4_priority", "4"}, {"effect_neighbor_priority", "5"}, {"effect_swap_priority", "1"},
	    {"line_3_priority", "6"}};
	static constexpr Setting MatchTypeFinds[] = {{"line_5_find", "80"}, {"angle_5_find", "88"}, {"line_4_find", "80"},
	    {"effect_neighbor_find", "10"}, {"effect_swap_find", "100"}, {"line_3_find", "70"}};
	static constexpr Setting Thresholds[] = {{"thresholdN", "10"}, {"thresholdM", "10"}, {"thresholdFind", "90"}};

	static std::string ReadString(const Setting& setting);
	// A text that is no number counts as the setting's first one.
	static int ReadNumber(const Setting& setting);
	// Takes effect at once.
	static void WriteString(const Setting& setting, std::string_view text);
	// Lets the search for moves follow the settings. Once, when the game starts.
	static void InitData();

	// A mail with a log of test runs; empty if there is no such file.
	static std::string ReportLink(const std::string& file, const std::string& mailbox);
	static void MailReport(const std::string& file, const std::string& mailbox);
	static constexpr const char* LogFile = "levelLoop.txt";
};
