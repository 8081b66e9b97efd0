// What the command line asks for.
#pragma once

#include "math/Vec.h"

#include <cstdint>
#include <filesystem>
#include <optional>
#include <stdexcept>
#include <string>

struct Options {
    bool headless = false;
    bool help = false;
    std::string scene;           // by itself the town, or the title if nothing is to happen
    std::filesystem::path saves; // none: the user's folder; without a window nothing is kept
    std::optional<uint64_t> seed;
    std::string at;      // "Mon 08:30"
    double run = 0;      // clock seconds
    std::string report;  // what to tell about that time: "bells"
    bool fights = false; // one an hour
    std::string picture; // a PNG file
    struct View {
        Vec3 eye;
        float yaw = 0, pitch = 0; // degrees; positive pitch looks down
    };
    std::optional<View> look;
};

class WrongOption : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

Options ReadOptions(int count, const char* const* words); // throws WrongOption
extern const char* const kUsage;
