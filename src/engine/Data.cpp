/*
 * Finds the folder with the game's data and reads files from it. ReadData goes through DataPath,
 * which looks for the folder anew at each call, so a caller gets an existing path or an exception.
 */
#include "engine/Data.h"

#include <SDL.h>

#include <cstdlib>
#include <fstream>
#include <iterator>
#include <stdexcept>

namespace fs = std::filesystem;

static fs::path ProgramFolder() {
    char* folder = SDL_GetBasePath();
    const fs::path path = folder ? folder : ".";
    SDL_free(folder);
    return fs::absolute(path).lexically_normal();
}

static fs::path DataFolder() {
    if (const char* chosen = std::getenv("TSUBAME_DATA")) return chosen;
    const fs::path program = ProgramFolder();
    // From /opt/game/bin this looks there, in /opt/game and in /opt, but not in the root itself.
    for (fs::path above = program; above != above.root_path(); above = above.parent_path())
        if (fs::is_directory(above / "data")) return above / "data";
    throw std::runtime_error("there is no folder \"data\" in " + program.string() +
                             " or above it; TSUBAME_DATA can name one");
}

fs::path DataPath(const std::string& name) {
    const fs::path path = DataFolder() / name;
    if (!fs::exists(path)) throw std::runtime_error("the game's data lacks " + path.string());
    return path;
}

std::string ReadData(const std::string& name) {
    const fs::path path = DataPath(name);
    std::ifstream in(path, std::ios::binary);
    std::string text(std::istreambuf_iterator<char>(in), {});
    // On Linux a folder can be opened like a file, so the stream alone does not tell.
    if (!in || fs::is_directory(path)) throw std::runtime_error("cannot read " + path.string());
    return text;
}
