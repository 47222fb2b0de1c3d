#pragma once

// The files of the templates, and what each says together with those that it builds on.

#include "engine/core/Reader.h"

#include <span>

namespace TemplateFiles {

bool Has(const std::string& path);
std::vector<std::string> AllPaths();

// What stands in a template, with all that it takes from its bases; no short words. Throws TemplateError.
Json Whole(const std::string& path);
// The file in which a place of that was written: the template itself, or one that it builds on.
std::string Origin(const std::string& path, std::span<const std::string> place);

// Forgets everything read so far.
void SetFolder(std::string folder);
void AddShortWord(std::string word, std::string component, std::string field);

} // namespace TemplateFiles
