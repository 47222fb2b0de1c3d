/*
 * Reads and writes the hard levels' progress as one text, with records like "5#3:2:1#0" joined by
 * '&': id, three star counts, isGet. Read starts from the levels in JsonLoader's table and lays
 * the saved records over them. Parts it cannot read are kept as they stand, and Text writes them
 * out again.
 */
#include "data/player/HardLevel.h"

#include "data/save/GameUtil.h"

#include <algorithm>
#include <optional>

using GameUtil::Split;

// None if the part is no record.
static std::optional<HardLevel> ReadRecord(std::string_view part)
{
	const std::vector<std::string_view> fields = Split(part, '#');
	if (fields.size() != 3)
		return {};
	const std::vector<std::string_view> stars = Split(fields[1], ':');
	// -1 marks an unreadable number, as no valid field is negative.
	HardLevel record{{.Id = GameUtil::StrToInteger(fields[0], -1)}, {}, GameUtil::StrToInteger(fields[2], -1)};
	// The star count must match before the transform below, which writes into `record.star`
	// without checking its size.
	if (record.Id < 1 || record.isGet < 0 || stars.size() != record.star.size())
		return {};
	std::ranges::transform(
	    stars, record.star.begin(), [](std::string_view star) { return GameUtil::StrToInteger(star, -1); });
	return std::ranges::min(record.star) < 0 ? std::nullopt : std::optional(record);
}

bool HardLevels::Read(std::string_view saved)
{
	all.clear();
	unknown.clear();
	for (const auto& [id, row] : JsonLoader::Instance().HardLevelDict)
		all.push_back({row});
	bool changed = false;
	for (std::string_view part : Split(saved, '&')) {
		if (part.empty())
			continue;
		const std::optional<HardLevel> record = ReadRecord(part);
		if (!record) {
			unknown.emplace_back(part);
			continue;
		}
		HardLevel* known = Find(record->Id);
		// A saved level that the table lacks gets its own entry, so its progress survives.
		if (!known)
			known = &all.emplace_back(HardLevel{{record->Id}});
		known->star = record->star;
		known->isGet = record->isGet;
		// "3:1:2#0" becomes isGet 1 and makes Read return true; a single 0 among the stars
		// prevents that.
		if (!known->isGet && std::ranges::count(known->star, 0) == 0) {
			known->isGet = 1;
			changed = true;
		}
	}
	return changed;
}

std::string HardLevels::Text() const
{
	std::string text;
	auto add = [&text](const std::string& part) { text += (text.empty() ? "" : "&") + part; };
	for (const HardLevel& level : all)
		if (level.star[0] > 0 || level.isGet)
			add(std::to_string(level.Id) + "#" + std::to_string(level.star[0]) + ":" + std::to_string(level.star[1]) +
			    ":" + std::to_string(level.star[2]) + "#" + std::to_string(level.isGet));
	for (const std::string& part : unknown)
		add(part);
	return text;
}

// The pointer leads into `all`, which Read clears, so do not keep it across a Read.
HardLevel* HardLevels::Find(int id)
{
	auto found = std::ranges::find(all, id, &HardLevel::Id);
	return found == all.end() ? nullptr : &*found;
}
