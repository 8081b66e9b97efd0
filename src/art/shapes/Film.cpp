/*
 * Rasterises meshes into a grid of samples, nine to a pixel, each with a colour and its nearness.
 * The constructor lays the ground, Draw shades vertices and fills triangles over what is there,
 * and Develop averages the samples into RGBA bytes. Draw calls may come in any order, except that
 * the later one wins where surfaces are equally near.
 */
#include "art/shapes/Film.h"

namespace art {
namespace {

constexpr Vec3 kLight{0.35f, 0.5f, 0.79f}; // towards it
constexpr Vec3 kShade{0.74f, 0.69f, 0.80f};

Vec3 Shaded(const Vertex& vertex, Vec3 normal) {
    const Vec3 color = Channels(vertex.color);
    if (vertex.surface == Surface::Ink) return color;
    // kLight is almost of length 1, so the dot product is about a cosine. At a right angle to the
    // light, lit is 0.3 and red is scaled by 0.74 + 0.26 * 0.3 = 0.818.
    const float lit = std::clamp(Dot(normal, kLight) * 0.9f + 0.3f, 0.f, 1.f);
    return color * (kShade + (Vec3{1} - kShade) * lit);
}

// Twice the area of a, b and the point: its sign tells the side.
float Edge(Vec3 a, Vec3 b, float x, float y) {
    return (b.x - a.x) * (y - a.y) - (b.y - a.y) * (x - a.x);
}

} // namespace

Film::Film(int width, int height, Color ground) : width_(width * kFine), height_(height * kFine) {
    for (int y = 0; y < height_; ++y)
        samples_.insert(samples_.end(), size_t(width_),
                        {Channels(Lighter(ground, 0.5f * float(y) / float(height_)))});
}

void Film::Draw(const MeshData& mesh, const Mat4& view, Vec3 tint) {
    std::vector<Corner> corners;
    const float half = float(height_) / 2, middle = float(width_) / 2;
    for (size_t i = 0; i < mesh.VertexCount(); ++i) {
        const Vertex vertex = mesh.VertexAt(i);
        const Vec3 at = Apply(view, vertex.pos);
        const Vec3 normal = Normalize((view * Vec4{vertex.normal, 0}).Xyz());
        // x and y are both turned round, which keeps the winding: Fill relies on its sign.
        corners.push_back(
            {{middle - half * at.x, half * (1 - at.y), at.z}, Shaded(vertex, normal) * tint});
    }
    for (const auto lod : {Mesh::Near, Mesh::Both}) {
        const std::vector<uint32_t>& list = mesh.lists[lod];
        for (size_t i = 0; i + 2 < list.size(); i += 3)
            Fill(corners[list[i]], corners[list[i + 1]], corners[list[i + 2]]);
    }
}

void Film::Fill(const Corner& a, const Corner& b, const Corner& c) {
    const float area = Edge(a.at, b.at, c.at.x, c.at.y);
    // Zero goes too, as the shares below are divided by the area.
    if (area <= 0) return; // seen from behind
    const auto [left, right] = Span(a.at.x, b.at.x, c.at.x, width_);
    const auto [top, bottom] = Span(a.at.y, b.at.y, c.at.y, height_);
    for (int row = top; row < bottom; ++row)
        for (int column = left; column < right; ++column) {
            const float x = float(column) + 0.5f, y = float(row) + 0.5f;
            // How much each corner counts, adding up to 1: at a itself the shares are 1, 0 and 0.
            const Vec3 share =
                Vec3{Edge(b.at, c.at, x, y), Edge(c.at, a.at, x, y), Edge(a.at, b.at, x, y)} / area;
            const float nearness = Dot(share, Vec3{a.at.z, b.at.z, c.at.z});
            Sample& sample = samples_[size_t(row * width_ + column)];
            // Slightly negative shares still count, so that rounding opens no seam between
            // neighbouring triangles.
            if (std::min({share.x, share.y, share.z}) < -1e-4f || nearness < sample.nearness)
                continue;
            sample = {a.color * share.x + b.color * share.y + c.color * share.z, nearness};
        }
}

Vec3 Film::Pixel(int x, int y) const {
    Vec3 sum{0};
    // Goes through the pixel's block row by row: for pixel 2, 1 and i = 5 it reads row 3 + 1 = 4,
    // column 6 + 2 = 8.
    for (int i = 0; i < kFine * kFine; ++i)
        sum += samples_[size_t((y * kFine + i / kFine) * width_ + x * kFine + i % kFine)].color;
    return sum / float(kFine * kFine);
}

std::vector<uint8_t> Film::Develop() const {
    std::vector<uint8_t> rgba;
    for (int y = 0; y < height_ / kFine; ++y)
        for (int x = 0; x < width_ / kFine; ++x) {
            const Vec3 color = Pixel(x, y);
            for (const float channel : {color.x, color.y, color.z, 1.f})
                rgba.push_back(uint8_t(std::clamp(channel, 0.f, 1.f) * 255 + 0.5f));
        }
    return rgba;
}

} // namespace art
