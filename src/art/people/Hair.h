// Hair from recipes: a cap that follows a hair line, locks laid over it, then tails, braids and
// buns.
#pragma once
#include "art/people/Recipe.h"
#include "art/shapes/Strand.h"

namespace art {

// What a hat leaves to the hair: nothing shows above its brim.
struct HatRoom {
    float brim = 9;                  // height above the head joint; 9: no hat
    float wide = 9;                  // radius; crowns sit on top, with hair all round
    bool hood = false, bare = false; // only the fringe shows; nothing at all
    bool flat = false;               // something is tied round it

    bool IsCovered() const { return brim < 9; }
    bool Takes(Vec3 p, float below) const {
        return p.y > brim - below && p.x * p.x + p.z * p.z < wide * wide;
    }
};

// Hair that hangs free, and can swing. A hat that hides it leaves its strand.
struct Tress {
    Strand strand;
    std::vector<uint32_t> vertices;
};

// Around the head joint, on an adult's head. coarse: half the locks, for far away, but the same
// strands.
std::vector<Tress> DrawHair(Mesh& m, std::span<const Piece> style, const Palette& colors,
                            HatRoom room = {}, bool coarse = false);

// How far hair, or else the skull, reaches from the head's middle. What hangs further off than
// "most" does not count.
float ReachOf(const Mesh& hair, Vec3 way, float most);

constexpr Vec3 kHeadMiddle{0, 0.082f, -0.006f};
// The skull as an egg. phi: degrees from the front (right is +); down: 0 crown, 1 the egg's
// equator, then 0.2 m a unit.
Vec3 OnHead(float phi, float down, float lift);

} // namespace art
