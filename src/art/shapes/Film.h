// A picture painted without a graphics card.
#pragma once

#include "art/shapes/Mesh.h"

namespace art {

// Samples that keep the colour of what is nearest.
class Film {
public:
    Film(int width, int height, Color ground);
    // The view is from the front, in halves of the picture's height.
    void Draw(const MeshData& mesh, const Mat4& view, Vec3 tint = Vec3{1});
    std::vector<uint8_t> Develop() const;

private:
    static constexpr int kFine = 3; // samples along a pixel's side
    struct Corner {
        Vec3 at, color; // at: in samples from the top left, and how near
    };
    struct Sample {
        Vec3 color;
        float nearness = -1e9f;
    };
    void Fill(const Corner& a, const Corner& b, const Corner& c);
    Vec3 Pixel(int x, int y) const;
    static std::pair<int, int> Span(float a, float b, float c, int end) {
        const auto [low, high] = std::minmax({a, b, c});
        return {std::max(int(low), 0), std::min(int(high) + 1, end)};
    }

    int width_, height_;
    std::vector<Sample> samples_;
};

} // namespace art
