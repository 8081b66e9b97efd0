// Bullet's tree of boxes, put together anew: neighbours share a branch, and branches are as long
// as each other. Rays look into half as many boxes as in the trees that Bullet makes.
#pragma once

#include "engine/physics/Bullet.h"

void Regroup(btDbvtNode*& root); // of a tree, or of a branch
