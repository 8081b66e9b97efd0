// What is drawn around a seat or a table and faces up.
#pragma once

#include "math/Bounds.h"

#include <array>
#include <optional>
#include <vector>

class MeshRenderer;
class Object;

class Tops {
public:
    // In that part of the object's own space, but for people, and for what is left out.
    Tops(const Object& object, const Bounds& space, const Object* without = nullptr);

    std::optional<float> At(float x, float z) const; // the highest

private:
    using Face = std::array<Vec3, 3>;
    void TakeIn(const MeshRenderer& renderer, const Mat4& toObject);
    void TakeIn(const Face& face);

    const Bounds space_;
    std::vector<Face> faces_;
};
