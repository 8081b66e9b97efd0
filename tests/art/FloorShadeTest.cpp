/*
 * Shades two white floors, each with a wall on its edge, and expects the corner at the outer edge
 * to change colour exactly as much as the one that has another floor 0.1 behind it.
 */
#include "art/town/rooms/FloorShade.h"
#include "art/town/ground/Soils.h"

namespace art::town {

TEST(FloorShade, IsAsSoftAlongTheEdgeOfAFloorAsElsewhere) {
    constexpr float kMiddle = 4.1f;
    Mesh mesh;
    for (const float z : {0.f, kMiddle}) {
        mesh.Ink(0xffffff, kFloor).Quad({0, 0, z}, {8, 0, z}, {8, 0, z + 4}, {0, 0, z + 4});
        mesh.Ink(0xffffff).Quad({0, 0, z}, {8, 0, z}, {8, 3, z}, {0, 3, z}); // a wall
    }
    ShadeFloors(mesh);
    const auto colorAt = [&](float z) {
        return std::ranges::find(mesh.vertices, z, [](const Vertex& v) { return v.pos.z; })->color;
    };
    EXPECT_NE(colorAt(0), Color(0xffffff));
    EXPECT_EQ(colorAt(0), colorAt(kMiddle));
}

} // namespace art::town
