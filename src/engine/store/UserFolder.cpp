#include "engine/store/UserFolder.h"

#include <cstdlib>
#include <pwd.h>
#include <unistd.h>

namespace {

// Only absolute paths count: others would depend on where the game was started.
std::filesystem::path FolderIn(const char* variable) {
    const char* value = std::getenv(variable);
    const std::filesystem::path path = value ? value : "";
    return path.is_absolute() ? path : std::filesystem::path();
}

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
