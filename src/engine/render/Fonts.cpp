/*
 * Looks for a font file with Japanese letters and tells which letters of a text need more than the
 * everyday Japanese set. The search takes its folders in order from Folders() and goes by exact
 * file names, not by what is in the files. The two functions share no state.
 */
#include "engine/render/Fonts.h"

#include <cstdlib>
#include <imgui.h>
#include <imgui_internal.h>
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
    // Looked through even if XDG_DATA_DIRS leaves it out. A second visit to the same folder
    // changes nothing, as an equal rank does not replace the find.
    folders.push_back("/usr/share/fonts");
    return folders;
}

} // namespace

fs::path FindFont() {
    fs::path best;
    // Lower is better, and 3 means nothing found yet. With a find of rank 2, only names 0 and 1
    // are still compared, so the first of equals stays.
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

std::string RareLettersIn(const std::string& text) {
    ImFontGlyphRangesBuilder known;
    known.AddRanges(ImFontAtlas().GetGlyphRangesJapanese());
    std::string rare;
    for (size_t at = 0, bytes = 0; at < text.size(); at += bytes) {
        unsigned letter = 0;
        // At least one byte, or the loop would stand still.
        bytes = size_t(std::max(ImTextCharFromUtf8(&letter, &text[at], nullptr), 1));
        if (letter < ' ' || known.GetBit(letter)) continue;
        // Counts as known from here on, so each rare letter is returned once.
        known.SetBit(letter);
        rare += text.substr(at, bytes);
    }
    return rare;
}
