/*
 * Finds the folders for the game's data and for the player's pictures from environment variables,
 * the desktop's settings and the home folder. An empty path stands for a source that gives
 * nothing, and the next one is then tried. Folders are only named here, not created.
 */
#include "engine/store/UserFolder.h"

#include <cstdlib>
#include <fstream>
#include <pwd.h>
#include <unistd.h>

namespace {

// Only absolute paths count: others would depend on where the game was started.
std::filesystem::path FolderIn(const char* variable) {
    const char* value = std::getenv(variable);
    const std::filesystem::path path = value ? value : "";
    return path.is_absolute() ? path : std::filesystem::path();
}

// If HOME is unset or relative, the system's user entry for the current user id decides.
std::filesystem::path Home() {
    if (const std::filesystem::path home = FolderIn("HOME"); !home.empty()) return home;
    const passwd* player = getpwuid(getuid());
    return player ? player->pw_dir : "";
}

} // namespace

std::filesystem::path UserFolder(std::string_view game) {
    if (const std::filesystem::path data = FolderIn("XDG_DATA_HOME"); !data.empty())
        return data / game;
    const std::filesystem::path home = Home();
    return home.empty() ? home : home / ".local" / "share" / game;
}

// The desktop keeps it as a line: XDG_PICTURES_DIR="$HOME/Pictures"
std::filesystem::path PicturesFolder() {
    constexpr std::string_view kName = "XDG_PICTURES_DIR=\"", kHome = "$HOME/";
    const std::filesystem::path home = Home(), settings = FolderIn("XDG_CONFIG_HOME");
    std::ifstream folders((settings.empty() ? home / ".config" : settings) / "user-dirs.dirs");
    for (std::string line; std::getline(folders, line);) {
        if (!line.starts_with(kName)) continue;
        // For "$HOME/Pictures" in quotes this cuts out the 14 characters between them. Without a
        // closing quote, rfind meets the opening one, the length wraps to npos and the rest of the
        // line is taken.
        const std::string path = line.substr(kName.size(), line.rfind('"') - kName.size());
        if (path.starts_with(kHome)) return home / path.substr(kHome.size());
        if (path.starts_with('/')) return path;
    }
    return home.empty() ? home : home / "Pictures";
}
