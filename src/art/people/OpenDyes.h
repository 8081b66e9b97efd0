// Leaves the colours open that a player may change on a finished figure: two of the outfit, that of
// the hair, and one of each thing on the head. The uv of a vertex then say how much it takes of its
// mesh's first and second one; its own colour is what does not depend on them.
#pragma once
#include "art/people/Figure.h"

namespace art {

struct Dyes {
    std::vector<Color> clothes; // of body, skirt, extra, hat and ownMask
    Color hair = 0;
    std::array<Color, 3> worn{}; // glasses, mask, accessory
};
Dyes DyesOf(const Wardrobe& w, const Person& p); // in which they begin
Dyes OpenDyes(const Wardrobe& w, const Person& p, Figure& f);

} // namespace art
