// What a developer does who adds an obstacle: a template and rows in tables. And what they read after a slip.

#include "catalogue/LevelText.h"
#include "engine/core/Assets.h"
#include "HeadlessGame.h"
#include "level/CellCode.h"
#include "obstacles/blocks/Frog.h"

#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>
#include <unistd.h>

namespace {

using std::filesystem::path;

// Gives each test a throwaway asset folder whose tables and templates are real copies that may be
// written to, while the rest is only linked. The tests add rows there, have CellCode::ReadTables
// read the tables again, and look either at a level played with the new obstacle or at the message
// of the refusal. The folder in use and the tables read are shared by the whole process, so the
// destructor turns both back before it removes the copy.
class OwnTables : public testing::Test
{
protected:
	OwnTables()
	{
		std::filesystem::create_directories(folder);
		// Links do for what no test writes to. They hold from the temporary folder because usual
		// is canonical, and so absolute.
		for (const auto& entry : std::filesystem::directory_iterator(usual))
			if (entry.path().filename() != "tables" && entry.path().filename() != "templates")
				std::filesystem::create_directory_symlink(entry.path(), folder / entry.path().filename());
		for (const char* own : {"tables", "templates"})
			std::filesystem::copy(usual / own, folder / own, std::filesystem::copy_options::recursive);
		Use(folder);
	}
	~OwnTables() override
	{
		// The usual folder must be in use before the tables are read again, or later tests in this
		// process would keep this one's rows. remove_all takes away the links, not what they point
		// to.
		Use(usual);
		CellCode::ReadTables();
		std::filesystem::remove_all(folder);
	}

	static void Use(const path& assets)
	{
		Assets::SetFolder(assets);
		Template::SetFolder("");
	}

	// As the last one of a table.
	static void AddRow(const std::string& table, const std::string& row)
	{
		std::string text = Assets::Read("tables/" + table + ".json");
		// The row goes in front of the last brace: {"a": 1} becomes {"a": 1,"b": 2}. Because of
		// the comma, the table must have a row already.
		text.insert(text.rfind('}'), "," + row);
		std::ofstream(Assets::Path("tables/" + table + ".json")) << text;
	}

	// Initialised before the constructor's body runs, so it holds the folder from before Use.
	const path usual = std::filesystem::canonical(Assets::Path(""));
	// The process number keeps tests that run side by side out of each other's folder.
	const path folder = std::filesystem::temp_directory_path() / ("own-tables-" + std::to_string(getpid()));
};

TEST_F(OwnTables, AnObstacleThatIsAGoalNeedsATemplateAndThreeRows)
{
	std::ofstream(Assets::Path("templates/UI/Play/Blocks/Pumpkin.json")) << R"({"base": "UI/Play/Blocks/SoftRock",
		"components": {"Frog": {"HitLives": 2}, "CollectItemController": {"ObstacleName": "Pumpkin"}}})";
	AddRow("goals", R"("Pumpkin": {"picture": "goals/crate", "how": "IDS_COMMON_GOAL_BREAK"})");
	AddRow("items", R"("Pumpkin": {"template": "Pumpkin"})");
	AddRow("cells", R"("2199": {"item": "Pumpkin"})");
	CellCode::ReadTables();

	HeadlessGame game(1);
	game.Start(ReadLevel(R"(moves 9
		colours 6
		goals Pumpkin 2
		map
			b y r w p
			g b 2199 r y
			r r 2199 b r
			g w y p b
	)"));
	ASSERT_TRUE(game.UntilRest());
	const Level& level = *game.board->level;
	// Null for any other kind of obstacle too, so one look tells both that it stands and that it
	// is gone.
	const auto standing = [&level](int row) { return dynamic_cast<Frog*>(level.GetBlockAtLocation(2, row)); };
	const auto hidden = [&level](int row) { return level.GetJewel(2, row, true) != nullptr; };
	ASSERT_TRUE(standing(1) && standing(2));
	EXPECT_FALSE(hidden(1) || hidden(2)) << "a piece has fallen into it";

	// The template gives 2 HitLives: the first hit leaves 1, the second frees the cell and takes
	// the goal from 2 to 1. Row 2 is the upper one, so pieces can fall in from above, while row 1
	// must stay as it was.
	standing(2)->OnHit({});
	ASSERT_TRUE(game.UntilRest());
	ASSERT_TRUE(standing(2));
	EXPECT_EQ(standing(2)->HitLives, 1);
	standing(2)->OnHit({});
	ASSERT_TRUE(game.UntilRest());
	EXPECT_FALSE(standing(2));
	EXPECT_EQ(level.Goals[0].left, 1);
	EXPECT_TRUE(hidden(2)) << "its cell is free for pieces";
	EXPECT_TRUE(standing(1) && !hidden(1));
}

TEST_F(OwnTables, AWrongRowIsRefusedByName)
{
	const struct
	{
		const char *table, *row, *refusal;
	} cases[] = {
	    {"cells", R"("2199": {"item": "Pumpkin"})", R"(cells.json, "2199": there is no item "Pumpkin")"},
	    {"cells", R"("2199": {"layers": ["Chian"], "piece": "plain"})", R"("2199": there is no item "Chian")"},
	    {"cells", R"("2199": {"piece": "lime"})", R"("2199": "piece": unknown value "lime")"},
	    {"cells", R"("2199": {"piece": "plain", "color": "lime"})", R"("2199": there is no colour "lime")"},
	    {"cells", R"("2199": {"piece": "plain", "colour": "red"})", R"("2199": "colour" means nothing here)"},
	    {"cells", R"("2199": {"is": "hole"})", R"("2199": "is": unknown value "hole")"},
	    {"cells", R"("2199": {"is": "torch"})", "torches and their switches are 80 to 89"},
	    {"cells", R"("2199": {"piece": "plain", "after": 2198})", R"("2199": there is no code 2198)"},
	    {"cells", R"("2199": {})", R"("2199": it wants an item, a piece, or what it is)"},
	    {"cells", R"("20": {"piece": "plain"})", R"("20" stands there twice)"},
	    {"cells", R"("020": {"piece": "plain"})", R"("020": a code is a whole number)"},
	    {"items", R"("Pumpkin": {"template": "Pumpkin"})",
	        R"(items.json, "Pumpkin": there is no template "UI/Play/Blocks/Pumpkin")"},
	    {"items", R"("Pumpkin": {"template": "Crate", "lives": "two"})", R"("Pumpkin": "lives": )"},
	    {"items", R"("Pumpkin": {"template": "Crate", "code": 2199})", R"("Pumpkin": there is no code 2199)"},
	    {"items", R"("Pumpkin": {"template": "Crate", "gives": {"Pumpkin": 2}})", R"(counts for "Pumpkin")"},
	    {"goals", R"("Pumpkin": {"flight": 1})", R"(goals.json, "Pumpkin": it wants a picture)"},
	    {"goals", R"("Pumpkin": {"picture": "goals/crate"})", "how it is met"},
	    {"goals", R"("Pumpkin": {"picture": "goals/pumpkin"})", R"("Pumpkin": "picture": unknown sprite)"},
	    {"goals", R"("Pumpkin": {"picture": "goals/crate", "how": "IDS_COMMON_GOAL_BREAK", "fligth": 1})",
	        R"("fligth" means nothing here)"},
	    {"goals",
	        R"("Pumpkin": {"picture": "goals/crate", "how": "IDS_COMMON_GOAL_BREAK", "looks": {"Pumpkin": "goals/crate"}})",
	        "no template"},
	};
	// Each row is added alone and taken out again, so a refusal comes from that row only. The
	// first cell row is accepted in the test above, where the items have a Pumpkin too.
	for (const auto& one : cases) {
		const std::string before = Assets::Read("tables/" + std::string(one.table) + ".json");
		AddRow(one.table, one.row);
		EXPECT_THAT(
		    [] { CellCode::ReadTables(); }, testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr(one.refusal)))
		    << one.row;
		std::ofstream(Assets::Path("tables/" + std::string(one.table) + ".json")) << before;
	}
}

TEST_F(OwnTables, AnEmptyTableIsRefused)
{
	for (const std::string table : {"goals", "items", "cells"}) {
		const std::string before = Assets::Read("tables/" + table + ".json");
		std::ofstream(Assets::Path("tables/" + table + ".json")) << "{}";
		// The other two tables are whole, so the message must name the one that was emptied.
		EXPECT_THAT([] { CellCode::ReadTables(); },
		    testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr(table + ".json is empty")));
		std::ofstream(Assets::Path("tables/" + table + ".json")) << before;
	}
}

} // namespace
