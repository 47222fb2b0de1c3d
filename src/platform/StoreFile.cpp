/*
 * Keeps keys and values in one SQLite table. Read opens a read-only connection for the moment,
 * turns to the good copy if the file is damaged, and moves the damaged one out of the way. Write
 * opens a second connection at its first call and keeps it until a write fails. KeepCopy works
 * through that connection, so it belongs after a successful Write.
 */
#include "platform/StoreFile.h"

#include <sqlite3.h>

namespace fs = std::filesystem;

namespace {

// ReadFrom measures the file's length by this, so it must agree with the `page_size` set in Open.
constexpr std::uintmax_t PageSize = 4096;
constexpr const char* GoodCopy = ".good";
constexpr const char* AllRows = "SELECT key, value FROM preference";
// `value` has no declared type, so SQLite keeps numbers and texts as they were bound, and ValueOf
// can tell them apart.
constexpr const char* EmptyTable =
    "CREATE TABLE IF NOT EXISTS preference (key TEXT PRIMARY KEY, value) WITHOUT ROWID; DELETE FROM preference";

using Statement = std::unique_ptr<sqlite3_stmt, decltype(&sqlite3_finalize)>;

// Null if the text cannot be prepared, for instance because the table is missing; ReadFrom uses
// that as a test.
Statement Prepare(sqlite3* store, const char* text)
{
	sqlite3_stmt* statement = nullptr;
	sqlite3_prepare_v2(store, text, -1, &statement, nullptr);
	return {statement, sqlite3_finalize};
}

bool Run(sqlite3* store, const char* text)
{
	return sqlite3_exec(store, text, nullptr, nullptr, nullptr) == SQLITE_OK;
}

std::string TextOf(const Statement& row, int column)
{
	const char* start = reinterpret_cast<const char*>(sqlite3_column_text(row.get(), column));
	// The length comes from SQLite, not from a terminator, so a text may hold zero bytes. The text
	// must be fetched before its length, as fetching may convert the value.
	return {start ? start : "", std::size_t(sqlite3_column_bytes(row.get(), column))};
}

StoreFile::Value ValueOf(const Statement& row, int column)
{
	switch (sqlite3_column_type(row.get(), column)) {
	case SQLITE_INTEGER:
		return sqlite3_column_int(row.get(), column);
	case SQLITE_FLOAT:
		return float(sqlite3_column_double(row.get(), column));
	default:
		return TextOf(row, column);
	}
}

// SQLITE_STATIC makes no copy of the text, so the value must stay alive and unchanged until the
// statement has run.
void Bind(const Statement& statement, int place, const StoreFile::Value& value)
{
	if (const int* number = std::get_if<int>(&value))
		sqlite3_bind_int(statement.get(), place, *number);
	else if (const float* part = std::get_if<float>(&value))
		sqlite3_bind_double(statement.get(), place, *part);
	else if (const std::string* text = std::get_if<std::string>(&value))
		sqlite3_bind_text(statement.get(), place, text->data(), int(text->size()), SQLITE_STATIC);
}

bool ReadRows(sqlite3* store, StoreFile::Rows& rows)
{
	const Statement all = Prepare(store, AllRows);
	int step = all ? sqlite3_step(all.get()) : SQLITE_ERROR;
	for (; step == SQLITE_ROW; step = sqlite3_step(all.get()))
		rows.insert_or_assign(TextOf(all, 0), ValueOf(all, 1));
	// Anything but SQLITE_DONE means that the rows ended early; those already read are still in
	// `rows`, and ReadFrom clears them.
	return step == SQLITE_DONE;
}

bool WriteRows(sqlite3* store, const StoreFile::Rows& rows)
{
	const Statement put = Prepare(store, "INSERT OR REPLACE INTO preference VALUES (?1, ?2)");
	const Statement drop = Prepare(store, "DELETE FROM preference WHERE key = ?1");
	if (!put || !drop)
		return false;
	for (const auto& [key, value] : rows) {
		const Statement& statement = value ? put : drop;
		sqlite3_bind_text(statement.get(), 1, key.data(), int(key.size()), SQLITE_STATIC);
		if (value)
			Bind(statement, 2, *value);
		if (sqlite3_step(statement.get()) != SQLITE_DONE)
			return false;
		// A statement that has run takes new values only after a reset. Without it, binding the
		// next row would fail.
		sqlite3_reset(statement.get());
	}
	return true;
}

std::uintmax_t SizeOf(const fs::path& file)
{
	std::error_code error;
	const std::uintmax_t size = fs::file_size(file, error);
	return error ? 0 : size;
}

// Also where nobody may look whether it is.
bool MayExist(const fs::path& file)
{
	std::error_code error;
	return fs::exists(file, error) || error;
}

std::string AddressOf(const fs::path& file)
{
	// In an address a '?' begins the parameters, a '#' the fragment and a '%' a code. "a?b"
	// becomes "file:a%3fb", so that only the parameters added by ReadFrom count.
	static const std::map<char, std::string> codes = {{'%', "%25"}, {'?', "%3f"}, {'#', "%23"}};
	std::string address = "file:";
	for (const char letter : file.string())
		address += codes.contains(letter) ? codes.at(letter) : std::string(1, letter);
	return address;
}

} // namespace

void StoreFile::Closer::operator()(sqlite3* open) const
{
	// SQLite does not close a connection that still has statements. Those in this file are
	// therefore declared after their connection, or are gone before it is reset.
	sqlite3_close(open);
}

// Behind a link, the journal lies beside the real file.
StoreFile::StoreFile(const fs::path& place) : file(place)
{
	std::error_code error;
	if (fs::path real = fs::canonical(place, error); !error)
		file = std::move(real);
}

StoreFile::Found StoreFile::Read(Rows& rows)
{
	// Without a good copy, an empty file is a first start that was cut short.
	const bool hasCopy = MayExist(Beside(GoodCopy));
	std::error_code error;
	if (!hasCopy && (!MayExist(file) || fs::file_size(file, error) == 0))
		return Found::Sound;

	// A missing file gets this far only if there is a good copy, and then counts as damaged.
	const Reading reading = MayExist(file) ? ReadFrom(file, rows) : Reading::Damaged;
	if (reading != Reading::Damaged)
		return reading == Reading::Done ? Found::Sound : Found::Unread;
	// Reading the copy may overwrite the complaint, but the caller is to hear what was wrong with
	// the file itself.
	const std::string damage = complaint;
	const bool restored = hasCopy && ReadFrom(Beside(GoodCopy), rows) == Reading::Done;
	complaint = damage;
	// A damaged file that cannot be moved counts as `Unread`, even if the copy was read, because
	// the next write would go over it.
	if (!PutAside())
		return Found::Unread;
	return restored ? Found::Restored : Found::Lost;
}

std::string StoreFile::Glance(const fs::path& file, const std::string& key)
{
	sqlite3* opened = nullptr;
	sqlite3_open_v2(file.c_str(), &opened, SQLITE_OPEN_READONLY, nullptr);
	const Connection reader(opened);
	const Statement find = Prepare(opened, "SELECT value FROM preference WHERE key = ?1");
	sqlite3_bind_text(find.get(), 1, key.data(), int(key.size()), SQLITE_STATIC);
	return find && sqlite3_step(find.get()) == SQLITE_ROW ? TextOf(find, 0) : "";
}

// Takes no lock and leaves no trace, so that neither a full disk nor another program stands in its way.
StoreFile::Reading StoreFile::ReadFrom(const fs::path& from, Rows& rows)
{
	// What a killed process wrote last lies in the journal, and so may a page that is cut short in the file.
	const bool hasJournal = SizeOf(from.string() + "-wal") > 0;
	// With `immutable=1` SQLite takes no locks but also ignores the journal, whose rows would then
	// be missing. `unix-none` takes no locks either and does read it.
	const std::string address = AddressOf(from) + (hasJournal ? "?vfs=unix-none" : "?immutable=1");
	sqlite3* opened = nullptr;
	const int opening = sqlite3_open_v2(address.c_str(), &opened, SQLITE_OPEN_READONLY | SQLITE_OPEN_URI, nullptr);
	// Owned before the result is looked at, since SQLite may hand out a connection that has to be
	// closed even when opening fails.
	const Connection reader(opened);
	const auto failure = [&](Reading reading, const std::string& why) {
		complaint = from.string() + ": " + why;
		rows.clear();
		return reading;
	};
	if (opening != SQLITE_OK)
		return failure(Reading::Refused, sqlite3_errmsg(opened));
	// 12288 bytes are three whole pages; 10000 leave 1808 over, so without a journal that file is
	// damaged.
	if (SizeOf(from) == 0 || (!hasJournal && SizeOf(from) % PageSize != 0))
		return failure(Reading::Damaged, "the file is cut short");

	// Otherwise closing the last connection could move the journal into the file. Exclusive
	// locking, set before the first access, lets SQLite read the journal without a "-shm" file.
	sqlite3_db_config(opened, SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, nullptr);
	Run(opened, "PRAGMA locking_mode = EXCLUSIVE");
	const Statement check = Prepare(opened, "PRAGMA quick_check");
	if (check && sqlite3_step(check.get()) == SQLITE_ROW) {
		if (TextOf(check, 0) != "ok")
			return failure(Reading::Damaged, TextOf(check, 0));
		// A first start that was cut short has no table yet.
		const bool isNew = !MayExist(Beside(GoodCopy)) && !Prepare(opened, AllRows);
		if (isNew || ReadRows(opened, rows))
			return Reading::Done;
	}
	// Reached if the check or the rows could not be read. A missing table gives SQLITE_ERROR,
	// which is damage here because a good copy exists. Other errors, such as a failed read from
	// the disk, count as refusal, so the file stays where it is.
	const int error = sqlite3_errcode(opened);
	const bool damaged = error == SQLITE_CORRUPT || error == SQLITE_NOTADB || error == SQLITE_ERROR;
	return failure(damaged ? Reading::Damaged : Reading::Refused, sqlite3_errmsg(opened));
}

// Under a name that is still free.
bool StoreFile::PutAside() const
{
	std::error_code error;
	std::string name = ".broken";
	for (int number = 2; fs::exists(Beside(name), error); number++)
		name = ".broken" + std::to_string(number);
	// The endings follow the new name, as in ".broken-wal", so that the journal still belongs to
	// its file. The file itself goes last: after a failed step the rest are skipped, and it stays
	// in its place.
	for (const char* part : {"-wal", "-shm", ""})
		if (!error && MayExist(Beside(part)))
			fs::rename(Beside(part), Beside(name + part), error);
	return !error;
}

bool StoreFile::Open()
{
	// A run that could not write leaves journals that nobody can write.
	std::error_code ignored;
	for (const char* part : {"-wal", "-shm"})
		fs::permissions(Beside(part), fs::perms::owner_write, fs::perm_options::add, ignored);
	fs::create_directories(file.parent_path(), ignored);
	sqlite3* opened = nullptr;
	sqlite3_open(file.c_str(), &opened);
	// Kept even if opening failed, because Write still asks this connection for the message.
	store.reset(opened);
	// In this mode a killed process costs nothing, and a power cut at most the last moments, never the store.
	return Run(opened, "PRAGMA page_size = 4096; PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL");
}

bool StoreFile::Write(const Rows& rows, bool replacing)
{
	// Each step runs only if the one before it succeeded. BEGIN IMMEDIATE claims the right to
	// write at once, so another writer is noticed before a row is touched. Emptying the table
	// belongs to the same transaction, so a failure brings the old rows back.
	if ((store || Open()) && Run(store.get(), "BEGIN IMMEDIATE") && (!replacing || Run(store.get(), EmptyTable)) &&
	    WriteRows(store.get(), rows) && Run(store.get(), "COMMIT"))
		return true;
	// The message belongs to the connection and must be fetched before the reset.
	complaint = file.string() + ": " + sqlite3_errmsg(store.get());
	// Closing takes back what was begun.
	store.reset();
	return false;
}

void StoreFile::KeepCopy()
{
	const std::string fresh = Beside(".new").string();
	std::error_code ignored;
	// VACUUM INTO refuses a target that already has content, so what an interrupted copy left
	// behind must go first.
	for (const char* part : {"", "-journal"})
		fs::remove(fresh + part, ignored);
	const Statement copy = Prepare(store.get(), "VACUUM INTO ?1");
	sqlite3_bind_text(copy.get(), 1, fresh.c_str(), -1, SQLITE_STATIC);
	// The old good copy stays until the new one is complete; a failure on the way leaves it as it
	// was.
	if (sqlite3_step(copy.get()) == SQLITE_DONE)
		fs::rename(fresh, Beside(GoodCopy), ignored);
}
