#include "engine/store/Recovery.h"

#include "engine/Log.h"
#include "engine/store/FolderLock.h"
#include "engine/store/SavedValue.h"

#include <algorithm>
#include <set>

namespace fs = std::filesystem;

namespace {

// A name for damaged saves, which are kept.
fs::path NameAside(const SavePaths& paths) {
    fs::path aside;
    for (int number = 1; aside.empty() || fs::exists(aside); ++number)
        aside = paths.folder / ("saves.damaged-" + std::to_string(number) + ".db");
    LogError("The saves are damaged. They are set aside as " + aside.string());
    return aside;
}

void SetAside(const SavePaths& paths) {
    const fs::path aside = NameAside(paths);
    fs::rename(paths.saves, aside);
    if (fs::exists(paths.log)) fs::rename(paths.log, aside.string() + "-wal");
}

bool IsEmpty(const fs::path& file) { return fs::is_regular_file(file) && fs::file_size(file) == 0; }

void Remove(const SavePaths& paths) {
    for (const char* end : {"", "-wal", "-shm"}) fs::remove(paths.saves.string() + end);
}

void TakeCopy(const SavePaths& paths) {
    Remove(paths);
    fs::rename(paths.copy, paths.saves);
}

std::unique_ptr<Database> ReadInMemory(const fs::path& path) {
    std::error_code fault; // nobody may look into the folder
    if (!fs::exists(path, fault)) return nullptr;
    auto database = std::make_unique<Database>("");
    try {
        database->CopyFrom(path);
    } catch (const DatabaseFault& fault) {
        LogWarning(path.string() + " cannot be read: " + fault.what());
        return nullptr;
    }
    return database;
}

// What the first version has saved has no sum; a damaged text is seldom one that can be read.
bool IsSound(const Database::Row& row) {
    return row.isSound ? *row.isSound : SavedValue::FromText(row.text).has_value();
}

using Rows = std::vector<Database::Row>;
using Texts = std::map<std::pair<std::string, std::string>, std::string>;

bool AreWhole(const Rows& rows) {
    return std::ranges::all_of(
        rows, [](const Database::Row& row) { return row.isInPlace && IsSound(row); });
}

Texts SoundTextsIn(const Rows& rows) {
    Texts texts;
    for (const Database::Row& row : rows)
        if (IsSound(row)) texts[{row.file, row.tag}] = row.text;
    return texts;
}

// A whole page may be there twice, in place of another.
size_t CountValues(const Rows& rows, bool hasCopy) {
    std::set<std::pair<std::string_view, std::string_view>> names;
    for (const Database::Row& row : rows) names.emplace(row.file, row.tag);
    return hasCopy ? names.size() : rows.size();
}

// Still there, but nobody takes it for a value.
std::string Unreadable(const std::string& text) {
    return SavedValue::FromText(text) ? "damaged: " + text : text;
}

// What is damaged, or missing because its name is, comes back from the copy. All is written anew:
// every value has a sum afterwards, and is found by its name.
StoreTrouble MendValues(Database& saves, const fs::path& copyPath) {
    Rows rows = saves.Rows();
    const bool isWhole = AreWhole(rows);
    if (isWhole && std::ranges::all_of(rows, [](const auto& row) { return row.isSound == true; }))
        return StoreTrouble::None;
    Texts copied;
    if (const auto copy = isWhole ? nullptr : ReadInMemory(copyPath))
        copied = SoundTextsIn(copy->Rows());
    saves.Begin();
    rows = saves.Rows(); // another program may have saved meanwhile
    Texts texts = SoundTextsIn(rows);
    texts.merge(copied);
    const bool isLost = texts.size() < CountValues(rows, !copied.empty());
    if (isLost)
        for (const Database::Row& row : rows)
            texts.try_emplace({row.file, row.tag}, Unreadable(row.text));
    saves.Clear();
    for (const auto& [name, text] : texts) saves.Put(name.first, name.second, text);
    saves.Commit();
    if (isWhole) return StoreTrouble::None;
    return isLost ? StoreTrouble::PartLost : StoreTrouble::LastCopyOpened;
}

// Each round either opens the saves or takes a damaged file out of the way.
OpenedSaves OpenOnDisk(const SavePaths& paths) {
    fs::create_directories(paths.folder);
    const FolderLock lock(paths.folder); // what another one is just making looks damaged
    StoreTrouble trouble = StoreTrouble::None;
    while (true) {
        if (IsEmpty(paths.saves)) fs::remove(paths.saves);
        if (!fs::exists(paths.saves) && fs::exists(paths.copy)) {
            trouble =
                IsEmpty(paths.copy) ? StoreTrouble::StartedAnew : StoreTrouble::LastCopyOpened;
            TakeCopy(paths);
        }
        const bool isNew = !fs::exists(paths.saves);
        try {
            auto saves = std::make_unique<Database>(paths.saves);
            if (!AreWhole(saves->Rows())) saves->CopyTo(NameAside(paths));
            trouble = std::max(trouble, MendValues(*saves, paths.copy));
            return {std::move(saves), trouble};
        } catch (const DatabaseFault& fault) {
            if (isNew) Remove(paths); // a piece, for all of which there was no room
            if (isNew || fault.kind == DatabaseFault::Busy) throw;
            const std::unique_ptr<Database> read = ReadInMemory(paths.saves);
            const bool canRead = !fs::exists(paths.saves) || read;
            if (fault.kind != DatabaseFault::Damage && canRead) throw;
            if (read && !fs::exists(paths.copy)) read->CopyTo(paths.copy); // all of it is there
        }
        SetAside(paths);
        trouble = StoreTrouble::StartedAnew;
    }
}

OpenedSaves OpenInMemory(const SavePaths& paths) {
    std::error_code fault;
    const bool isMissing = !fs::exists(paths.saves, fault);
    std::unique_ptr<Database> saves = ReadInMemory(paths.saves);
    if (!saves) saves = ReadInMemory(paths.copy);
    if (!saves) saves = std::make_unique<Database>("");
    MendValues(*saves, paths.copy); // what is played on is saved as soon as there is room
    return {std::move(saves), StoreTrouble::CannotSave, false, isMissing};
}

} // namespace

OpenedSaves OpenSaves(const SavePaths& paths) {
    if (paths.folder.empty()) return {std::make_unique<Database>(""), StoreTrouble::None, false};
    try {
        return OpenOnDisk(paths);
    } catch (const std::exception& fault) {
        LogErrorOnce("saves",
                     "Nothing can be saved in " + paths.folder.string() + ": " + fault.what());
        return OpenInMemory(paths);
    }
}
