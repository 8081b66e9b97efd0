/*
 * Joins like neighbouring pixels into runs, and from either form gives back a full copy with
 * missing rows in white.
 */
#include "engine/render/TextureData.h"

void TextureData::Pack() {
    // Pixels A A B become the runs {A, 2} and {B, 1}. Fewer than four bytes at the end are
    // dropped.
    for (size_t i = 0; i + 4 <= rgba.size(); i += 4) {
        const std::array pixel{rgba[i], rgba[i + 1], rgba[i + 2], rgba[i + 3]};
        if (runs.empty() || runs.back().pixel != pixel) runs.push_back({pixel, 0});
        ++runs.back().count;
    }
    runs.shrink_to_fit();
    rgba = std::vector<uint8_t>(); // {} would keep the room
}

std::vector<uint8_t> TextureData::Pixels() const {
    if (IsDrawnInto()) return {};
    std::vector<uint8_t> pixels = rgba;
    pixels.reserve(size_t(width) * size_t(height) * 4);
    for (const Run& run : runs)
        for (uint32_t i = 0; i < run.count; ++i)
            pixels.insert(pixels.end(), run.pixel.begin(), run.pixel.end());
    pixels.resize(size_t(width) * size_t(height) * 4, 255);
    return pixels;
}
