// What is put up in one piece, from a bench to a roof: its front towards +z.
#pragma once
#include "art/shapes/Mesh.h"

namespace art {

struct Structure {
    Mesh solid, glass;
    struct Lamp {
        Vec3 at;
        Color color;
        float candela, reach;
    };
    std::vector<Lamp> lamps; // lit in the evening
    std::vector<Vec3> roof;  // what one lands on: four corners a face, in the order of Mesh::Quad

    void Add(const Structure& other, const Mat4& at);
};

} // namespace art
