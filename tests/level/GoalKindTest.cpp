/*
 * Reads goals that each have one thing wrong and expects an error that names the file, the goal
 * and the fault.
 */
#include "level/GoalKind.h"

#include <gmock/gmock.h>

TEST(GoalKind, AWrongRowIsRefusedByName)
{
	// Only a part of the message must agree. A row without a picture is refused like one whose
	// picture is "".
	const std::pair<const char*, const char*> cases[] = {
	    {R"({"picture": "goals/crate", "fligth": 1})", R"(goals.json: Crate: unknown word "fligth")"},
	    {R"({"picture": "goals/crate", "flight": "long"})", "goals.json: Crate: "},
	    {R"({"picture": "goals/crates"})", R"(goals.json: Crate: there is no picture "goals/crates")"},
	    {R"({"flight": 1})", R"(goals.json: Crate: there is no picture "")"},
	};
	for (const auto& [row, message] : cases)
		EXPECT_THAT([row] { GoalKind::Read(R"({"Crate": )" + std::string(row) + "}"); },
		    testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr(message)));
}
