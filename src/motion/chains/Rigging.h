// Makes chains of bones ready to swing.
//   SmoothJoint& tail = AddChain(dog.Below("tail"), manner);
#pragma once

#include "motion/chains/SmoothJoint.h"

#include <span>

// From the root along each first child.
SmoothJoint& AddChain(Object& root, const ChainManner& manner);
// Moves all chains below it while somebody sees it from so near. The option for hair stills those
// of the living.
void RunChains(Object& owner, float range, bool isAlive);
// The spheres of all sets on those objects and below them.
void ColliderAutoSet(SmoothJoint& chain, std::span<Object* const> ColliderRootObj);
// Side by side; the outer ones have one neighbour. A ring has no ends.
void GroupSJSet(std::span<SmoothJoint* const> chains, bool isRing);
