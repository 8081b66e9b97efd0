/*
 * Collects the triangles around an object that face up, and tells how high the highest is at a
 * point. The constructor takes them from the visible meshes once and turns them into the object's
 * space. At only searches what was collected, so whatever moves later needs a new Tops.
 */
#include "props/Tops.h"

#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Visibility.h"

namespace {

Vec3 Transformed(const Mat4& by, Vec3 point) { return (by * Vec4{point, 1}).Xyz(); }

// Most meshes are packed, and to unpack whole vertices takes ten times as long.
Vec3 PlaceOf(const MeshData& mesh, uint32_t vertex) {
    return mesh.tight.empty() ? mesh.vertices[vertex].pos : mesh.tight[vertex].pos;
}

// Around a box that is turned.
Bounds Around(const Bounds& box, const Mat4& by) {
    const Vec3 middle = Transformed(by, box.Center()), half = box.Half();
    // The half sizes are weighed by the absolute values of the turned axes. A half of (2, 1, 0.5)
    // turned by 90 degrees about y gives (0.5, 1, 2).
    const Vec3 reach =
        Abs(by[0].Xyz()) * half.x + Abs(by[1].Xyz()) * half.y + Abs(by[2].Xyz()) * half.z;
    return {middle - reach, middle + reach};
}

bool IsOfSomebody(const MeshRenderer& part) {
    const auto* animator = part.object->GetAbove<Animator>();
    return animator && animator->Bone(HumanBone::Hips);
}

} // namespace

Tops::Tops(const Object& object, const Bounds& space, const Object* without) : space_(space) {
    const Mat4 toObject = Inverse(object.Matrix());
    for (const MeshRenderer* renderer :
         Game::Instance().visibility.Within(Around(space, object.Matrix())))
        if (!(without && renderer->object->IsBelow(*without)) && !IsOfSomebody(*renderer))
            TakeIn(*renderer, toObject * renderer->object->Matrix());
}

void Tops::TakeIn(const MeshRenderer& renderer, const Mat4& toObject) {
    // The space is brought to the mesh instead of the mesh to the space, so only triangles that
    // may lie in it have to be transformed.
    const Bounds there = Around(space_, Inverse(toObject));
    const MeshData& mesh = *renderer.Mesh();
    for (const auto lod : {MeshData::Near, MeshData::Both}) {
        const std::vector<uint32_t>& list = mesh.lists[lod];
        for (size_t i = 0; i < list.size(); i += 3) {
            const Vec3 a = PlaceOf(mesh, list[i]), b = PlaceOf(mesh, list[i + 1]),
                       c = PlaceOf(mesh, list[i + 2]);
            if (there.Meets({Min(a, Min(b, c)), Max(a, Max(b, c))}))
                TakeIn(
                    {Transformed(toObject, a), Transformed(toObject, b), Transformed(toObject, c)});
        }
    }
}

void Tops::TakeIn(const Face& face) {
    // The normal has length 1, so this lets through slopes up to about 25 degrees. The order of
    // the corners matters: a face seen from below points down and is left out.
    if (Normalize(Cross(face[1] - face[0], face[2] - face[0])).y > 0.9f) faces_.push_back(face);
}

std::optional<float> Tops::At(float x, float z) const {
    std::optional<float> top;
    for (const auto& [a, b, c] : faces_) {
        const auto side = [&](Vec3 from, Vec3 to) {
            return (to.x - from.x) * (z - from.z) - (to.z - from.z) * (x - from.x);
        };
        // Each is twice the signed area opposite one corner, seen from above, and so that corner's
        // weight. Divided by their sum they are positive inside, whichever way the corners run. In
        // the middle of heights 1, 1 and 1.3 the answer is 1.1.
        const float u = side(b, c), v = side(c, a), w = side(a, b), all = u + v + w;
        if (all == 0 || u / all < 0 || v / all < 0 || w / all < 0) continue;
        const float y = (a.y * u + b.y * v + c.y * w) / all;
        // A height exactly on the lower or upper bound does not count.
        if (y > space_.lo.y && y < space_.hi.y && y > top.value_or(space_.lo.y)) top = y;
    }
    return top;
}
