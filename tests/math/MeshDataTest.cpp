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

TEST(MeshData, KeepsATextureThatRepeats) {
    MeshData mesh{.vertices = {kCorner, {.uv = {3, -1}}}};
    mesh.Tighten();
    EXPECT_EQ(mesh.VertexAt(1).uv.x, 3);
}

} // namespace
