/*
 * Checks that two ways of shrinking a mesh leave its look unchanged. Tighten empties the plain
 * vertex array, after which vertices are read back through VertexAt; normals and texture
 * coordinates may lose a little precision, position, colour and surface may not. Unite merges
 * equal vertices and points the index lists at those that remain.
 */
#include "math/MeshData.h"

namespace {

const Vertex kCorner{.pos = {1000.25f, -3, 0.001f},
                     .normal = Normalize(Vec3{-1, 2, -3}),
                     .color = 0xfe8001,
                     .surface = Surface::Lamp,
                     .uv = {0.3337f, 1}};

TEST(MeshData, LooksTheSameWhenItIsTightened) {
    MeshData mesh{.vertices = {kCorner, {.normal = {0, -1, 0}}}};
    mesh.Tighten();
    // Capacity rather than size, since a vector that is merely cleared keeps its memory.
    EXPECT_EQ(mesh.vertices.capacity(), 0);
    ASSERT_EQ(mesh.VertexCount(), 2);
    const Vertex corner = mesh.VertexAt(0);
    EXPECT_EQ(corner.pos, kCorner.pos);
    EXPECT_LT(Distance(corner.normal, kCorner.normal), 0.002f);
    EXPECT_EQ(corner.color, kCorner.color);
    EXPECT_EQ(corner.surface, kCorner.surface);
    EXPECT_LT(Length(corner.uv - kCorner.uv), 1e-5f);
    EXPECT_NEAR(mesh.VertexAt(1).normal.y, -1, 1e-6f);
}

TEST(MeshData, LooksTheSameWithoutVerticesThatAreAlike) {
    const Vertex other{.pos = kCorner.pos, .normal = {0, 1, 0}}, third{.pos = {1, 0, 0}};
    // Six vertices of three kinds: kCorner at 0, 2 and 5, other at 1 and 4, third at 3. As other
    // shares its position with kCorner, position alone must not unite them.
    MeshData mesh{.vertices = {kCorner, other, kCorner, third, other, kCorner}};
    mesh.lists[MeshData::Near] = {0, 1, 3};
    mesh.lists[MeshData::Far] = {2, 4, 3, 5, 3, 1};
    const MeshData before = mesh;
    mesh.Unite();
    EXPECT_EQ(mesh.VertexCount(), 3);
    for (size_t list = 0; list < 3; ++list) {
        ASSERT_EQ(mesh.lists[list].size(), before.lists[list].size());
        for (size_t i = 0; i < mesh.lists[list].size(); ++i) {
            // Indices may change when vertices are united, so what they lead to is compared, not
            // the indices themselves.
            const Vertex &now = mesh.vertices[mesh.lists[list][i]],
                         &was = before.vertices[before.lists[list][i]];
            EXPECT_TRUE(now.pos == was.pos && now.normal == was.normal && now.color == was.color);
        }
    }
}

TEST(MeshData, KeepsATextureThatRepeats) {
    // Coordinates outside 0 to 1 make a texture repeat, so they must be neither clamped nor
    // wrapped.
    MeshData mesh{.vertices = {kCorner, {.uv = {3, -1}}}};
    mesh.Tighten();
    EXPECT_EQ(mesh.VertexAt(1).uv.x, 3);
}

} // namespace
