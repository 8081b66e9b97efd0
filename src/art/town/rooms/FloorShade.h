// Furniture and walls take light from the floor around them.
#pragma once

#include "art/shapes/Mesh.h"

namespace art::town {

// Darkens the vertices of the mesh's floors beneath and beside what stands on them.
void ShadeFloors(Mesh& mesh);

} // namespace art::town
