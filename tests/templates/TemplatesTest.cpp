// Every template of the game, read and made once: whatever it names must exist.

#include "engine/core/Log.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"

#include <gtest/gtest.h>
#include <set>
#include <string>

TEST(Templates, EveryOneCanBeMade)
{
	World world;
	std::set<std::string> faults; // one in a base is told for each that builds on it
	Log::Listen([&](char severity, const std::string& text) {
		if (severity == 'E')
			faults.insert(text);
	});
	// Under a hidden parent nothing wakes, so that only the template itself is tried.
	Object* cupboard = Object::Make("cupboard", nullptr, false);
	const auto paths = Template::AllPaths();
	for (const std::string& path : paths) {
		if (Object* made = Template(path).Make(cupboard))
			made->Destroy();
		world.Frame();
	}
	Log::Listen(nullptr);
	for (const std::string& fault : faults)
		ADD_FAILURE() << fault;
	EXPECT_GT(paths.size(), 10u);
}
