#pragma once

// The files of the templates. Template::Written, AllPaths and Short are defined here, too.

#include "engine/core/Reader.h"

#include <span>

namespace TemplateFiles {

bool Has(const std::string& path);
// The file in which a place of a template was written: the template itself, or one that it builds on.
std::string Origin(const std::string& path, std::span<const std::string> place);

// Forgets everything read so far.
void SetFolder(std::string folder);

} // namespace TemplateFiles
