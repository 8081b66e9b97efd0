#include "math/MeshData.h"

#include <algorithm>

namespace {

constexpr float kNormalSteps = 511, kSheetSteps = 65535;

bool IsOnSheet(const Vertex& v) {
    return std::min(v.uv.x, v.uv.y) >= 0 && std::max(v.uv.x, v.uv.y) <= 1;
}

int Steps(float share, float steps) {
    return int(std::clamp(share, -1.f, 1.f) * steps + std::copysign(0.5f, share));
}

TightVertex Tight(const Vertex& v) {
    return {v.pos,
            v.color & 0xffffff,
            uint8_t(v.surface),
            Steps(v.normal.x, kNormalSteps),
            Steps(v.normal.y, kNormalSteps),
            Steps(v.normal.z, kNormalSteps),
            uint16_t(Steps(v.uv.x, kSheetSteps)),
            uint16_t(Steps(v.uv.y, kSheetSteps))};
}

} // namespace

void MeshData::Trim() {
    vertices.shrink_to_fit();
    for (std::vector<uint32_t>& list : lists) list.shrink_to_fit();
}

void MeshData::Tighten() {
    Trim();
    if (!std::ranges::all_of(vertices, IsOnSheet)) return;
    tight.reserve(vertices.size());
    for (const Vertex& v : vertices) tight.push_back(Tight(v));
    vertices = std::vector<Vertex>();
}

Vertex MeshData::VertexAt(size_t index) const {
    if (tight.empty()) return vertices[index];
    const TightVertex& t = tight[index];
    return {.pos = t.pos,
            .normal = Vec3{float(t.x), float(t.y), float(t.z)} * (1 / kNormalSteps),
            .color = Color(t.color),
            .surface = Surface(t.surface),
            .skin = {},
            .uv = Vec2{float(t.u), float(t.v)} * (1 / kSheetSteps)};
}
