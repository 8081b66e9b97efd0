// The front door of a house that nobody can enter. It is painted on the wall; while its people come
// and go, a leaf that turns is before it, and behind that their hall.
#pragma once
#include "art/town/Site.h"

namespace art::town {

struct FrontDoor {
    float width, height;
    Color color, glass;
};

void Draw(Mesh& m, const FrontDoor& door); // its foot is the origin, and z leads out
void AddLeaf(Site& site, const House& house, const Door& at, const FrontDoor& door);

} // namespace art::town
