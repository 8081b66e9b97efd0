// Where the corners of a mesh are in the world just now, bent by its bones.
#pragma once

#include "math/Vec.h"

#include <vector>

class MeshRenderer;

std::vector<Vec3> CornersOf(const MeshRenderer& part);
