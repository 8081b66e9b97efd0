// A home for the length of a test, so that nothing gets among the player's own files.
#pragma once

#include <filesystem>
#include <stdlib.h>

struct OwnHome {
    OwnHome() {
        std::string name = std::filesystem::temp_directory_path() / "home-XXXXXX";
        folder = mkdtemp(name.data());
        setenv("HOME", folder.c_str(), 1);
        unsetenv("XDG_CONFIG_HOME");
    }
    ~OwnHome() { std::filesystem::remove_all(folder); }
    OwnHome(const OwnHome&) = delete;

    std::filesystem::path folder;
};
