#include "engine/render/Fonts.h"

#include <cstdlib>
#include <sstream>
#include <string>
#include <string_view>
#include <vector>

namespace fs = std::filesystem;

namespace {

constexpr std::string_view kWanted[] = {"RocknRollOne-Regular.ttf", "NotoSansCJK-Bold.ttc",
                                        "NotoSansCJK-Regular.ttc"};

std::vector<fs::path> Folders() {
    std::vector<fs::path> folders;
    const char* home = std::getenv("HOME");
    const char* shared = std::getenv("XDG_DATA_DIRS");
    if (home)
        for (const char* own : {".local/share/fonts", ".fonts"})
            folders.push_back(fs::path(home) / own);
    std::istringstream list(shared && *shared ? shared : "/usr/local/share:/usr/share");
    for (std::string folder; std::getline(list, folder, ':');)
        folders.push_back(fs::path(folder) / "fonts");
    folders.push_back("/usr/share/fonts");
    return folders;
}

} // namespace

fs::path FindFont() {
    fs::path best;
    size_t rank = std::size(kWanted);
    std::error_code fault; // a folder that is not there or closed is passed over
    for (const fs::path& folder : Folders())
        for (fs::recursive_directory_iterator
                 at(folder, fs::directory_options::skip_permission_denied, fault),
             end;
             at != end; at.increment(fault))
            for (size_t i = 0; i < rank; ++i)
                if (at->path().filename() == kWanted[i]) {
                    best = at->path();
                    rank = i;
                }
    return best;
}
