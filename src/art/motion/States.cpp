/*
 * Loads the clip files of a folder into one ClipBook, and a table with tabs between its cells into
 * a list of states, whose cells stay text.
 */
#include "art/motion/States.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <sstream>

namespace art {

ClipBook LoadClips(const std::string& folder) {
    std::vector<std::filesystem::path> paths;
    for (auto& entry : std::filesystem::directory_iterator(folder))
        if (entry.path().extension() == ".txt") paths.push_back(entry.path());
    std::sort(paths.begin(), paths.end()); // clips build on those of earlier files
    ClipBook book;
    for (auto& path : paths) {
        std::ifstream in(path);
        book.Read(std::string(std::istreambuf_iterator<char>(in), {}), path.filename().string());
    }
    return book;
}

// A file that cannot be opened gives an empty list, just like one without rows.
std::vector<State> ReadStates(const std::string& file) {
    std::vector<State> list;
    std::ifstream in(file);
    std::string line;
    // The first line is dropped as a heading, so the count of lines starts at 2.
    std::getline(in, line);
    for (int number = 2; std::getline(in, line); ++number) {
        // Seven tabs make eight cells, and empty ones count too.
        if (std::count(line.begin(), line.end(), '\t') != 7)
            throw std::runtime_error(file + ':' + std::to_string(number) + ": not eight columns");
        State s{.line = number};
        std::istringstream cells(line);
        for (std::string* cell :
             {&s.name, &s.layer, &s.kind, &s.clip, &s.length, &s.events, &s.speed, &s.with})
            std::getline(cells, *cell, '\t');
        list.push_back(s);
    }
    return list;
}

} // namespace art
