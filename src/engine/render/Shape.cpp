/*
 * Turns meshes into vertex and index buffers of Filament. Shapes::Of hands out one shape for each
 * mesh and kind of vertex as long as somebody holds it, while Make builds a new one each time and
 * counts its triangles. A Shape packs and mirrors the vertices, and joins the three lists of
 * triangles into one run of indices, so that Seen can pick what is drawn from near or from afar as
 * a single stretch.
 */
#include "engine/render/Shape.h"

#include "engine/render/Border.h"

#include <filament/Engine.h>
#include <filament/IndexBuffer.h>
#include <filament/VertexBuffer.h>

#include <cstddef>

using filament::Engine;
using filament::IndexBuffer;
using filament::VertexAttribute;
using filament::VertexBuffer;
namespace math = filament::math;

namespace {

constexpr size_t kMostWaiting = 150'000, kLeastWeight = 500; // triangles

struct GpuVertex {
    math::float3 at;
    int16_t frame[4];
    uint8_t color[4]; // and the surface
    Vec2 uv;
};

// Only figures pay for bones.
struct SkinnedGpuVertex {
    // Must come first, so that the offsets within GpuVertex hold for both kinds of vertex.
    GpuVertex plain;
    Skin skin;
};

// A normal is packed as the rotation that turns +z onto it.
void PackNormal(math::float3 n, int16_t* out) {
    // A quaternion that is not yet of length 1: for +x it is (0, 1, 0, 1), packed as (0, 23169, 0,
    // 23169).
    float q[4] = {-n.y, n.x, 0, 1 + n.z};
    // For -z all four would be 0 and could not be scaled; a half turn about x leads there as well.
    if (q[3] < 1e-4f) q[0] = 1, q[1] = q[2] = 0, q[3] = 1e-4f;
    const float scale = 32767 / std::sqrt(q[0] * q[0] + q[1] * q[1] + q[3] * q[3]);
    for (int i = 0; i < 4; ++i) out[i] = int16_t(q[i] * scale);
    // Filament reads the handedness of the frame from the sign of w, and 0 would have none.
    out[3] = std::max<int16_t>(out[3], 1);
}

void Pack(const Vertex& v, GpuVertex& out) {
    out = {Mirrored(v.pos),
           {},
           {uint8_t(v.color >> 16), uint8_t(v.color >> 8), uint8_t(v.color), uint8_t(v.surface)},
           v.uv};
    PackNormal(Mirrored(v.normal), out.frame);
}

void Pack(const Vertex& v, SkinnedGpuVertex& out) {
    Pack(v, out.plain);
    out.skin = v.skin;
}

template <class T> std::vector<T> Packed(const MeshData& mesh) {
    std::vector<T> out(mesh.VertexCount());
    for (size_t i = 0; i < out.size(); ++i) Pack(mesh.VertexAt(i), out[i]);
    return out;
}

// One list after the other; the mirror turns triangles inside out, so two corners change places.
template <class Index> IndexBuffer* Joined(Engine& engine, const MeshData& mesh) {
    using Type = IndexBuffer::IndexType;
    std::vector<Index> all;
    all.reserve(3 * mesh.Triangles());
    for (const auto& list : mesh.lists) all.insert(all.end(), list.begin(), list.end());
    for (size_t i = 0; i + 2 < all.size(); i += 3) std::swap(all[i + 1], all[i + 2]);
    IndexBuffer* indices = IndexBuffer::Builder()
                               .indexCount(uint32_t(all.size()))
                               .bufferType(sizeof(Index) == 2 ? Type::USHORT : Type::UINT)
                               .build(engine);
    // The count had to be read before this, since the vector is given away here.
    indices->setBuffer(engine, HandOver(std::move(all)));
    return indices;
}

} // namespace

Shape::Shape(Engine& engine, const MeshData& mesh, bool isSkinned)
    : isSkinned(isSkinned), engine_(engine) {
    using Type = VertexBuffer::AttributeType;
    const uint8_t size = isSkinned ? sizeof(SkinnedGpuVertex) : sizeof(GpuVertex);
    VertexBuffer::Builder builder;
    builder.vertexCount(uint32_t(mesh.VertexCount()))
        .bufferCount(1)
        .attribute(VertexAttribute::POSITION, 0, Type::FLOAT3, offsetof(GpuVertex, at), size)
        .attribute(VertexAttribute::TANGENTS, 0, Type::SHORT4, offsetof(GpuVertex, frame), size)
        .normalized(VertexAttribute::TANGENTS)
        .attribute(VertexAttribute::COLOR, 0, Type::UBYTE4, offsetof(GpuVertex, color), size)
        .normalized(VertexAttribute::COLOR)
        .attribute(VertexAttribute::UV0, 0, Type::FLOAT2, offsetof(GpuVertex, uv), size);
    if (isSkinned)
        builder
            .attribute(VertexAttribute::BONE_INDICES, 0, Type::UBYTE4,
                       offsetof(SkinnedGpuVertex, skin.bone), size)
            .attribute(VertexAttribute::BONE_WEIGHTS, 0, Type::UBYTE4,
                       offsetof(SkinnedGpuVertex, skin.weight), size)
            .normalized(VertexAttribute::BONE_WEIGHTS);
    vertices = builder.build(engine);
    Update(mesh);
    for (size_t i = 0; i < 3; ++i) lists_[i] = mesh.lists[i].size();
    // 65,535 vertices need no index above 65,534, which still fits into 16 bits.
    indices = mesh.VertexCount() <= UINT16_MAX ? Joined<uint16_t>(engine, mesh)
                                               : Joined<uint32_t>(engine, mesh);
}

Shape::~Shape() {
    // Make sets the counter after construction; a shape built without it has none.
    if (triangles_) *triangles_ -= (lists_[0] + lists_[1] + lists_[2]) / 3;
    engine_.destroy(vertices);
    engine_.destroy(indices);
}

void Shape::Update(const MeshData& mesh) {
    vertices->setBufferAt(engine_, 0,
                          isSkinned ? HandOver(Packed<SkinnedGpuVertex>(mesh))
                                    : HandOver(Packed<GpuVertex>(mesh)));
}

Shape::Part Shape::Seen(bool isNear) const {
    // With lists of 30, 60 and 12 indices, near draws 0 to 89 and far 30 to 101: the middle list
    // belongs to both.
    return isNear ? Part{0, lists_[0] + lists_[1]} : Part{lists_[0], lists_[1] + lists_[2]};
}

std::shared_ptr<Shape> Shapes::Of(const std::shared_ptr<const MeshData>& mesh, bool isSkinned) {
    std::weak_ptr<Shape>& known = shared_[{mesh.get(), isSkinned}];
    std::shared_ptr<Shape> shape = known.lock();
    if (!shape) {
        known = shape = Make(*mesh, isSkinned);
        // Without this the mesh could die while its shape lives, and another mesh at the same
        // address would be given that shape.
        shape->source_ = mesh;
    }
    return shape;
}

std::shared_ptr<Shape> Shapes::Make(const MeshData& mesh, bool isSkinned) {
    // Filament's command stream has an end, and all that waits in it takes memory twice.
    waiting_ += mesh.Triangles() + kLeastWeight;
    // A mesh of 2 triangles weighs 502, so the 299th of such in a row waits until Filament has
    // caught up.
    if (waiting_ > kMostWaiting) {
        engine_.flushAndWait();
        waiting_ = 0;
    }
    auto shape = std::make_shared<Shape>(engine_, mesh, isSkinned);
    // Alive counts these copies, and through its own a shape can still subtract its triangles when
    // Shapes is gone.
    shape->triangles_ = triangles_;
    *triangles_ += mesh.Triangles();
    return shape;
}

void Shapes::Forget() {
    waiting_ = 0;
    // The death of a shape only empties its weak_ptr; the entry stays in the map until it is swept
    // out here.
    std::erase_if(shared_, [](const auto& entry) { return entry.second.expired(); });
}
