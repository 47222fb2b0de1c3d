#include "LevelCheck.h"

#include "Inspection.h"

static void CheckAlone(Inspection& board)
{
	CheckSettings(board);
	if (!board.written.finished)
		return;
	CheckThings(board);
	CheckFlow(board);
	CheckGoals(board);
	CheckNeeds(board);
}

std::vector<LevelFault> CheckLevel(const WrittenLevel& written)
{
	Inspection board(written);
	CheckAlone(board);
	return board.Close(true);
}

std::vector<LevelFault> CheckLevels(const std::vector<WrittenLevel>& levels)
{
	std::vector<Inspection> boards;
	for (const WrittenLevel& written : levels)
		if (!written.to)
			CheckAlone(boards.emplace_back(written));
	CheckKin(boards);
	std::vector<LevelFault> faults;
	for (Inspection& board : boards)
		for (LevelFault& fault : board.Close(false))
			faults.push_back(std::move(fault));
	return faults;
}
