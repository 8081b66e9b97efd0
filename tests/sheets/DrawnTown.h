// What is drawn at a place of the town, from near by.
//   const DrawnTown drawn(words + 1, 0.1f); // X0 Z0 X1 Z1, as a program was started with them
//   drawn.At(x, z)
#pragma once

#include "art/town/Town.h"
#include "scenes/Townscape.h"

#include <cstdlib>
#include <map>
#include <vector>

// Builds the town's meshes and sorts their triangles into squares of one metre, so that a caller
// can ask what is drawn near a point without going through the whole town. The constructor does
// all the sorting and At only looks up, so a list it returns stays as it is. Each Piece points to
// a cell inside the town that DrawnTown holds, and must not be used after it is gone.
struct Piece {
    Vec3 a, b, c;
    Color color;
    const art::town::Cell* cell;
};

class DrawnTown {
public:
    DrawnTown(char** corners, float around) {
        const auto number = [&](int i) { return float(std::atof(corners[i])); };
        area = {number(0), number(1), number(2), number(3)};
        for (const art::town::Cell& cell : town_.cells)
            for (const int material : {art::town::Solid, art::town::Glass, art::town::Ground})
                Add(cell, cell.mesh[material], around);
    }
    // Pieces are filed by their boxes, so these are candidates: the caller still has to test
    // whether a point lies within one.
    const std::vector<Piece>& At(float x, float z) const {
        static const std::vector<Piece> kNone;
        const auto found = places_.find({Of(x), Of(z)});
        return found == places_.end() ? kNone : found->second;
    }

    art::town::Rect area;

private:
    // Rounds down below zero too: -0.5 goes to -1, where a plain cast would put it into square 0
    // together with 0.5.
    static int Of(float x) { return int(std::floor(x)); }

    void Add(const art::town::Cell& cell, const art::Mesh& mesh, float around) {
        for (const int lod : {MeshData::Near, MeshData::Both})
            for (size_t i = 0; i + 2 < mesh.lists[lod].size(); i += 3) {
                const auto at = [&](size_t k) { return mesh.VertexAt(mesh.lists[lod][i + k]); };
                const Piece piece{at(0).pos, at(1).pos, at(2).pos, at(0).color, &cell};
                const Vec3 lo = Min(piece.a, Min(piece.b, piece.c)),
                           hi = Max(piece.a, Max(piece.b, piece.c));
                if (hi.x < area.x0 || lo.x > area.x1 || hi.z < area.z0 || lo.z > area.z1) continue;
                // Widened so that a point just past an edge finds the piece too: with 0.1, one
                // from x 2.2 to 2.95 is filed under 2 and 3.
                for (int x = Of(lo.x - around); x <= Of(hi.x + around); ++x)
                    for (int z = Of(lo.z - around); z <= Of(hi.z + around); ++z)
                        places_[{x, z}].push_back(piece);
            }
    }

    const art::town::Town town_ = art::town::Build(TownTexts());
    std::map<std::pair<int, int>, std::vector<Piece>> places_; // by whole metres
};
