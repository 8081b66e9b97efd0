// What an object looks like: a mesh and its material. Several renderers may sit on one object.
#pragma once

#include "engine/objects/Object.h"
#include "engine/render/Material.h"
#include "math/Bounds.h"
#include "math/MeshData.h"

#include <optional>
#include <span>

// Bends a mesh by weights of 0..100, as expressions do a face. The topology stays.
class Shaper {
public:
    virtual ~Shaper() = default;
    virtual std::span<const std::string> Names() const = 0;
    virtual void Shape(std::span<const float> weights, MeshData& out) const = 0;
};

class MeshRenderer : public ComponentOf<MeshRenderer> {
public:
    // For builders, before the renderer runs.
    bool IsStatic = false;   // hardly ever moves or changes: drawn together with its neighbours
    bool CastsShadow = true; // if its material does
    bool ReceivesShadow = true;
    float NearDistance = 90; // up to here the mesh's near lists are drawn, beyond them its far ones
    std::optional<Bounds> NearTo; // to where in the world that is measured; none: to itself

    const std::shared_ptr<const MeshData>& Mesh() const { return mesh_; }
    void SetMesh(std::shared_ptr<const MeshData> mesh);

    // Colours, on three levels.
    const std::shared_ptr<Material>& SharedMaterial() const { return material_; }
    void SetMaterial(std::shared_ptr<Material> material);
    // This renderer's own copy, made on the first request and named with " (Instance)" appended.
    const std::shared_ptr<Material>& OwnMaterial();
    // Values over those of the material, for this renderer alone.
    const Properties& Override() const { return override_; }
    void SetOverride(Properties values);

    // Blend shapes.
    void SetShaper(std::shared_ptr<const Shaper> shaper);
    const std::shared_ptr<const Shaper>& GetShaper() const { return shaper_; }
    bool SetShape(std::string_view name, float weight); // false: has no such shape
    void SetShape(size_t index, float weight);
    float Shape(std::string_view name) const;
    std::span<const float> Shapes() const { return weights_; }

    // Where.
    bool IsSeen() const { return place_.isSeen; } // by any camera
    Bounds LocalBounds() const { return local_; }
    Bounds WorldBounds() const;
    Bounds BoundsIn(const Object& whole) const; // along the axes of what it is a part of

    void Enabled() override;
    void Disabled() override;
    void LayerChanged() override;

protected:
    virtual Bounds BoundsOf(const MeshData& mesh) const;
    void Changed();

private:
    friend class Visibility;

    Bounds BoundsUnder(const Mat4& at) const;

    std::shared_ptr<const MeshData> mesh_;
    std::shared_ptr<Material> material_;
    std::shared_ptr<const Shaper> shaper_;
    std::vector<float> weights_;
    Properties override_;
    Bounds local_;
    Id materialOwner_; // a copied renderer shares the material until it asks for its own
    struct Place {     // in Visibility; a copy begins without
        uint32_t slot = 0;
        bool isSeen = false;
        Place() = default;
        Place(const Place&) {}
    } place_;
};

// A mesh that bones move.
class SkinnedMeshRenderer : public ComponentOf<SkinnedMeshRenderer, MeshRenderer> {
public:
    static constexpr size_t kMaxBones = 64;

    std::vector<Ref<Object>> Bones; // what Skin::bone counts
    std::vector<Mat4> BindInverse;  // of each bone: from the mesh's space into the bone's

    // Of each bone, from the mesh at rest to the mesh as it is, in this object's space.
    virtual std::vector<Mat4> Skinning() const;

protected:
    Bounds BoundsOf(const MeshData& mesh) const override; // with room for every pose
};
