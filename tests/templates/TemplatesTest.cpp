// Every template of the game, read and made once: whatever it names must exist.

#include "engine/Log.h"
#include "engine/Template.h"
#include "engine/World.h"

#include <gtest/gtest.h>

TEST(Templates, EveryOneCanBeMade)
{
	World world;
	std::string faults;
	Log::Listen([&](char severity, const std::string& text) { faults += severity == 'E' ? "\n" + text : ""; });
	// Under a hidden parent nothing wakes, so that only the template itself is tried.
	Object* cupboard = Object::Make("cupboard", nullptr, false);
	const auto paths = Template::AllPaths();
	for (const std::string& path : paths) {
		if (Object* made = Template(path).Make(cupboard))
			made->Destroy();
		world.Frame();
	}
	Log::Listen(nullptr);
	EXPECT_EQ(faults, "");
	EXPECT_GT(paths.size(), 10u);
}
