#include "platform/Preferences.h"

#include "engine/core/Log.h"

#include <sqlite3.h>

Preferences::Preferences(const std::filesystem::path& file)
{
	if (!file.empty())
		Open(file);
}

Preferences::~Preferences()
{
	Flush();
}

void Preferences::Closer::operator()(sqlite3* open) const
{
	sqlite3_close(open);
}

void Preferences::Closer::operator()(sqlite3_stmt* statement) const
{
	sqlite3_finalize(statement);
}

template <class T>
const T* Preferences::Find(std::string_view key) const
{
	auto found = values.find(key);
	return found == values.end() ? nullptr : std::get_if<T>(&found->second);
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
	auto found = values.find(key);
	if (found != values.end() && found->second == value)
		return;
	if (store)
		changes.insert_or_assign(std::string(key), value);
	if (found != values.end())
		found->second = std::move(value);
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
	auto found = values.find(key);
	if (found == values.end())
		return;
	values.erase(found);
	if (store)
		changes.insert_or_assign(std::string(key), std::nullopt);
}

void Preferences::DeleteAll()
{
	values.clear();
	changes.clear();
	wiped = store != nullptr;
}

bool Preferences::Flush()
{
	if (changes.empty() && !wiped)
		return true;
	if (!WriteChanges()) {
		// The changes stay noted. Said once, not sixty times a second.
		if (!refused)
			Log::Error(std::string("Preferences cannot be written, the next frame tries again: ") +
			    sqlite3_errmsg(store.get()));
		refused = true;
		Run("ROLLBACK");
		return false;
	}
	refused = false;
	wiped = false;
	changes.clear();
	return true;
}

bool Preferences::WriteChanges()
{
	if (!Run("BEGIN IMMEDIATE") || (wiped && !Run("DELETE FROM preference")))
		return false;
	for (const auto& [key, value] : changes) {
		sqlite3_stmt* statement = value ? put.get() : drop.get();
		sqlite3_bind_text(statement, 1, key.data(), int(key.size()), SQLITE_STATIC);
		if (value) {
			if (const int* number = std::get_if<int>(&*value))
				sqlite3_bind_int(statement, 2, *number);
			else if (const float* part = std::get_if<float>(&*value))
				sqlite3_bind_double(statement, 2, *part);
			else if (const std::string* text = std::get_if<std::string>(&*value))
				sqlite3_bind_text(statement, 2, text->data(), int(text->size()), SQLITE_STATIC);
		}
		bool done = sqlite3_step(statement) == SQLITE_DONE;
		sqlite3_reset(statement);
		if (!done)
			return false;
	}
	return Run("COMMIT");
}

Preferences::Statement Preferences::Prepare(const char* text)
{
	sqlite3_stmt* statement = nullptr;
	sqlite3_prepare_v2(store.get(), text, -1, &statement, nullptr);
	return Statement(statement);
}

bool Preferences::Run(const char* text)
{
	return sqlite3_exec(store.get(), text, nullptr, nullptr, nullptr) == SQLITE_OK;
}

void Preferences::Open(const std::filesystem::path& file)
{
	// A store that no longer is one is put aside, not overwritten; anything else that goes wrong leaves it alone.
	for (int attempt = 0; attempt < 2; ++attempt) {
		sqlite3* opened = nullptr;
		sqlite3_open(file.c_str(), &opened);
		store.reset(opened);
		sqlite3_busy_timeout(opened, 200);
		// In this mode a killed process costs nothing, and a power cut at most the last moments, never the store.
		bool good = Run("PRAGMA journal_mode = WAL") && Run("PRAGMA synchronous = NORMAL") &&
		    Run("CREATE TABLE IF NOT EXISTS preference (key TEXT PRIMARY KEY, value) WITHOUT ROWID");
		if (good) {
			put = Prepare("INSERT INTO preference VALUES (?1, ?2) ON CONFLICT DO UPDATE SET value = ?2");
			drop = Prepare("DELETE FROM preference WHERE key = ?1");
			good = put && drop && Load();
		}
		if (good)
			return;

		int error = sqlite3_errcode(store.get());
		Log::Error("The preferences in " + file.string() + " cannot be read: " + sqlite3_errmsg(store.get()));
		put.reset();
		drop.reset();
		store.reset();
		values.clear();
		if (error != SQLITE_CORRUPT && error != SQLITE_NOTADB)
			return;
		for (const char* part : {"", "-wal", "-shm"}) {
			std::error_code ignored;
			std::filesystem::rename(file.string() + part, file.string() + ".broken" + part, ignored);
		}
	}
}

bool Preferences::Load()
{
	Statement all = Prepare("SELECT key, value FROM preference");
	int step = SQLITE_ERROR;
	while (all && (step = sqlite3_step(all.get())) == SQLITE_ROW) {
		auto text = [&](int column) {
			const char* start = reinterpret_cast<const char*>(sqlite3_column_text(all.get(), column));
			return std::string(start ? start : "", std::size_t(sqlite3_column_bytes(all.get(), column)));
		};
		Value value;
		switch (sqlite3_column_type(all.get(), 1)) {
		case SQLITE_INTEGER:
			value = sqlite3_column_int(all.get(), 1);
			break;
		case SQLITE_FLOAT:
			value = float(sqlite3_column_double(all.get(), 1));
			break;
		default:
			value = text(1);
		}
		values.insert_or_assign(text(0), std::move(value));
	}
	return step == SQLITE_DONE;
}
