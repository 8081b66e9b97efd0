// What lies on shelves.
#pragma once
#include "art/shapes/Chance.h"
#include "art/shapes/Mesh.h"

#include <string_view>

namespace art::town {

// One row of a shelf: the mesh's frame has its origin at the middle of the back edge, and z leads
// towards whoever looks at it.
struct Row {
    Mesh& m;
    Chance& dice;
    float wide, high, deep; // what there is room for
};

void Fill(Row row, std::string_view room); // with what is kept there

} // namespace art::town
