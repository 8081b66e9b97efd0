// Tufts of grass around the eye, most of them where a lawn ends.
#pragma once

#include "art/shapes/Mesh.h"
#include "engine/objects/Object.h"

#include <functional>
#include <map>
#include <optional>

class Material;

class GrassTufts : public ComponentOf<GrassTufts> {
public:
    std::function<std::optional<float>(float x, float z)> LawnAt; // its height, if there is one
    std::shared_ptr<Material> Blades;

    void LateFrame() override;

private:
    struct Tuft {
        Vec3 at;
        uint32_t chance;
    };
    using Tile = std::pair<int, int>;

    const std::vector<Tuft>& On(Tile tile);
    std::vector<Tuft> GrownOn(Tile tile) const;

    std::map<Tile, std::vector<Tuft>> grown_;
    Ref<Object> shown_; // all of them in one mesh
    Vec3 lookedFrom_{1e9f};
};
