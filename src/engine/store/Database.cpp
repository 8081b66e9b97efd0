/*
 * Every SQL statement passes through Run, which reuses a prepared statement, binds the texts,
 * gathers all cells as strings and turns SQLite's errors into a DatabaseFault. The constructor
 * checks the content and brings the table up to date before anything else can use it, and CopyFrom
 * repeats this because it replaces the content. Put stores a sum beside each value; Rows compares
 * it, while Find and FindAll return the value without looking at it.
 */
#include "engine/store/Database.h"

#include "engine/Checksum.h"

#include <fcntl.h>
#include <sqlite3.h>
#include <tuple>
#include <unistd.h>

namespace {

constexpr int kPatience = 2000; // milliseconds, for another program that reads or writes there

// A path as SQLite takes it together with options.
std::string AddressOf(const std::filesystem::path& path) {
    constexpr char kDigits[] = "0123456789abcdef";
    std::string address = "file:";
    // Escaping keeps a '?' or '%' in a path from being read as part of the address: a space, 0x20,
    // becomes "%20". The bytes are unsigned so that c >> 4 stays within the 16 digits.
    for (unsigned char c : path.string())
        if (std::isalnum(c) || c == '/')
            address += char(c);
        else
            address += {'%', kDigits[c >> 4], kDigits[c & 15]};
    return address;
}

std::string SumOf(std::string_view file, std::string_view tag, std::string_view text) {
    // The zero byte between the parts makes "ab" with "c" sum differently from "a" with "bc".
    // Without the explicit length the view would be empty.
    constexpr std::string_view kEnd("\0", 1);
    uint64_t sum = ChecksumOf(file);
    for (const std::string_view part : {kEnd, tag, kEnd, text}) sum = ChecksumOf(part, sum);
    return std::to_string(sum);
}

} // namespace

bool WaitForDisk(const std::filesystem::path& path) {
    const int file = open(path.c_str(), O_RDONLY);
    if (file < 0) return errno == ENOENT; // then there is nothing to wait for
    const bool isThere = fsync(file) == 0;
    close(file);
    return isThere;
}

Database::Database(const std::filesystem::path& path) {
    const std::string name = path.empty() ? ":memory:" : path.string();
    try {
        if (sqlite3_open(name.c_str(), &database_) != SQLITE_OK) Fail();
        sqlite3_busy_timeout(database_, kPatience);
        if (IsReadOnly()) throw DatabaseFault("it is read-only", DatabaseFault::NotWritable);
        Check();
        // The file can be written to, so that is no more than what a damaged byte in it says.
        if (IsReadOnly()) throw DatabaseFault("it says it is read-only", DatabaseFault::Damage);
        Run("PRAGMA journal_mode = WAL");
        Run("PRAGMA synchronous = NORMAL");
        // No commit stops to move the log into the main file, so the log grows until Checkpoint
        // runs or the last connection closes.
        Run("PRAGMA wal_autocheckpoint = 0");
        Run("CREATE TABLE IF NOT EXISTS saved (file TEXT NOT NULL, tag TEXT NOT NULL,"
            " value TEXT NOT NULL, PRIMARY KEY (file, tag)) WITHOUT ROWID");
        // This comes before CheckTable, which insists on the sum column.
        AddSums();
        CheckTable();
    } catch (const DatabaseFault&) {
        // A constructor that throws gets no destructor call, so the handle has to be released
        // here. SQLite usually hands one out even when opening fails.
        Close();
        throw;
    }
}

Database::~Database() { Close(); }

bool Database::IsInPlace() const {
    int hasMoved = 0;
    sqlite3_file_control(database_, "main", SQLITE_FCNTL_HAS_MOVED, &hasMoved);
    return !hasMoved;
}

void Database::Close() {
    // Statements go first: sqlite3_close refuses to close a connection that still has some.
    for (const auto& [sql, statement] : statements_) sqlite3_finalize(statement);
    sqlite3_close(database_);
}

bool Database::IsReadOnly() const { return sqlite3_db_readonly(database_, "main"); }

void Database::Check() {
    if (Run("PRAGMA quick_check(1)").at(0) != "ok")
        throw DatabaseFault("it is damaged", DatabaseFault::Damage);
}

// The first version had none.
void Database::AddSums() {
    // The first look spares an up-to-date table a write transaction. Only the second, under the
    // write lock, decides, since adding the column twice would fail.
    if (HasSums()) return;
    Begin();
    if (!HasSums()) Run("ALTER TABLE saved ADD COLUMN sum TEXT"); // another program may have
    Commit();
}

bool Database::HasSums() {
    return !Run("SELECT 1 FROM pragma_table_info('saved') WHERE name = 'sum'").empty();
}

// In a column of another type numbers would not stay as they are written, and what is not listed as
// our table would be missing in a copy. A later version may have more columns.
void Database::CheckTable() {
    // Without a matching table group_concat still gives one row, holding NULL, which Run turns
    // into an empty text. So at(0) is valid and the comparison below reports the damage.
    const std::string columns =
        Run("SELECT group_concat(name || ' ' || type) FROM pragma_table_info('saved') WHERE EXISTS"
            " (SELECT 1 FROM sqlite_schema WHERE type = 'table' AND name = 'saved'"
            " AND tbl_name = 'saved' AND sql GLOB 'CREATE TABLE saved (*')")
            .at(0);
    if (!columns.starts_with("file TEXT,tag TEXT,value TEXT,sum TEXT"))
        throw DatabaseFault("its table is damaged", DatabaseFault::Damage);
}

std::optional<std::string> Database::Find(std::string_view file, std::string_view tag) {
    const auto found = Run("SELECT value FROM saved WHERE file = ? AND tag = ?", {file, tag});
    return found.empty() ? std::nullopt : std::optional(found[0]);
}

std::map<std::string, std::string> Database::FindAll(std::string_view file) {
    std::vector<std::string> cells = Run("SELECT tag, value FROM saved WHERE file = ?", {file});
    std::map<std::string, std::string> texts;
    // The cells lie flat, as tag, value, tag, value, hence the step of two.
    for (size_t i = 0; i < cells.size(); i += 2) texts[cells[i]] = std::move(cells[i + 1]);
    return texts;
}

void Database::Put(std::string_view file, std::string_view tag, std::string_view text) {
    // The sum covers the name too, so a value that turns up under another name no longer matches.
    Run("INSERT OR REPLACE INTO saved (file, tag, value, sum) VALUES (?, ?, ?, ?)",
        {file, tag, text, SumOf(file, tag, text)});
}

// They come in the order in which SQLite looks for names, which all have to be texts.
std::vector<Database::Row> Database::Rows() {
    constexpr int kCells = 5;
    std::vector<std::string> cells =
        Run("SELECT file, tag, value, sum, typeof(file) || typeof(tag) FROM saved");
    std::vector<Row> rows;
    for (auto cell = cells.begin(); cell != cells.end(); cell += kCells) {
        const std::string sum = cell[3], sumNow = SumOf(cell[0], cell[1], cell[2]);
        // Names must rise strictly: (a, c) followed by (a, b), or by (a, c) again, marks the later
        // row as out of place. This and the sum are worked out before the cells are moved from.
        const bool isNext = rows.empty() || std::tie(rows.back().file, rows.back().tag) <
                                                std::tie(cell[0], cell[1]);
        rows.push_back({std::move(cell[0]), std::move(cell[1]), std::move(cell[2]),
                        sum.empty() ? std::nullopt : std::optional(sum == sumNow),
                        isNext && cell[4] == "texttext"});
    }
    return rows;
}

void Database::Delete(std::string_view file, std::string_view tag) {
    Run("DELETE FROM saved WHERE file = ? AND tag = ?", {file, tag});
}

void Database::Clear() { Run("DELETE FROM saved"); }

bool Database::HasFile(std::string_view file) {
    return !Run("SELECT 1 FROM saved WHERE file = ? LIMIT 1", {file}).empty();
}

void Database::DeleteFile(std::string_view file) {
    Run("DELETE FROM saved WHERE file = ?", {file});
}

// Takes the write lock at once, so what is read afterwards cannot be changed by another program
// before the commit. It waits up to kPatience and then fails as Busy.
void Database::Begin() { Run("BEGIN IMMEDIATE"); }
void Database::Commit() { Run("COMMIT"); }

void Database::Rollback() {
    if (!sqlite3_get_autocommit(database_)) Run("ROLLBACK"); // some faults have already done it
}

// First the long work, which is in nobody's way.
void Database::Checkpoint() {
    Run("PRAGMA wal_checkpoint(PASSIVE)");
    Run("PRAGMA wal_checkpoint(TRUNCATE)");
}

void Database::CopyTo(const std::filesystem::path& path) {
    // The new file is made beside the target, so that the rename stays on one file system and
    // swaps it in one step. An older leftover must go first, as VACUUM INTO refuses a file with
    // content. It also fails inside a transaction.
    std::filesystem::path fresh = path;
    fresh += ".new";
    std::filesystem::remove(fresh);
    try {
        Run("VACUUM INTO ?", {fresh.string()});
    } catch (const DatabaseFault&) {
        std::filesystem::remove(fresh); // a piece of it would fill a full disk for good
        throw;
    }
    WaitForDisk(fresh);
    std::filesystem::rename(fresh, path);
}

void Database::CopyFrom(const std::filesystem::path& path) {
    sqlite3* source = nullptr;
    const std::string address = AddressOf(path) + "?immutable=1"; // there may be no way to lock it
    constexpr int kFlags = SQLITE_OPEN_READONLY | SQLITE_OPEN_URI;
    int result = sqlite3_open_v2(address.c_str(), &source, kFlags, nullptr);
    if (sqlite3_backup* copying = sqlite3_backup_init(database_, "main", source, "main")) {
        // -1 copies all pages in one call. An error in it is reported again by
        // sqlite3_backup_finish, whose result counts.
        sqlite3_backup_step(copying, -1);
        result = sqlite3_backup_finish(copying);
    }
    sqlite3_close(source);
    if (result != SQLITE_OK) Fail();
    // The backup has replaced everything the constructor had checked, the table's columns
    // included.
    Check();
    AddSums();
    CheckTable();
}

std::vector<std::string> Database::Run(const char* sql, Texts values) {
    sqlite3_stmt* statement = Prepared(sql);
    int place = 0;
    // A view without data would bind NULL instead of an empty text. SQLITE_STATIC means that
    // SQLite keeps only the pointer, so the texts must outlive the steps below.
    for (std::string_view value : values)
        sqlite3_bind_text(statement, ++place, value.data() ? value.data() : "", int(value.size()),
                          SQLITE_STATIC);
    std::vector<std::string> cells;
    while (sqlite3_step(statement) == SQLITE_ROW)
        for (int i = 0; i < sqlite3_column_count(statement); ++i) {
            // The text is fetched before its length, since fetching may convert the cell and
            // change the byte count.
            const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement, i));
            cells.emplace_back(text ? text : "", size_t(sqlite3_column_bytes(statement, i)));
        }
    // Reset returns the error of the last step, so the loop above may end on anything but a row.
    // It also readies the statement for its next use.
    if (sqlite3_reset(statement) != SQLITE_OK) Fail();
    return cells;
}

sqlite3_stmt* Database::Prepared(const char* sql) {
    // The map keeps a view of the SQL, not a copy, so it must live as long as the database, as
    // literals do. After a failed preparation the entry stays null and is tried again next time.
    sqlite3_stmt*& statement = statements_[sql];
    if (!statement && sqlite3_prepare_v2(database_, sql, -1, &statement, nullptr) != SQLITE_OK)
        Fail();
    return statement;
}

void Database::Fail() const {
    const auto kind = [this] {
        // The low byte is the basic error code: SQLITE_BUSY_SNAPSHOT, 517, becomes 5, SQLITE_BUSY.
        switch (sqlite3_errcode(database_) & 0xff) {
        case SQLITE_CORRUPT:
        case SQLITE_NOTADB:
        case SQLITE_ERROR: // our own SQL has none: a table that it does not fit is not ours
            return DatabaseFault::Damage;
        case SQLITE_BUSY:
        case SQLITE_LOCKED:
            return DatabaseFault::Busy;
        default:
            return DatabaseFault::NotWritable;
        }
    };
    throw DatabaseFault(sqlite3_errmsg(database_), kind());
}
