// A database with named files of tagged texts. All SQL is here, and what comes from outside is
// always bound to it, never written into it.
#pragma once

#include <filesystem>
#include <map>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

bool WaitForDisk(const std::filesystem::path& path); // until all of a file is there

struct sqlite3;
struct sqlite3_stmt;

class DatabaseFault : public std::runtime_error {
public:
    enum Kind { Damage, Busy, NotWritable };
    DatabaseFault(const char* what, Kind kind) : std::runtime_error(what), kind(kind) {}
    const Kind kind;
};

// Every operation may throw a fault. None of them waits for the disk, but where it says so.
class Database {
public:
    explicit Database(const std::filesystem::path& path); // checked as a whole; none: in memory
    ~Database();
    Database(const Database&) = delete;
    bool IsInPlace() const; // else somebody has moved it away, and what it holds is seen no more

    std::optional<std::string> Find(std::string_view file, std::string_view tag);
    std::map<std::string, std::string> FindAll(std::string_view file); // by their tags
    void Put(std::string_view file, std::string_view tag, std::string_view text);
    struct Row {
        std::string file, tag, text;
        std::optional<bool> isSound; // as it was put there; unknown from before there were sums
        bool isInPlace = true;       // else neither it nor its neighbours are found by their names
    };
    std::vector<Row> Rows();
    void Delete(std::string_view file, std::string_view tag);
    void Clear();
    bool HasFile(std::string_view file);
    void DeleteFile(std::string_view file);

    void Begin(); // until then, each change is kept by itself
    void Commit();
    void Rollback();

    // Takes in what SQLite keeps beside it, where damage at its end would pass for no change at
    // all. This waits for the disk.
    void Checkpoint();
    void CopyTo(const std::filesystem::path& path); // replaces it at once or not at all
    void CopyFrom(const std::filesystem::path& path);

private:
    using Texts = std::initializer_list<std::string_view>;
    std::vector<std::string> Run(const char* sql, Texts values = {}); // cells, row by row
    sqlite3_stmt* Prepared(const char* sql);
    [[noreturn]] void Fail() const;
    void Close();
    bool IsReadOnly() const;
    void Check();
    void CheckTable();
    void AddSums();
    bool HasSums();

    sqlite3* database_ = nullptr;
    std::map<std::string_view, sqlite3_stmt*> statements_;
};
