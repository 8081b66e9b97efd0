// Hair from recipes: a cap that follows a hair line, locks laid over it, then tails, braids and
// buns.
#pragma once
#include "art/people/Recipe.h"
#include "art/shapes/Strand.h"

namespace art {

// What a hat leaves to the hair: nothing shows above its brim.
struct HatRoom {
    float brim = 9;                  // height above the head joint; 9: no hat
    bool hood = false, bare = false; // only the fringe shows; nothing at all
    bool flat = false;               // something is tied round it

    bool IsCovered() const { return brim < 9; }
};

// Hair that hangs free, and can swing.
struct Tress {
    Strand strand;
    std::vector<uint32_t> vertices;
};

// Around the head joint, on an adult's head. coarse: half the locks, for far away, but the same
// strands.
std::vector<Tress> DrawHair(Mesh& m, std::span<const Piece> style, const Palette& colors,
                            HatRoom room = {}, bool coarse = false);

constexpr Vec3 kHeadMiddle{0, 0.082f, -0.006f};
// The skull as an egg. phi: degrees from the front (right is +); down: 0 crown, 1 the egg's
// equator, then 0.2 m a unit.
Vec3 OnHead(float phi, float down, float lift);

} // namespace art
