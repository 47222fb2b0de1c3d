/*
 * Reads and changes the player's challenge records, which live in DataBase; the table only tells
 * which ids to list. The questions work on a record the caller has already found, while the two
 * updates look it up by id, change it in place and save at once. An unknown id changes and saves
 * nothing.
 */
#include "economy/events/challenges/Challenges.h"

#include "data/player/DataBase.h"
#include "data/tables/JsonLoader.h"

#include <algorithm>

const HardLevel* Challenges::Find(int id)
{
	return DataBase::Instance()->hardLevels.Find(id);
}

std::vector<int> Challenges::GetHardLevelShowId()
{
	std::vector<int> ids;
	for (const auto& [id, row] : JsonLoader::Instance().HardLevelDict)
		if (Find(id))
			ids.push_back(id);
	return ids;
}

std::string Challenges::GetHardLevelPro()
{
	const std::vector<int> ids = GetHardLevelShowId();
	// Find needs no null test here, as the list holds only ids that have a record.
	const auto isUnlocked = [](int id) { return IsUnlocked(*Find(id)); };
	const auto isTaken = [&](int id) { return isUnlocked(id) && Find(id)->isGet != 0; };
	// One unlocked challenge brings all into the total: with 5 listed, 2 unlocked and 1 chest
	// taken it reads "1/5".
	const std::size_t all = std::ranges::any_of(ids, isUnlocked) ? ids.size() : 0;
	return std::to_string(std::ranges::count_if(ids, isTaken)) + "/" + std::to_string(all);
}

bool Challenges::IsUnlocked(const HardLevel& challenge)
{
	return DataBase::Instance()->openedLevel >= challenge.OpenLevel;
}

int Challenges::Position(const HardLevel& challenge)
{
	// Searches from the end for the last level with stars: 3, 1, 0 gives 2, and all zeros give 0.
	// A gap before it counts as passed.
	std::size_t passed = challenge.star.size();
	while (passed > 0 && challenge.star[passed - 1] == 0)
		passed--;
	return static_cast<int>(passed);
}

bool Challenges::IsChestReady(const HardLevel& challenge)
{
	// Only the last level's stars matter, not those before it.
	return challenge.star.back() > 0 && challenge.isGet == 0;
}

void Challenges::UpdateHardLevelData(int id, int starIndex, int starNum)
{
	DataBase& data = *DataBase::Instance();
	if (HardLevel* challenge = data.hardLevels.Find(id)) {
		// An index outside the list, a negative one too, makes `at` throw before anything is
		// saved.
		challenge->star.at(static_cast<std::size_t>(starIndex)) = starNum;
		data.SaveHardLevelData();
	}
}

void Challenges::UpdateHardLevelIsGet(int id)
{
	DataBase& data = *DataBase::Instance();
	if (HardLevel* challenge = data.hardLevels.Find(id)) {
		challenge->isGet = 1;
		data.SaveHardLevelData();
	}
}
