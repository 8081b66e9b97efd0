/*
 * Gives a toy one chain that swings, shifts and squashes, with each angle kept within 20 degrees
 * of its rest. Its nonzero AddMove and AddScale are what make SmoothJoint treat it as soft. A toy
 * without a sway bone stays as it is.
 */
#include "motion/chains/Stuffing.h"

#include "art/shapes/Strand.h"
#include "motion/chains/Rigging.h"

namespace {

constexpr float kRange = 10; // metres

// Its seat stays where it is put.
const ChainManner kPlush{.MovingResistance = 0.1f,
                         .AddRectify = 0.5f,
                         .FixX = true,
                         .FixY = true,
                         .FixZ = true,
                         .MaxRange = Vec3{20},
                         .MiniRange = Vec3{-20},
                         .GravityOn = false,
                         .AddSpring = Vec3{0.5f},
                         .SpringHardness = 0.03f,
                         .SpringFriction = 0.92f,
                         .JointCollisionOn = false,
                         .EngineCollOn = true,
                         .CollisionRadiusAll = 0.08f,
                         .AddMove = Vec3{1},
                         .AddScale = Vec3{6},
                         .AddPressureGravity = 0};

} // namespace

void LetGiveWay(Object& toy) {
    Object* root = toy.Below(art::kSwayBone);
    if (!root) return;
    // AddChain chose the topmost ancestor; with the toy itself, whatever it is placed under does
    // not count as its own body.
    AddChain(*root, kPlush).Centroid = toy;
    RunChains(toy, kRange, false);
}
