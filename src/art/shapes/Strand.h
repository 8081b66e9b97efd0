// A chain of bones for what hangs loose: a tail of hair, a flag, the line of a kite.
#pragma once
#include "math/MeshData.h"

#include <span>

namespace art {

// What their objects are called. Each bone's first child is the next one, or the end.
constexpr const char *kSwayBone = "sway", *kSwayEnd = "sway_end";

struct Strand {
    std::vector<Vec3> joints; // from where it is fixed to its end

    static Strand Along(std::span<const Vec3> path, size_t bones); // all of one length
    size_t Bones() const { return joints.size() - 1; }
    float PlaceOf(Vec3 point) const; // the nearest one on it, in bones from its beginning
    // Its bones are counted from `first` on; it hangs on the bone `holder`.
    Skin SkinAt(Vec3 point, size_t first, size_t holder = 0) const;
};

} // namespace art
