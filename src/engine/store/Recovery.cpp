#include "engine/store/Recovery.h"

#include "engine/Log.h"

namespace fs = std::filesystem;

namespace {

// SQLite keeps the newest changes in a file beside the database.
fs::path Beside(const fs::path& database, const char* ending) { return database.string() + ending; }

void SetAside(const fs::path& saves) {
    fs::path aside;
    for (int number = 1; aside.empty() || fs::exists(aside); ++number)
        aside = saves.parent_path() / ("saves.damaged-" + std::to_string(number) + ".db");
    fs::rename(saves, aside);
    if (fs::exists(Beside(saves, "-wal"))) fs::rename(Beside(saves, "-wal"), Beside(aside, "-wal"));
    LogError("The saves are damaged. They are set aside as " + aside.string());
}

void TakeCopy(const SavePaths& paths) {
    for (const char* ending : {"-wal", "-shm"}) fs::remove(Beside(paths.saves, ending));
    fs::rename(paths.copy, paths.saves);
}

// Each round either opens the saves or takes a damaged file out of the way.
OpenedSaves OpenOnDisk(const SavePaths& paths) {
    fs::create_directories(paths.folder);
    StoreTrouble trouble = StoreTrouble::None;
    while (true) {
        if (fs::exists(paths.saves) && fs::file_size(paths.saves) == 0) fs::remove(paths.saves);
        if (!fs::exists(paths.saves) && fs::exists(paths.copy)) {
            TakeCopy(paths);
            trouble = StoreTrouble::LastCopyOpened;
        }
        try {
            return {std::make_unique<Database>(paths.saves), trouble};
        } catch (const DatabaseFault& fault) {
            if (!fault.isDamage) throw;
        }
        SetAside(paths.saves);
        trouble = StoreTrouble::StartedAnew;
    }
}

OpenedSaves OpenInMemory(const SavePaths& paths) {
    OpenedSaves opened{std::make_unique<Database>(""), StoreTrouble::CannotSave, false};
    try {
        if (fs::exists(paths.saves)) opened.database->CopyFrom(paths.saves);
    } catch (const std::exception& fault) {
        LogError("The saves cannot be read: " + std::string(fault.what()));
        opened.database = std::make_unique<Database>("");
    }
    return opened;
}

} // namespace

OpenedSaves OpenSaves(const SavePaths& paths) {
    if (paths.folder.empty()) return {std::make_unique<Database>(""), StoreTrouble::None, false};
    try {
        return OpenOnDisk(paths);
    } catch (const std::exception& fault) {
        LogError("Nothing can be saved in " + paths.folder.string() + ": " + fault.what());
        return OpenInMemory(paths);
    }
}
