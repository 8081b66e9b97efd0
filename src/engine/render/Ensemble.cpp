/*
 * Melts the plain parts of a figure into a single mesh, with their colours worked into the
 * vertices and the bones of all parts in one row. Of takes a snapshot of the parts, and IsAsBefore
 * tells whether it still holds. Mesh and Skinning both walk through parts_ in the same order and
 * count bones alike; this alone ties a vertex to its matrix, so neither can be changed without the
 * other.
 */
#include "engine/render/Ensemble.h"

#include "engine/animation/Animator.h"
#include "engine/render/Coarsened.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr float kSameFace = 20;  // of 100: from there nobody sees eyes turn by less
constexpr float kGrain = 0.022f; // metres: a pixel or two

// A texture counts only if some vertex has a place on it other than (0, 0). Mesh and material must
// exist, which IsPlain checks before it asks this.
bool ShowsTexture(const MeshRenderer& renderer) {
    if (!renderer.SharedMaterial()->Has("_MainTex")) return false;
    const MeshData& mesh = *renderer.Mesh();
    for (size_t i = 0; i < mesh.VertexCount(); ++i)
        if (const Vec2 uv = mesh.VertexAt(i).uv; uv.x != 0 || uv.y != 0) return true;
    return false;
}

// What has only colours can lie in one mesh with others.
bool IsPlain(const MeshRenderer& renderer) {
    // The common mesh keeps only a colour for each vertex, so the effects of these properties
    // would be lost in it.
    constexpr const char* kMore[] = {"_Outline", "_Flash", "_Lit", "_Metallic", "_Snow"};
    const Material* material = renderer.SharedMaterial().get();
    return renderer.Mesh() && material && material->look == Look::Solid &&
           renderer.Override().IsEmpty() &&
           std::ranges::none_of(kMore, [&](const char* name) { return material->Has(name); }) &&
           !ShowsTexture(renderer);
}

std::vector<Mat4> SkinningOf(const MeshRenderer& renderer) {
    const auto* skinned = dynamic_cast<const SkinnedMeshRenderer*>(&renderer);
    return skinned ? skinned->Skinning() : std::vector<Mat4>{Mat4{}};
}

// In a dyed material uv is no place on a texture but the share of each dye, added to the vertex's
// own colour. Sums above 1 are cut off when packing: (1, 0.5, 0) becomes 0xff8000.
Color Dyed(const Vertex& vertex, const Material& material) {
    Vec3 color = Channels(vertex.color);
    for (size_t i = 0; i < material.dyes.size(); ++i)
        if (const Material* dye = material.dyes[i].get())
            color += dye->Color("_Color").Xyz() * vertex.uv[i];
    color *= material.Color("_Color").Xyz();
    Color dyed = 0;
    for (size_t i = 0; i < 3; ++i) dyed = dyed << 8 | Color(std::min(color[i], 1.f) * 255 + 0.5f);
    return dyed;
}

// Faces are too fine to leave anything out, and clothes lie close on each other. Hats and glasses
// have far triangles of their own, and would lose their bands and rims.
MeshData AsSeen(const MeshRenderer& renderer, bool isRigid) {
    if (!renderer.GetShaper()) {
        const bool isSimple = !renderer.Mesh()->lists[MeshData::Far].empty();
        const MeshData mesh = CoarseOf(*renderer.Mesh());
        return isRigid && !isSimple ? Coarsened(mesh, kGrain) : mesh;
    }
    // The shaper changes the mesh that it is given, so it gets a copy; the renderer's own mesh is
    // shared.
    MeshData bent = *renderer.Mesh();
    renderer.GetShaper()->Shape(renderer.Shapes(), bent);
    return CoarseOf(bent);
}

// Each weight is compared with the snapshot, not with the last frame, so slow changes add up: from
// 0, a 19 is still the same face and a 20 is not. Lists of unequal length are never the same.
bool IsSameFace(std::span<const float> now, std::span<const float> before) {
    return std::ranges::equal(
        now, before, [](float one, float other) { return std::abs(one - other) < kSameFace; });
}

} // namespace

// Null means that the renderer is not the body of an Animator. A figure whose body is not plain
// gets an ensemble without parts instead, which IsWorthIt turns down.
std::unique_ptr<Ensemble> Ensemble::Of(const MeshRenderer& body) {
    const Animator* animator = body.object->GetAbove<Animator>();
    if (!animator || animator->Body.Get() != &body) return nullptr;
    auto whole = std::make_unique<Ensemble>();
    if (!IsPlain(body)) return whole;
    std::vector<MeshRenderer*> parts = animator->object->GetAllBelow<MeshRenderer>();
    // Brings the body to the front, because Bend and Skinning take the space of the first part as
    // that of the whole.
    std::ranges::partition(parts, [&](const MeshRenderer* part) { return part == &body; });
    for (MeshRenderer* part : parts) {
        const bool isIts = part->object->GetAbove<Animator>() == animator; // not a rider's
        if (!isIts || !part->IsRunning() || !IsPlain(*part)) continue;
        const auto& material = part->SharedMaterial();
        const std::span<const float> shapes = part->Shapes();
        whole->parts_.push_back({.renderer = *part,
                                 .mesh = part->Mesh(),
                                 .material = material,
                                 .version = material->Version(),
                                 .shaper = part->GetShaper(),
                                 .shapes = {shapes.begin(), shapes.end()},
                                 .bones = SkinningOf(*part).size()});
        whole->bones_ += whole->parts_.back().bones;
        whole->likeness.Count(*part->Mesh());
    }
    return whole;
}

// The same material can be altered in place, which its pointer would not show; hence the version
// is compared as well.
bool Ensemble::IsAsBefore() const {
    return std::ranges::all_of(parts_, [&](const Part& part) {
        const MeshRenderer* now = part.renderer.Get();
        return now && now->IsRunning() && now->Mesh() == part.mesh &&
               now->SharedMaterial() == part.material && now->Override().IsEmpty() &&
               part.material->Version() == part.version && now->GetShaper() == part.shaper &&
               IsSameFace(now->Shapes(), part.shapes);
    });
}

// Vertices and bones are numbered on from part to part. After a body with 2000 vertices and 30
// bones, corner 5 of a hat becomes 2005 and its bone 0 becomes 30. Bone numbers are bytes, so the
// sum must stay within the limit that IsWorthIt checks.
MeshData Ensemble::Mesh() const {
    MeshData all;
    size_t bone = 0;
    for (const Part& part : parts_) {
        const bool isRigid = part.bones == 1;
        const MeshData mesh = AsSeen(*part.renderer, isRigid);
        const uint32_t first = uint32_t(all.vertices.size());
        for (Vertex vertex : mesh.vertices) {
            vertex.color = Dyed(vertex, *part.material);
            vertex.uv = {};
            // A part with one bone needs no weights of its own; its skin is reset before the
            // number of its bone is added.
            if (isRigid) vertex.skin = {};
            for (uint8_t& its : vertex.skin.bone) its = uint8_t(its + bone);
            all.vertices.push_back(vertex);
        }
        for (const uint32_t corner : mesh.lists[MeshData::Both])
            all.lists[MeshData::Both].push_back(first + corner);
        bone += part.bones;
    }
    return all;
}

// The drawing stands where the body stands and its bones are relative to that, so both have to be
// set together. Without a drawing there is nothing to do.
void Ensemble::Bend() {
    Drawing* const drawing = likeness.Whole();
    if (!drawing) return;
    drawing->MoveTo(parts_.front().renderer->object->Matrix());
    drawing->Bend(Skinning());
}

// In the body's space.
std::vector<Mat4> Ensemble::Skinning() const {
    std::vector<Mat4> all;
    all.reserve(bones_);
    const Mat4 toBody = Inverse(parts_.front().renderer->object->Matrix());
    for (const Part& part : parts_) {
        // Leads from the part's space through the world into the body's. The matrix set by MoveTo
        // leads back into the world, so the part ends up at its own place.
        const Mat4 place = toBody * part.renderer->object->Matrix();
        for (const Mat4& bone : SkinningOf(*part.renderer)) all.push_back(place * bone);
    }
    return all;
}
