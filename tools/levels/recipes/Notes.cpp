/*
 * Reads a text file whole and cuts it into logical lines, words and spans, which the readers of
 * the mix and the ingredients then interpret.
 */
#include "recipes/Notes.h"

#include <algorithm>
#include <fstream>
#include <sstream>

std::string Notes::Read(const std::string& name)
{
	const std::string path = "tools/levels/recipes/" + name;
	std::ifstream file(path);
	if (!file)
		throw std::runtime_error(path + " cannot be read");
	return {std::istreambuf_iterator<char>(file), {}};
}

std::vector<std::string> Notes::Lines(const std::string& text)
{
	std::vector<std::string> lines;
	for (std::string line : Split(text, '\n')) {
		// Comments go first, so that a line with nothing else becomes blank and does not interrupt
		// an indented continuation after it. Without a '#', find gives npos and the whole line is
		// kept.
		line.resize(std::min(line.find('#'), line.size()));
		std::ranges::replace(line, '\t', ' ');
		// An indented line at the very top has nothing to continue and starts a line of its own.
		if (line.starts_with(' ') && !lines.empty())
			lines.back() += line;
		else if (line.find_first_not_of(' ') != line.npos)
			lines.push_back(line);
	}
	return lines;
}

std::vector<std::string> Notes::Split(const std::string& text, char between)
{
	std::vector<std::string> parts;
	std::istringstream stream(text);
	// Empty parts are dropped, so several spaces in a row separate like one.
	for (std::string part; std::getline(stream, part, between);)
		if (!part.empty())
			parts.push_back(part);
	return parts;
}

std::pair<std::string, std::string> Notes::Span(const std::string& text)
{
	const std::size_t dots = text.find("..");
	if (dots == text.npos)
		return {text, text};
	return {text.substr(0, dots), text.substr(dots + 2)};
}
