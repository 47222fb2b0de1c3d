#include "level/Level.h"

Level::Level(int columns, int rows)
	: Columns(columns), Rows(rows), Map(columns, rows), MapTop(columns, rows), MapDown(columns, rows),
	  BlockMap(columns, rows), BlockMapTop(columns, rows), GhostMap(columns, rows), LeaveMap(columns, rows),
	  LeavesSpreadMap(columns, rows), PenguinMap(columns, rows), PenguinCoverMap(columns, rows)
{
}
