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
    return skin;
}

// Its bones may have stood still for a long time.
void BodyRenderer::Seen() {
    auto* animator = object->GetAbove<Animator>(Among::All);
    if (!animator) return;
    animator->PoseNow();
    animator->object->Call("PosedNow"); // for those who bend the bones after the clips
}
