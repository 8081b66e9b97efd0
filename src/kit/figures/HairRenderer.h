// Long hair that swings a little behind its head. What lies close to the head stays with it.
#pragma once

#include "engine/render/MeshRenderer.h"

#include <optional>

class HairRenderer : public ComponentOf<HairRenderer, SkinnedMeshRenderer> {
public:
    static constexpr int kOrder = 2050; // after everything that moves heads

    // Tells the mesh which parts are loose: those that are far off the head's middle. Answers where
    // they hang, if there are any.
    static std::optional<Vec3> Loosen(MeshData& hair, Vec3 middle, float headSize);

    Vec3 Middle, Tip; // of the head, and of the loose hair, in this object's space

    void LateFrame() override;
    std::vector<Mat4> Skinning() const override;

protected:
    Bounds BoundsOf(const MeshData& mesh) const override;

private:
    Vec3 rest_, away_, speed_; // where the tip would hang, how far off it is, in the world
};
