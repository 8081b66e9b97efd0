// A figure with all that it wears and carries, as it is drawn from some way off: in one piece, for
// the picture pays for each single thing.
#pragma once

#include "engine/render/Likeness.h"

#include <memory>
#include <vector>

class Ensemble {
public:
    static std::unique_ptr<Ensemble> Of(const MeshRenderer& body); // none: that is no figure's
    bool IsAsBefore() const; // nobody has put off or dyed anything, or makes another face
    bool IsWorthIt() const { return parts_.size() > 1 && bones_ <= Drawing::kMostBones; }
    MeshData Mesh() const; // each part on bones of its own
    void Bend();           // as all of its bones are now
    size_t Bones() const { return bones_; }

    struct Part {
        Ref<MeshRenderer> renderer;
        std::shared_ptr<const MeshData> mesh;
        std::shared_ptr<const Material> material;
        uint32_t version; // of the material
        std::shared_ptr<const Shaper> shaper;
        std::vector<float> shapes;
        size_t bones;
    };
    const std::vector<Part>& Parts() const { return parts_; } // the body comes first

    Likeness likeness;

private:
    std::vector<Mat4> Skinning() const;

    std::vector<Part> parts_;
    size_t bones_ = 0;
};
