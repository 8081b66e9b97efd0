/*
 * Hangs spring chains on an animal's tail and ears, each with a pull scaled to the length of its
 * first bone, and sets them going once they are in place.
 */
#include "motion/chains/Wagging.h"

#include "motion/chains/Rigging.h"

namespace {

constexpr float kRange = 25; // metres

const ChainManner kTail{.FixRoot = false,
                        .AvoidancePriority = 0,
                        .MovingResistance = 0.1f,
                        .GravityOn = false,
                        .SpringHardness = 0.01f,
                        .SpringFriction = 0.96f,
                        .JointCollisionOn = false},
    kEar{.FixRoot = false,
         .MovingResistance = 0.1f,
         .FixX = true,
         .FixY = true,
         .FixZ = true,
         .MaxRange = Vec3{30},
         .MiniRange = Vec3{-30},
         .GravityOn = false,
         .SpringHardness = 0.03f,
         .SpringFriction = 0.94f,
         .JointCollisionOn = false};

struct Loose {
    const char* bone;
    const ChainManner& manner;
    float trail; // how far it stays behind, for its length
};
const Loose kLoose[] = {{"tail", kTail, 2.5f}, {"ear.L", kEar, 8}, {"ear.R", kEar, 8}};

} // namespace

void LetTailSway(Object& animal) {
    for (const Loose& loose : kLoose)
        if (Object* root = animal.Below(loose.bone)) {
            // A copy, because both ears share one constant manner and the pull differs with each
            // bone's length.
            ChainManner manner = loose.manner;
            // The bone must have a child, as its first one marks the length. A tail bone of 0.2 m
            // gets 2.5 * 0.2 = 0.5.
            const float length = Distance(root->Position(), root->Children().front()->Position());
            manner.AddSpring = Vec3{loose.trail * length};
            AddChain(*root, manner);
        }
    // An animal with no joint below it has nothing to run.
    if (!animal.GetBelow<SmoothJoint>(Among::All)) return;
    RunChains(animal, kRange, true);
}
