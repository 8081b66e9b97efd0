/*
 * Keeps a renderer's mesh, material, override values and blend shape weights, and reports changes
 * of them to the game's Visibility. The setters store first and then call Changed, which passes
 * the news on only while the renderer holds a slot there, so everything can be set up beforehand.
 * The box around the mesh is measured in SetMesh alone and carried into world or part space on
 * request.
 */
#include "engine/render/MeshRenderer.h"

#include "engine/Game.h"
#include "engine/render/Visibility.h"

#include <algorithm>

namespace {

Bounds Around(const MeshData& mesh) {
    if (!mesh.VertexCount()) return {};
    Bounds box{mesh.VertexAt(0).pos, mesh.VertexAt(0).pos};
    for (const TightVertex& v : mesh.tight) box = Joined(box, {v.pos, v.pos});
    for (const Vertex& v : mesh.vertices) box = Joined(box, {v.pos, v.pos});
    return box;
}

} // namespace

void MeshRenderer::SetMesh(std::shared_ptr<const MeshData> mesh) {
    mesh_ = std::move(mesh);
    local_ = mesh_ ? BoundsOf(*mesh_) : Bounds{};
    Changed();
}

Bounds MeshRenderer::BoundsOf(const MeshData& mesh) const { return Around(mesh); }

void MeshRenderer::SetMaterial(std::shared_ptr<Material> material) {
    material_ = std::move(material);
    materialOwner_ = {};
    Changed();
}

const std::shared_ptr<Material>& MeshRenderer::OwnMaterial() {
    if (!material_ || materialOwner_ == id()) return material_;
    // SetMaterial clears the owner, so the id is noted after it; the other way round, each request
    // would copy again.
    SetMaterial(material_->Copy());
    materialOwner_ = id();
    return material_;
}

void MeshRenderer::SetOverride(Properties values) {
    override_ = std::move(values);
    Changed();
}

void MeshRenderer::SetShaper(std::shared_ptr<const Shaper> shaper) {
    shaper_ = std::move(shaper);
    // One weight per name, all zero: those of an earlier shaper do not carry over, and without a
    // shaper the list is empty.
    weights_.assign(shaper_ ? shaper_->Names().size() : 0, 0.f);
    Changed();
}

bool MeshRenderer::SetShape(std::string_view name, float weight) {
    if (!shaper_) return false;
    const auto names = shaper_->Names();
    const auto found = std::ranges::find(names, name);
    if (found == names.end()) return false;
    SetShape(size_t(found - names.begin()), weight);
    return true;
}

void MeshRenderer::SetShape(size_t index, float weight) {
    if (index >= weights_.size() || weights_[index] == weight) return;
    weights_[index] = weight;
    Changed();
}

float MeshRenderer::Shape(std::string_view name) const {
    if (!shaper_) return 0;
    const auto names = shaper_->Names();
    const auto found = std::ranges::find(names, name);
    return found == names.end() ? 0 : weights_[size_t(found - names.begin())];
}

Bounds MeshRenderer::WorldBounds() const { return BoundsUnder(object->Matrix()); }

Bounds MeshRenderer::BoundsIn(const Object& whole) const {
    return BoundsUnder(Inverse(whole.Matrix()) * object->Matrix());
}

Bounds MeshRenderer::BoundsUnder(const Mat4& at) const {
    const Vec3 center = (at * Vec4{local_.Center(), 1}).Xyz(), half = local_.Half();
    // Absolute columns give the smallest upright box around the turned one: half sizes 1, 2, 3
    // become 3, 2, 1 after a quarter turn about y.
    const Vec3 reach =
        Abs(at[0].Xyz()) * half.x + Abs(at[1].Xyz()) * half.y + Abs(at[2].Xyz()) * half.z;
    return {center - reach, center + reach};
}

void MeshRenderer::Enabled() { Game::Instance().visibility.Join(*this); }
void MeshRenderer::Disabled() { Game::Instance().visibility.Leave(*this); }
void MeshRenderer::LayerChanged() { Changed(); }

void MeshRenderer::Changed() {
    if (place_.slot) Game::Instance().visibility.Changed(*this);
}

Bounds SkinnedMeshRenderer::BoundsOf(const MeshData& mesh) const {
    const Bounds rest = Around(mesh);
    return {rest.lo - 1.f, rest.hi + 1.f};
}

std::vector<Mat4> SkinnedMeshRenderer::Skinning() const {
    // The shortest list sets the count. A bone that is gone keeps a default Mat4, so the indices
    // after it stay in step.
    std::vector<Mat4> skin(std::min({Bones.size(), BindInverse.size(), kMaxBones}));
    const Mat4 toObject = Inverse(object->Matrix());
    for (size_t i = 0; i < skin.size(); ++i)
        if (const Object* bone = Bones[i].Get())
            skin[i] = toObject * bone->Matrix() * BindInverse[i];
    return skin;
}
