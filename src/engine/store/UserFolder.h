// Where this computer keeps what belongs to the player.
#pragma once

#include <filesystem>
#include <string_view>

// For saves and pictures; it may not exist yet. Empty if the player has no home.
std::filesystem::path UserFolder(std::string_view game);
// Where the desktop shows the player's own ones. Likewise.
std::filesystem::path PicturesFolder();
