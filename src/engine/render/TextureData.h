// A picture in memory: for materials and widgets, and for cameras to draw into.
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

struct TextureData : std::enable_shared_from_this<TextureData> {
    int width = 0, height = 0;
    std::vector<uint8_t> rgba; // sRGB, top row first; empty: a camera draws into it
    uint32_t version = 0;      // to be raised after a change, also of the size
};
