/*
 * Holds every value in a map in memory and carries the differences to the StoreFile. The setters
 * and Delete change the map and note the key in `changes`; Flush writes those notes, or the whole
 * map if `allChanged` is set, and forgets them only once the write has succeeded. What the
 * constructor's reading found decides whether Flush may write at all.
 */
#include "platform/Preferences.h"

#include "engine/core/Log.h"

#include <algorithm>
#include <utility>

static constexpr int FramesBetweenTries = 60;
// Compared with a count that Frame raises: at sixty frames a second, 150 are two and a half
// seconds.
static constexpr int FramesOfPatience = 150;

Preferences::Preferences(const std::filesystem::path& file)
{
	if (file.empty())
		return;
	StoreFile::Rows rows;
	found = store.emplace(file).Read(rows);
	if (found != StoreFile::Found::Sound)
		Log::Error("The preferences cannot be read: " + store->Complaint());
	for (auto& [key, value] : rows)
		values.emplace(key, std::move(*value));
	// The first write has to replace everything, which also creates the table. Over a file found
	// `Unread`, Flush refuses, and no copy is kept either.
	allChanged = true;
	if (Flush())
		store->KeepCopy();
}

Preferences::~Preferences()
{
	if (store && Flush())
		store->KeepCopy();
}

template <class T>
const T* Preferences::Find(std::string_view key) const
{
	auto known = values.find(key);
	return known == values.end() ? nullptr : std::get_if<T>(&known->second);
}

int Preferences::GetInt(std::string_view key, int otherwise) const
{
	const int* value = Find<int>(key);
	return value ? *value : otherwise;
}

float Preferences::GetFloat(std::string_view key, float otherwise) const
{
	const float* value = Find<float>(key);
	return value ? *value : otherwise;
}

std::string Preferences::GetText(std::string_view key, std::string_view otherwise) const
{
	const std::string* value = Find<std::string>(key);
	return value ? *value : std::string(otherwise);
}

bool Preferences::Has(std::string_view key) const
{
	return values.contains(key);
}

void Preferences::Set(std::string_view key, Value value)
{
	auto known = values.find(key);
	// Values of different types are never equal here, so an int 1 over a float 1 is still a
	// change.
	if (known != values.end() && known->second == value)
		return;
	// The value is copied here because it is moved into the map below.
	if (store)
		changes.insert_or_assign(std::string(key), value);
	if (known != values.end())
		known->second = std::move(value);
	else
		values.emplace(key, std::move(value));
}

void Preferences::SetInt(std::string_view key, int value)
{
	Set(key, value);
}

void Preferences::SetFloat(std::string_view key, float value)
{
	Set(key, value);
}

void Preferences::SetText(std::string_view key, std::string_view value)
{
	Set(key, std::string(value));
}

void Preferences::Delete(std::string_view key)
{
	auto known = values.find(key);
	if (known == values.end())
		return;
	values.erase(known);
	if (store)
		changes.insert_or_assign(std::string(key), std::nullopt);
}

void Preferences::DeleteAll()
{
	values.clear();
	changes.clear();
	allChanged = store.has_value();
}

void Preferences::TakeTurns(const std::string& from, const std::string& to, std::span<const char* const> shared)
{
	const std::string away = PlaceOf(to);
	// The old map is taken out whole, so the new one can be filled during the loop. With `from`
	// "ann", `to` "bob" and "sound" shared, "coins" becomes "ann/coins", "bob/coins" becomes
	// "coins", and "sound" and "cid/coins" stay.
	for (auto& [key, value] : std::exchange(values, {})) {
		std::string place = key;
		if (key.starts_with(away))
			place.erase(0, away.size());
		else if (key.find('/') == key.npos && std::ranges::find(shared, key) == shared.end())
			place.insert(0, PlaceOf(from));
		values.emplace(std::move(place), std::move(value));
	}
	changes.clear();
	allChanged = store.has_value();
}

bool Preferences::HasPlaceOf(const std::string& player) const
{
	return std::ranges::any_of(
	    values, [place = PlaceOf(player)](const auto& row) { return row.first.starts_with(place); });
}

bool Preferences::Flush()
{
	if (found == StoreFile::Found::Unread)
		return false;
	// Without a store nothing is ever noted, so the lines below can use `store` unchecked.
	if (changes.empty() && !allChanged)
		return true;
	if (allChanged)
		changes = {values.begin(), values.end()};
	if (!store->Write(changes, allChanged)) {
		// Said once, not sixty times a second.
		if (framesRefused == 0) {
			Log::Error("The preferences cannot be written: " + store->Complaint());
			framesRefused = 1;
		}
		// Who knows what is left of the file by the time that it can be written again.
		allChanged = true;
		return false;
	}
	allChanged = false;
	framesRefused = 0;
	changes.clear();
	return true;
}

void Preferences::Frame()
{
	// The first refusal sets the count to 1; further tries come when it reaches 60, 120 and so on.
	if (framesRefused == 0 || ++framesRefused % FramesBetweenTries == 0)
		Flush();
}

bool Preferences::KeepsFailing() const
{
	return framesRefused > FramesOfPatience;
}
