#include "kit/figures/BodyRenderer.h"

#include "engine/animation/Animator.h"

std::vector<Mat4> BodyRenderer::Skinning() const {
    std::vector<Mat4> skin = SkinnedMeshRenderer::Skinning();
    if (!Skeleton || skin.size() != art::BoneCount) return skin;
    art::Matrices bones;
    for (size_t i = 0; i < bones.size(); ++i)
        bones[i] = skin[i] * Mat4::Translation(Skeleton->rest[i]);
    const auto cloth = art::ClothOf(*Skeleton, bones);
    skin.insert(skin.end(), cloth.begin(), cloth.end());
    if (!Drapes) return skin;
    const std::vector<Mat4> knots = art::KnotsOf(*Skeleton, *Drapes, skin, Swings(skin));
    skin.insert(skin.end(), knots.begin(), knots.end());
    return skin;
}

// Of each fold, how it has turned away from its holder.
std::vector<Mat4> BodyRenderer::Swings(std::span<const Mat4> skin) const {
    std::vector<Mat4> swings;
    const Mat4 toObject = Inverse(object->Matrix());
    for (const art::Drape& drape : *Drapes) {
        const Mat4 toHolder = Inverse(skin[drape.holder]) * toObject;
        for (size_t i = 0; i < drape.strand.Bones(); ++i) {
            const Object* fold =
                swings.size() < Folds.size() ? Folds[swings.size()].Get() : nullptr;
            swings.push_back(fold ? toHolder * fold->Matrix() * drape.ToFold(i) : Mat4{});
        }
    }
    return swings;
}

// Its bones may have stood still for a long time.
void BodyRenderer::Seen() {
    auto* animator = object->GetAbove<Animator>(Among::All);
    if (!animator) return;
    animator->PoseNow();
    animator->object->Call("PosedNow"); // for those who bend the bones after the clips
}
