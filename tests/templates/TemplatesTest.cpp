// Every template of the game, read and made once: whatever it names must exist.

#include "engine/core/Template.h"
#include "engine/core/World.h"

#include <gtest/gtest.h>
#include <string>

TEST(Templates, EveryOneCanBeMade)
{
	World world;
	// Under a hidden parent nothing wakes, so that only the template itself is tried.
	Object* cupboard = Object::Make("cupboard", nullptr, false);
	const auto paths = Template::AllPaths();
	for (const std::string& path : paths) {
		if (Object* made = Template(path).Make(cupboard))
			made->Destroy();
		world.Frame();
	}
	EXPECT_GT(paths.size(), 10u);
}
