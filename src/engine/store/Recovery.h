// Opens the saves, whatever state they are in.
#pragma once

#include "engine/store/Database.h"
#include "engine/store/Store.h"

struct SavePaths {
    explicit SavePaths(const std::filesystem::path& folder)
        : folder(folder), saves(folder / "saves.db"), log(folder / "saves.db-wal"),
          copy(folder / "saves.copy.db") {}
    const std::filesystem::path folder, saves;
    const std::filesystem::path log; // where SQLite keeps the newest changes
    const std::filesystem::path copy;
};

struct OpenedSaves {
    std::unique_ptr<Database> database;
    StoreTrouble trouble = StoreTrouble::None;
    bool isOnDisk = true;   // else kept in memory
    bool isMissing = false; // kept there because the folder was gone, which may come back
};
OpenedSaves OpenSaves(const SavePaths& paths);
