#include "actions/Blanket.h"

#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/render/MeshRenderer.h"

#include <array>

namespace {

constexpr int kAcross = 25, kAlong = 30; // points
constexpr int kFoldRows = 5;             // that are folded back, in the other colour
constexpr float kThick = 0.04f;          // metres
constexpr float kLiesDown = 0.45f, kDrawUp = 0.7f, kPutBack = 0.35f; // seconds
constexpr float kRests = 2; // seconds after which nothing moves any more

struct BodyPart {
    HumanBone from, to;
    float radius; // an adult's, in metres
};
constexpr BodyPart kBody[] = {
    {HumanBone::Hips, HumanBone::Spine, 0.2f},
    {HumanBone::Spine, HumanBone::Chest, 0.15f},
    {HumanBone::Chest, HumanBone::Neck, 0.135f},
    {HumanBone::LeftUpperLeg, HumanBone::LeftLowerLeg, 0.16f}, // and a skirt
    {HumanBone::RightUpperLeg, HumanBone::RightLowerLeg, 0.16f},
    {HumanBone::LeftLowerLeg, HumanBone::LeftFoot, 0.08f},
    {HumanBone::RightLowerLeg, HumanBone::RightFoot, 0.08f},
    {HumanBone::LeftUpperArm, HumanBone::LeftLowerArm, 0.06f},
    {HumanBone::RightUpperArm, HumanBone::RightLowerArm, 0.06f},
    {HumanBone::LeftLowerArm, HumanBone::LeftHand, 0.055f},
    {HumanBone::RightLowerArm, HumanBone::RightHand, 0.055f},
    {HumanBone::LeftHand, HumanBone::LeftHand, 0.11f},
    {HumanBone::RightHand, HumanBone::RightHand, 0.11f},
};
constexpr HumanBone kFeet[] = {HumanBone::LeftFoot, HumanBone::RightFoot};
constexpr float kFootLength = 0.13f, kFootRadius = 0.075f;

} // namespace

// The cloth over some limbs, as heights over a grid.
class Blanket::Drape {
public:
    Drape(const Blanket& blanket, const std::vector<Limb>& limbs, float drawn)
        : blanket_(blanket), from_(Blend(blanket.To - 0.02f, blanket.From, drawn)) {
        for (int row = 0; row < kAlong; ++row)
            for (int column = 0; column < kAcross; ++column)
                At(column, row) = HeightOver(limbs, X(column), Z(row));
        for (int pass = 0; pass < 2; ++pass) Soften();
    }
    MeshData Mesh() const;

private:
    float X(int column) const { return blanket_.Width * (float(column) / (kAcross - 1) - 0.5f); }
    float Z(int row) const { return Blend(from_, blanket_.To, float(row) / (kAlong - 1)); }
    float& At(int column, int row) { return heights_[size_t(row * kAcross + column)]; }
    float At(int column, int row) const {
        return heights_[size_t(std::clamp(row, 0, kAlong - 1) * kAcross +
                               std::clamp(column, 0, kAcross - 1))];
    }
    float HeightOver(const std::vector<Limb>& limbs, float x, float z) const;
    void Soften();
    void AddRows(MeshData& mesh, int first, int last, Color color) const;

    const Blanket& blanket_;
    const float from_;
    std::array<float, kAcross * kAlong> heights_;
};

// Cloth follows the upper side of a limb and leaves it in a straight slope.
float Blanket::Drape::HeightOver(const std::vector<Limb>& limbs, float x, float z) const {
    constexpr float slope = 0.7071f; // of the radius, where it leaves
    const Vec3 at{x, 0, z};
    float height = blanket_.Height;
    for (const Limb& limb : limbs) {
        const Vec3 way = Level(limb.to - limb.from);
        const float length = Dot(way, way), along = Dot(at - limb.from, way);
        const float share = length > 1e-6f ? std::clamp(along / length, 0.f, 1.f) : 0;
        const Vec3 on = Blend(limb.from, limb.to, share);
        const float aside = Length(Level(at - on)), r = limb.radius;
        const float above =
            aside < slope * r ? std::sqrt(r * r - aside * aside) : 2 * slope * r - aside;
        height = std::max(height, on.y + above + kThick);
    }
    return height;
}

void Blanket::Drape::Soften() {
    const Drape before = *this;
    for (int row = 0; row < kAlong; ++row)
        for (int column = 0; column < kAcross; ++column) {
            const float around = before.At(column - 1, row) + before.At(column + 1, row) +
                                 before.At(column, row - 1) + before.At(column, row + 1);
            At(column, row) = std::max(before.At(column, row), around / 4);
        }
}

MeshData Blanket::Drape::Mesh() const {
    MeshData mesh;
    AddRows(mesh, 0, kFoldRows, blanket_.Fold);
    AddRows(mesh, kFoldRows, kAlong - 1, blanket_.Cloth);
    return mesh;
}

void Blanket::Drape::AddRows(MeshData& mesh, int first, int last, Color color) const {
    const uint32_t start = uint32_t(mesh.vertices.size());
    const float wide = blanket_.Width / (kAcross - 1), deep = (blanket_.To - from_) / (kAlong - 1);
    for (int row = first; row <= last; ++row)
        for (int column = 0; column < kAcross; ++column) {
            const bool hangs = column == 0 || column == kAcross - 1 || row == kAlong - 1;
            const float height =
                (hangs ? blanket_.Height : At(column, row)) - (hangs || row == 0 ? 2 * kThick : 0);
            const Vec3 normal{(At(column - 1, row) - At(column + 1, row)) / wide, 2,
                              (At(column, row - 1) - At(column, row + 1)) / deep};
            mesh.vertices.push_back({.pos = {X(column), height, Z(row)},
                                     .normal = Normalize(normal),
                                     .color = color,
                                     .surface = Surface::Satin});
        }
    for (int row = first; row < last; ++row)
        for (int column = 0; column + 1 < kAcross; ++column) {
            const uint32_t a = start + uint32_t((row - first) * kAcross + column), b = a + kAcross;
            for (const uint32_t i : {a, b, a + 1, a + 1, b, b + 1})
                mesh.lists[MeshData::Both].push_back(i);
        }
}

void Blanket::Cover(Object& sleeper) {
    sleeper_ = sleeper;
    resting_ = 0;
    SetEnabled(true);
    if (cloth_) return;
    cloth_ = object->AddChild("Blanket").Add<MeshRenderer>([](MeshRenderer& renderer) {
        renderer.SetMaterial(std::make_shared<Material>("Blanket"));
    });
}

void Blanket::Uncover() {
    sleeper_ = nullptr;
    resting_ = 0;
    SetEnabled(true);
}

std::vector<Blanket::Limb> Blanket::Limbs() const {
    std::vector<Limb> limbs;
    auto* animator = sleeper_ ? sleeper_->GetBelow<Animator>() : nullptr;
    if (!animator || !animator->Bone(HumanBone::Hips)) return limbs;
    if (!animator->IsSeen()) animator->PoseNow();
    const float size = animator->BodySize * sleeper_->WorldScale().y;
    const auto place = [&](HumanBone bone) {
        return object->ToLocal(animator->Bone(bone)->Position());
    };
    for (const BodyPart& part : kBody)
        limbs.push_back({place(part.from), place(part.to), part.radius * size});
    for (const HumanBone foot : kFeet) {
        const Vec3 toes{0, -0.05f * size, kFootLength * size};
        limbs.push_back({place(foot), object->ToLocal(animator->Bone(foot)->ToWorld(toes)),
                         kFootRadius * size});
    }
    return limbs;
}

void Blanket::LateFrame() {
    if (!cloth_) return SetEnabled(false);
    const float seconds = Game::Instance().time.Delta;
    resting_ += seconds;
    if (!sleeper_)
        drawn_ -= seconds / kPutBack;
    else if (resting_ > kLiesDown)
        drawn_ = std::min(drawn_ + seconds / kDrawUp, 1.f);
    cloth_->SetEnabled(drawn_ > 0);
    if (drawn_ <= 0 && !sleeper_) return SetEnabled(false);
    if (drawn_ <= 0 || resting_ > kRests) return;
    cloth_->SetMesh(std::make_shared<MeshData>(Drape(*this, Limbs(), Ramp(0, 1, drawn_)).Mesh()));
}
