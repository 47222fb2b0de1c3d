#include "level/Level.h"

Level::Level(int columns, int rows)
    : Columns(columns), Rows(rows), Map(columns, rows, 1), MapTop(columns, rows), MapDown(columns, rows)
{
	MakeLayers();
}

void Level::MakeLayers()
{
	BlockMap = BlockMapTop = Grid<Ref<Block>>(Columns, Rows);
	GhostMap = Grid<Ref<FlyingMonster>>(Columns, Rows);
	LeaveMap = Grid<Ref<IceCubeController>>(Columns, Rows);
	LeavesSpreadMap = Grid<char>(Columns, Rows);
	PenguinMap = Grid<Ref<DinosaurController>>(Columns, Rows);
	PenguinCoverMap = Grid<PenguinLocation>(Columns, Rows);
}
