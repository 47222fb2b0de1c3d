#include "hud/GoalPicture.h"

#include "data/settings/BaseConfig.h"
#include "level/Level.h"
#include "pieces/Items.h"

namespace {

struct Look
{
	std::string_view goal;
	std::string_view made; // the name of its template begins so
	const char* picture;
};

// The first that fits a template counts.
constexpr Look Looks[] = {
    {"Angry", "AngryWall", "goals/angry-wall"},
    {"Angry", "AngryRock", "goals/angry-rock"},
    {"BlackGhost", "BlackGhost", "goals/ghost"},
    {"BlackGhost", "PurpleGhost", "goals/ghost-purple"},
    {"Skull", "Octopus", "goals/skull"},
    {"Skull", "FireSkull", "goals/skull-fire"},
    {"Skull", "InfernoSkull", "goals/skull-inferno"},
    {"Skull", "BlazeSkull", "goals/skull-blaze"},
    {"Fire", "Fire", "goals/fire"},
    {"Fire", "Inferno", "goals/inferno"},
    {"Fire", "Blaze", "goals/blaze"},
};

const Look* LookOf(int code)
{
	const std::string_view path = Items::TemplateOf(code);
	for (const Look& look : Looks)
		if (path.substr(path.rfind('/') + 1).starts_with(look.made))
			return &look;
	return nullptr;
}

} // namespace

Sprite GoalPicture(const Level& level, std::string_view goal)
{
	const BaseConfig& config = *BaseConfig::Instance();
	const Look* only = nullptr;
	for (int column = 0; column < level.Columns; column++)
		for (int row = 0; row < level.Rows; row++) {
			const Look* look = LookOf(level.Map(column, row));
			if (!look || look->goal != goal)
				continue;
			if (only && only != look)
				return config.GetTargetRes(goal);
			only = look;
		}
	return only ? Sprite(only->picture) : config.GetTargetRes(goal);
}
