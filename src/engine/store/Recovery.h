// Opens the saves, whatever state they are in.
#pragma once

#include "engine/store/Database.h"
#include "engine/store/Store.h"

struct SavePaths {
    explicit SavePaths(const std::filesystem::path& folder)
        : folder(folder), saves(folder / "saves.db"), copy(folder / "saves.copy.db") {}
    const std::filesystem::path folder, saves, copy;
};

struct OpenedSaves {
    std::unique_ptr<Database> database;
    StoreTrouble trouble = StoreTrouble::None;
    bool isOnDisk = true; // else kept in memory
};
OpenedSaves OpenSaves(const SavePaths& paths);
