/*
 * Makes meshes smaller by merging equal vertices, dropping spare room and packing what is left.
 * Unite works on `vertices`, so it has to run before Tighten, which moves them to `tight` and
 * leaves the first list empty. VertexAt reads from whichever holds them; packed ones come back
 * rounded and with the default skin.
 */
#include "math/MeshData.h"

#include <algorithm>
#include <bit>

namespace {

constexpr float kNormalSteps = 511, kSheetSteps = 65535;

bool IsOnSheet(const Vertex& v) {
    return std::min(v.uv.x, v.uv.y) >= 0 && std::max(v.uv.x, v.uv.y) <= 1;
}

// The conversion cuts towards 0, so half a step is added away from 0 first: 0.5 of 511 gives 256,
// and -0.5 gives -256. The clamp keeps the result within its bit field.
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

bool AreAlike(const Vertex& a, const Vertex& b) {
    return a.pos == b.pos && a.normal == b.normal && a.color == b.color && a.surface == b.surface &&
           a.uv.x == b.uv.x && a.uv.y == b.uv.y && std::ranges::equal(a.skin.bone, b.skin.bone) &&
           std::ranges::equal(a.skin.weight, b.skin.weight);
}

// Surface, uv and skin are left out: vertices that differ in these alone share a hash, and
// AreAlike tells them apart.
size_t HashOf(const Vertex& v) {
    uint64_t hash = v.color;
    for (const Vec3 part : {v.pos, v.normal})
        for (const float x : {part.x, part.y, part.z})
            hash = (hash ^ std::bit_cast<uint32_t>(x + 0.f)) * 0x9e3779b97f4a7c15; // -0 is 0
    // Multiplying carries bits upwards, so the upper half is the better mixed one.
    return hash >> 32;
}

} // namespace

void MeshData::Unite() {
    constexpr uint32_t free = ~0u;
    // More than twice as many places as vertices, so a search always ends at a free one. Three
    // vertices get 8 places.
    std::vector<uint32_t> known(std::bit_ceil(2 * vertices.size() + 1), free);
    std::vector<uint32_t> places(vertices.size());
    uint32_t count = 0;
    for (size_t i = 0; i < vertices.size(); ++i) {
        size_t at = HashOf(vertices[i]) % known.size();
        while (known[at] != free && !AreAlike(vertices[known[at]], vertices[i]))
            at = (at + 1) % known.size();
        if (known[at] == free) {
            // `count` never passes `i`, so this overwrites no vertex that is still to be read.
            vertices[count] = vertices[i];
            known[at] = count++;
        }
        // Vertices A, B, A give places 0, 1, 0, and a corner that named 2 then names 0.
        places[i] = known[at];
    }
    vertices.resize(count);
    for (std::vector<uint32_t>& list : lists)
        for (uint32_t& corner : list) corner = places[corner];
}

void MeshData::Trim() {
    vertices.shrink_to_fit();
    for (std::vector<uint32_t>& list : lists) list.shrink_to_fit();
}

void MeshData::Tighten() {
    Trim();
    // Packing would clamp such uv to the edge of the sheet, so the mesh stays as it is, though
    // trimmed.
    if (!std::ranges::all_of(vertices, IsOnSheet)) return;
    tight.reserve(vertices.size());
    for (const Vertex& v : vertices) tight.push_back(Tight(v));
    // Clearing the list would keep its memory; assigning an empty one lets it go.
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
