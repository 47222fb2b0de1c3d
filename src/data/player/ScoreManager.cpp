/*
 * Keeps scores and stars in two arrays indexed by level, with a copy in the preferences. Load must
 * come before the queries, CompletePassedLevels and RestoreProgress, because these look only at
 * the arrays. The setters write array and preference together without comparing, so whoever wants
 * to keep the better value checks first.
 */
#include "data/player/ScoreManager.h"

#include "data/save/GameUtil.h"
#include "platform/Device.h"

#include <algorithm>

static std::string ScoreKey(int level)
{
	// Level 12 gives "Lv12-f". Another form would no longer find the scores already stored.
	return "Lv" + std::to_string(level) + "-f";
}

static std::string StarsKey(int level)
{
	return "Lv" + std::to_string(level) + "-x";
}

static bool HasRecord(int level)
{
	return level >= 1 && level <= ScoreManager::LastRecord;
}

void ScoreManager::Load()
{
	const Preferences& store = Device::Get().preferences;
	for (int level = 1; level <= LastRecord; ++level) {
		levelScores[level] = store.GetInt(ScoreKey(level));
		levelStars[level] = store.GetInt(StarsKey(level));
	}
}

int ScoreManager::GetBestScore(int level) const
{
	return HasRecord(level) ? levelScores[level] : 0;
}

int ScoreManager::GetLevelStars(int level) const
{
	// Must come before HasRecord, which would turn these levels into 0 stars.
	if (level > LastRecord)
		return 3;
	return HasRecord(level) ? levelStars[level] : 0;
}

void ScoreManager::SetLevelScore(int level, int score)
{
	if (HasRecord(level))
		levelScores[level] = score;
	Device::Get().preferences.SetInt(ScoreKey(level), score);
}

void ScoreManager::SetLevelStars(int level, int stars)
{
	if (HasRecord(level))
		levelStars[level] = stars;
	Device::Get().preferences.SetInt(StarsKey(level), stars);
}

void ScoreManager::ResetAll()
{
	for (int level = 1; level <= LastRecord; ++level) {
		Device::Get().preferences.Delete(ScoreKey(level));
		Device::Get().preferences.Delete(StarsKey(level));
	}
	levelScores = {};
	levelStars = {};
}

void ScoreManager::CompletePassedLevels(int openedLevel)
{
	// The newest level is not passed yet: with openedLevel 5 this covers 1 to 4.
	for (int level = 1; level < std::min(openedLevel, LastRecord + 1); ++level) {
		if (levelStars[level] > 0)
			continue;
		SetLevelStars(level, 3);
		if (levelScores[level] == 0)
			SetLevelScore(level, 1000);
	}
}

void ScoreManager::RestoreProgress(std::string_view progress, int lastLevel)
{
	for (const std::string_view item : GameUtil::Split(progress, '-')) {
		const std::vector<std::string_view> fields = GameUtil::Split(item, ',');
		if (fields.size() != 3)
			continue;
		const int level = GameUtil::DecryptInt(fields[0]);
		const int stars = GameUtil::DecryptInt(fields[1]);
		const int points = GameUtil::DecryptInt(fields[2]);
		// Checked before the level serves as an index into the arrays.
		if (level < 1 || level > std::min(lastLevel, LastRecord) || points < 1 || stars < 1 || stars > 3)
			continue;
		// Stars weigh more than points. Against 2 stars and 5000 points, 3 stars with 4000 give 3
		// and 5000, while 1 star with 9000 changes nothing.
		if (stars > levelStars[level] || (stars == levelStars[level] && points > levelScores[level])) {
			SetLevelScore(level, std::max(points, levelScores[level]));
			SetLevelStars(level, stars);
		}
	}
}
