// Clothes on a figure's bones. Skirts lie on the lap and wide sleeves hang down however the limbs
// are held: helper bones that follow from the others see to it.
#pragma once

#include "art/people/Drapes.h"
#include "engine/render/MeshRenderer.h"

class BodyRenderer : public ComponentOf<BodyRenderer, SkinnedMeshRenderer> {
public:
    std::shared_ptr<const art::Skeleton> Skeleton;
    std::shared_ptr<const std::vector<art::Drape>> Drapes; // none of it is in this mesh: none
    std::vector<Ref<Object>> Folds;                        // their bones

    std::vector<Mat4> Skinning() const override;
    void Seen() override;

private:
    std::vector<Mat4> Swings(std::span<const Mat4> skin) const;
};
