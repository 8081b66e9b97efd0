// What is drawn at a place of the town, from near by.
//   DrawnIn(area, town, 0.1f)[{Of(x), Of(z)}]
#pragma once

#include "art/town/Town.h"

#include <map>
#include <vector>

struct Piece {
    Vec3 a, b, c;
    Color color;
    const art::town::Cell* cell;
};
using Places = std::map<std::pair<int, int>, std::vector<Piece>>;

inline int Of(float x) { return int(std::floor(x)); }

inline Places DrawnIn(const art::town::Rect& area, const art::town::Town& town, float around) {
    Places places;
    for (const art::town::Cell& cell : town.cells)
        for (const int material : {art::town::Solid, art::town::Glass, art::town::Ground}) {
            const art::Mesh& mesh = cell.mesh[material];
            for (const int lod : {MeshData::Near, MeshData::Both})
                for (size_t i = 0; i + 2 < mesh.lists[lod].size(); i += 3) {
                    const auto at = [&](size_t k) { return mesh.VertexAt(mesh.lists[lod][i + k]); };
                    const Piece piece{at(0).pos, at(1).pos, at(2).pos, at(0).color, &cell};
                    const Vec3 lo = Min(piece.a, Min(piece.b, piece.c)),
                               hi = Max(piece.a, Max(piece.b, piece.c));
                    if (hi.x < area.x0 || lo.x > area.x1 || hi.z < area.z0 || lo.z > area.z1)
                        continue;
                    for (int x = Of(lo.x - around); x <= Of(hi.x + around); ++x)
                        for (int z = Of(lo.z - around); z <= Of(hi.z + around); ++z)
                            places[{x, z}].push_back(piece);
                }
        }
    return places;
}
