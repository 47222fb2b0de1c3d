/*
 * Passes on the version settings that the build defines as macros, and recognises a testers'
 * version by its third field.
 */
#include "platform/Build.h"

#include "engine/core/Number.h"

std::string Build::Version()
{
	return GAME_VERSION;
}

int Build::VersionCode()
{
	return GAME_VERSION_CODE;
}

int Build::DebugNumber()
{
	return GAME_DEBUG_NUMBER;
}

bool Build::IsDebugVersion(std::string_view version)
{
	// Cuts off two fields: "1.2.34" leaves "34", while "1.2" has no third and is refused.
	for (int field = 0; field < 2; field++) {
		const std::size_t dot = version.find('.');
		if (dot == version.npos)
			return false;
		version.remove_prefix(dot + 1);
	}
	return NumberIn(version.substr(0, version.find('.'))) == DebugNumber();
}
