// A picture in memory: for materials and widgets, and for cameras to draw into.
#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <vector>

struct TextureData : std::enable_shared_from_this<TextureData> {
    int width = 0, height = 0;
    std::vector<uint8_t> rgba; // sRGB, top row first; rows that are missing below are white
    uint32_t version = 0;      // to be raised after a change, also of the size

    // In place of them, once it is packed: pixels that follow each other and are alike.
    struct Run {
        std::array<uint8_t, 4> pixel;
        uint32_t count;
    };
    std::vector<Run> runs;

    // For a large picture of few colours that stays as it is.
    void Pack();
    std::vector<uint8_t> Pixels() const;
    bool IsDrawnInto() const { return rgba.empty() && runs.empty(); } // by a camera
};
