/*
 * Makes a chain of the bones from a prop's sway bone on and ties the last joint to a hook where
 * that joint hangs now, so that the middle swings between two held ends. A prop without such a
 * bone stays as it is.
 */
#include "motion/chains/Stringing.h"

#include "art/shapes/Strand.h"
#include "motion/chains/Rigging.h"

namespace {

constexpr float kRange = 50; // metres

const ChainManner kString{.FixRoot = false,
                          .Windage = 0.06f,
                          .RandWind = Vec3{0.5f},
                          .WindPendulum = Vec3{1},
                          .WindSpeed = 0.45f,
                          .InertiaOn = false,
                          .Gravity = -0.003f,
                          .CentrifugalForce = 0,
                          .JointCollisionOn = false};

} // namespace

void LetStringSwing(Object& prop) {
    Object* root = prop.Below(art::kSwayBone);
    if (!root) return;
    SmoothJoint& string = AddChain(*root, kString);
    for (const Ref<Object>& joint : string.JointObj) joint->name = "string"; // no pennant's bone
    const Object& end = *string.JointObj.back();
    // The hook is a child of the prop and moves with it. IKRangeOn stays off, so the joint reaches
    // for it from however far.
    string.Holds = {{.FixedTarget = prop.AddChild("hook", prop.ToLocal(end.Position())),
                     .FixedJointNo = int(string.JointObj.size()) - 1}};
    RunChains(prop, kRange, false);
}
