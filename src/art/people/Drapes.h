// Cloth that hangs free: strands of bones that swing, and how everything between them follows.
#pragma once
#include "art/people/Skeleton.h"
#include "art/shapes/Strand.h"

namespace art {

enum class DrapeKind : uint8_t { Skirt, Apron, Cape, Sleeve, Scarf, Tail };

// What its objects are called. Each bone's first child is the next one, or the end.
constexpr const char* kFold = "fold";

struct Drape {
    DrapeKind kind{};
    Bone holder = Hips;
    float facing = 0; // degrees: where it looks, away from the body
    Strand strand;
    float offLegs = 0;       // metres from the middle of a thigh; 0: it may lie in them
    std::vector<Skin> knots; // of each joint: what carries the cloth there while nothing swings

    Mat4 ToFold(size_t bone) const; // from the mesh's space into that of the bone at rest
};

// Strands side by side. The knots are bones for the mesh: they count from kSkinBones on, through
// all drapes.
class Curtain {
public:
    using AtRest = Skin (*)(Vec3);
    Curtain(std::vector<Drape>& drapes, AtRest atRest) : drapes_(drapes), atRest_(atRest) {}

    // From left to right; where it hangs is in any measure that SkinAt uses, too.
    void Hang(float where, Drape drape);
    void Close(float round) { round_ = round; } // the last one is next to the first one
    Skin SkinAt(float where, Vec3 point) const;

private:
    struct Hanging {
        float where;
        size_t drape, knot; // the first one of the drape
    };
    std::vector<Drape>& drapes_;
    AtRest atRest_;
    std::vector<Hanging> strands_;
    float round_ = 0;
};

// The knots' matrices, which follow those of SkinOf. A swing is that of a strand's bone, seen from
// its holder; none: nothing swings.
std::vector<Mat4> KnotsOf(const Skeleton& s, std::span<const Drape> drapes,
                          std::span<const Mat4> skin, std::span<const Mat4> swings = {});

Skin Weights(std::initializer_list<std::pair<int, float>> parts); // the four largest come first

} // namespace art
