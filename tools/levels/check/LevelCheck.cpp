#include "LevelCheck.h"

#include "Inspection.h"

std::vector<LevelFault> CheckLevels(const std::vector<WrittenLevel>& levels)
{
	std::vector<Inspection> boards;
	for (const WrittenLevel& written : levels)
		if (!written.to) {
			Inspection& board = boards.emplace_back(written);
			CheckSettings(board);
			CheckThings(board);
			CheckFlow(board);
			CheckGoals(board);
			CheckNeeds(board);
		}
	CheckKin(boards);
	std::vector<LevelFault> faults;
	for (Inspection& board : boards)
		for (LevelFault& fault : board.Close())
			faults.push_back(std::move(fault));
	return faults;
}
