// A mesh as one sees it from afar.
#pragma once

#include "math/MeshData.h"

// Corners that are nearer to each other than so many metres become one; triangles that vanish by
// that are left out.
MeshData Coarsened(const MeshData& mesh, float grain);
