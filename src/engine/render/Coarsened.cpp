/*
 * Makes a coarser mesh by pulling the corners in one grid cell together and dropping triangles
 * that lose a corner by it. Leaders picks the corner that gives the position, and Coarsened
 * rebuilds the three lists from that.
 */
#include "engine/render/Coarsened.h"

#include <cmath>

namespace {

uint64_t CellOf(Vec3 at, float size) {
    // Floor and not a plain cast, which would merge the cells on both sides of zero. With 21 bits
    // for each axis, cells 2097152 apart share a key.
    const auto along = [&](float x) { return uint64_t(int64_t(std::floor(x / size))) & 0x1fffff; };
    return along(at.x) << 42 | along(at.y) << 21 | along(at.z);
}

// Of each corner the first one in its cell. So large faces mostly stay where they are.
std::vector<uint32_t> Leaders(const MeshData& mesh, float grain) {
    std::unordered_map<uint64_t, uint32_t> first;
    first.reserve(mesh.vertices.size() / 2);
    std::vector<uint32_t> leaders(mesh.vertices.size());
    // An earlier entry is left alone, so the lowest index in a cell leads.
    for (uint32_t i = 0; i < leaders.size(); ++i)
        leaders[i] = first.try_emplace(CellOf(mesh.vertices[i].pos, grain), i).first->second;
    return leaders;
}

} // namespace

MeshData Coarsened(const MeshData& mesh, float grain) {
    constexpr uint32_t unused = ~0u;
    const std::vector<uint32_t> leaders = Leaders(mesh, grain);
    std::vector<uint32_t> places(leaders.size(), unused);
    MeshData coarse;
    for (size_t list = 0; list < 3; ++list)
        for (size_t i = 0; i + 2 < mesh.lists[list].size(); i += 3) {
            const uint32_t* corners = &mesh.lists[list][i];
            const uint32_t a = leaders[corners[0]], b = leaders[corners[1]],
                           c = leaders[corners[2]];
            if (a == b || b == c || c == a) continue;
            for (size_t k = 0; k < 3; ++k) {
                // Looked up by the corner, not by its leader: the position becomes the leader's,
                // but the vertex keeps its other values. Corners without a remaining triangle are
                // not copied.
                uint32_t& place = places[corners[k]];
                if (place == unused) {
                    place = uint32_t(coarse.vertices.size());
                    coarse.vertices.push_back(mesh.vertices[corners[k]]);
                    coarse.vertices.back().pos = mesh.vertices[leaders[corners[k]]].pos;
                }
                coarse.lists[list].push_back(place);
            }
        }
    return coarse;
}
