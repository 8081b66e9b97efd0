// What it looks and sounds like when something hits something: by the tag of what is hit, and by
// what hits it, of which a row may name several.
#pragma once

#include <string>
#include <string_view>
#include <vector>

class Table;

// Resource paths and the name of a sound; empty: none.
struct SurfaceEffects {
    std::string decal, dust, spark, sound;
};

class Surfaces {
public:
    explicit Surfaces(const Table& table); // an empty tag or hitter fits all

    const SurfaceEffects* Find(std::string_view tag,
                               std::string_view hitter) const; // the first that fits

private:
    struct Row {
        std::string tag;
        std::vector<std::string> hitters;
        SurfaceEffects effects;
    };
    std::vector<Row> rows_;
};
