/*
 * Builds a mesh of a wall 9 wide and a knob 0.2 across, and checks that a grain of 0.01 keeps both
 * triangles while a grain of 1 drops the knob and leaves the wall's corners in place.
 */
#include "engine/render/Coarsened.h"

TEST(Coarsened, LeavesOutWhatIsSmallerThanItsGrain) {
    MeshData mesh;
    for (const Vec3 corner : {Vec3{0, 0, 0},
                              {9, 0, 0},
                              {0, 9, 0}, // a wall
                              Vec3{5.1f, 5, 5},
                              {5.3f, 5, 5},
                              {5.1f, 5.2f, 5}}) // and a knob
        mesh.vertices.push_back({.pos = corner});
    mesh.lists[MeshData::Both] = {0, 1, 2, 3, 4, 5};
    EXPECT_EQ(Coarsened(mesh, 0.01f).Triangles(), 2u);
    const MeshData coarse = Coarsened(mesh, 1);
    EXPECT_EQ(coarse.lists[MeshData::Both], (std::vector<uint32_t>{0, 1, 2}));
    EXPECT_EQ(coarse.vertices[1].pos, (Vec3{9, 0, 0}));
}
