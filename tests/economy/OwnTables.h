#pragma once

// The data tables, for a test to change. They are as before when it ends.

#include "data/tables/JsonLoader.h"

struct OwnTables
{
	~OwnTables() { tables = before; }

	JsonLoader& tables = JsonLoader::Instance();
	const JsonLoader before = tables;
};
