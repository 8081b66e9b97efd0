// What the town puts up for a feast, in the world's coordinates.
#pragma once

#include "art/shapes/Mesh.h"

#include <array>
#include <memory>

namespace art {

struct Festival {
    struct Prop {
        const char* path;
        Vec3 at;
        float yaw = 0, scale = 1;
    };
    struct Glow { // light on the ground and on people
        Vec3 at;
        Color color;
        float strength = 9, reach = 11;
    };
    struct TurningStar {
        Vec3 at;
        Mesh mesh;
    };

    Mesh steady;
    std::array<Mesh, 6> rainbow; // white; each runs through the colours, a step behind the last
    std::vector<TurningStar> stars;
    std::vector<Prop> props;
    std::vector<Glow> glows;
};

using Foliage = std::span<const std::shared_ptr<const MeshData>>; // the town's trees

Festival ParkLights(Foliage trees);
Festival AvenueLights(Foliage trees);
Festival NewYearAtTheShrine(Foliage trees);

} // namespace art
