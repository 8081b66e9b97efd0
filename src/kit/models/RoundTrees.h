// Puts a round tree over each plain one near the eye. No leaves hang between the lens and whom
// it follows.
#pragma once

#include "art/town/Town.h"
#include "engine/objects/Object.h"

class Camera;
class Material;

class RoundTrees : public ComponentOf<RoundTrees> {
public:
    std::vector<art::town::Tree> Trees;
    std::vector<art::Mesh> Kinds;
    std::shared_ptr<Material> Leaves;

    void LateFrame() override;

private:
    void StepAside(const Camera& camera) const;

    std::vector<size_t> shown_;
    Ref<Object> grove_; // all of them in one mesh
    Vec3 lookedFrom_{1e9f};
};
