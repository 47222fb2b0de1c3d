#include "data/save/SavedGame.h"

#include "data/player/Amount.h"
#include "data/player/ScoreManager.h"
#include "data/save/GameUtil.h"
#include "data/save/ZipHelper.h"
#include "data/settings/Keys.h"
#include "engine/core/Number.h"
#include "engine/core/OutsideJson.h"

#include <algorithm>
#include <stdexcept>

// Keeps no order, so that the records of two thousand levels are read quickly.
using Found = nlohmann::json;

// In letters. No player's list comes near it.
static constexpr std::size_t LongestList = 10'000;

static std::runtime_error Wrong(std::string_view what)
{
	return std::runtime_error("The saved game is damaged: " + std::string(what));
}

// Numbers and texts stand for each other, whichever way they were written.
static std::string TextOf(const Found& value, const char* key)
{
	if (value.is_structured() || value.is_null())
		throw Wrong(std::string(key) + " is no single value");
	return value.is_string() ? value.get<std::string>() : value.dump();
}

static int NumberOf(const Found& value, const char* key)
{
	if (const std::optional<int> number = NumberIn(TextOf(value, key)))
		return *number;
	throw Wrong(std::string(key) + " is no whole number");
}

static Found ParseObject(std::string_view text, const char* what)
{
	Found json = ParseOutsideJson<Found>(text);
	if (!json.is_object())
		throw Wrong(std::string(what) + " is no JSON object");
	return json;
}

// A list, or the text of one.
static std::vector<int> NumbersOf(const Found& value, const char* key)
{
	Found list = value.is_string() ? ParseOutsideJson<Found>(value.get<std::string>()) : value;
	if (!list.is_array())
		throw Wrong(std::string(key) + " is no list");
	std::vector<int> numbers;
	for (const Found& number : list)
		numbers.push_back(NumberOf(number, key));
	return numbers;
}

// A list of records, or an object that names each by its level.
static std::vector<SavedGame::Record> RecordsOf(const Found& value)
{
	if (!value.is_structured())
		throw Wrong("level_statistics is no list");
	std::vector<SavedGame::Record> records;
	for (const Found& item : value) {
		if (item.is_null())
			continue;
		auto number = [&](const char* key) {
			if (!item.is_object() || !item.contains(key))
				throw Wrong(std::string("a level's record has no ") + key);
			return NumberOf(item.at(key), key);
		};
		SavedGame::Record record{number(Keys::level_number), number(Keys::level_score), number(Keys::level_star)};
		record.stars = std::clamp(record.stars, 0, 3);
		record.score = std::max(record.score, 0);
		if (record.level >= 1 && record.level <= ScoreManager::LastRecord)
			records.push_back(record);
	}
	return records;
}

SavedGame SavedGame::Read(std::string_view text)
{
	Found all = ParseObject(text, "the text");
	SavedGame save;
	if (all.contains(Keys::file_version))
		save.version = NumberOf(all.at(Keys::file_version), Keys::file_version);

	// Single members are newer than the packed profile beside them.
	if (save.version > 2 && all.contains(Keys::game_info)) {
		Found inner = ParseObject(Unpack(TextOf(all.at(Keys::game_info), Keys::game_info)), Keys::game_info);
		inner.update(all);
		all = std::move(inner);
	}

	for (const Profile::Field& field : Profile::Fields()) {
		if (!all.contains(field.key))
			continue;
		const Found& value = all.at(field.key);
		if (field.number)
			save.values.emplace_back(&field, SoundAmount(NumberOf(value, field.key)));
		else if (std::string list = TextOf(value, field.key); list.size() <= LongestList)
			save.values.emplace_back(&field, std::move(list));
		else
			throw Wrong(std::string(field.key) + " is too long");
	}
	if (all.contains(Keys::level_statistics))
		save.records = RecordsOf(all.at(Keys::level_statistics));
	if (all.contains(Keys::friends_list))
		save.friends = NumbersOf(all.at(Keys::friends_list), Keys::friends_list);
	if (all.contains(Keys::levelaward_statistics))
		save.levelAwards = NumbersOf(all.at(Keys::levelaward_statistics), Keys::levelaward_statistics);
	return save;
}

std::optional<int> SavedGame::Number(int Profile::*wanted) const
{
	for (const auto& [field, value] : values)
		if (field->number == wanted)
			return std::get<int>(value);
	return {};
}

// A header of 17 bytes, then one text with a number and its length in front, then an end mark.
std::string SavedGame::Unwrap(std::string_view file)
{
	constexpr std::size_t HeaderSize = 17;
	constexpr std::size_t MarkAndNumber = 5;
	constexpr char TextMark = 6;
	constexpr char EndMark = 11;
	if (file.empty() || file[0] != 0)
		return std::string(file);
	if (file.size() <= HeaderSize + MarkAndNumber || file[HeaderSize] != TextMark)
		throw Wrong("the file holds something else than one text");
	file.remove_prefix(HeaderSize + MarkAndNumber);
	// The length comes in parts of seven bits, the lowest first. All but the last have the eighth bit set.
	std::size_t length = 0;
	for (int shift = 0;; shift += 7) {
		if (file.empty() || shift > 28)
			throw Wrong("the text in the file has no length");
		auto part = static_cast<unsigned char>(file[0]);
		file.remove_prefix(1);
		length |= std::size_t(part & 0x7F) << shift;
		if (part < 0x80)
			break;
	}
	if (file.size() != length + 1 || file.back() != EndMark)
		throw Wrong("the file is cut off");
	return std::string(file.substr(0, length));
}

std::vector<int> SavedGame::ReadList(std::string_view json)
{
	return json.empty() ? std::vector<int>() : NumbersOf(ParseOutsideJson<Found>(json), "a list");
}

std::string SavedGame::ListText(const std::vector<int>& numbers)
{
	return Found(numbers).dump();
}

std::string SavedGame::Pack(std::string_view json)
{
	return GameUtil::Base64Encode(ZipHelper::GZipCompressString(json));
}

std::string SavedGame::Unpack(std::string_view packed)
{
	auto outer = GameUtil::Base64Decode(packed);
	auto json = outer ? ZipHelper::GZipDecompressString(*outer) : std::nullopt;
	if (!json)
		throw Wrong("game_info cannot be unpacked");
	return *json;
}
