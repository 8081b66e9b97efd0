// Joints that hold on to something, and take those before them along.
#include "motion/chains/SmoothJoint.h"

#include "motion/chains/Measures.h"

using namespace chains;

Vec3 SmoothJoint::IKAveragePosSet() const {
    Vec3 sum;
    for (const Hold& hold : Holds)
        if (size_t(hold.FixedJointNo) < Count()) sum += Place(size_t(hold.FixedJointNo));
    return sum / float(Holds.size());
}

// Whoever lets go swings back to where it was when it took hold.
void SmoothJoint::ReleaseTargets() {
    if (IsZero(AddSpring)) return;
    const bool holds = std::ranges::any_of(Holds, &Hold::IKRF);
    if (holds && !moveIKonPos) {
        moveIKonPos = IKAveragePosSet();
        STIKPow.Stop();
    } else if (!holds && moveIKonPos) {
        const Vec3 way = *moveIKonPos - IKAveragePosSet();
        STIKPow = {.at = (Unit(way) * IKRange * 0.25f + way * 0.5f) * AddIKSpring};
        moveIKonPos.reset();
    }
}

void SmoothJoint::ReachFor(Hold& hold, size_t i, Vec3 outOfRange) {
    Vec3& goal = joints_[i].VIKPos;
    const Vec3 target = hold.FixedTarget->Position();
    if (!hold.IKRangeOn) {
        goal = target;
        return;
    }
    hold.IKtgl = Distance(target, Place(i));
    hold.IKRF = hold.IKtgl < IKRange;
    goal =
        hold.IKRF ? Blend(target, Place(i), IKRangeDecline ? hold.IKtgl / IKRange : 0) : outOfRange;
}

// From the tip to the root, a bone's length apart.
void SmoothJoint::VectorIKSet() {
    for (Joint& joint : joints_) joint.VIKPos = {};
    for (size_t i = Count() - 1; i > 0; --i) {
        Vec3 chained;
        if (i + 1 < Count())
            if (const Vec3 next = joints_[i + 1].VIKPos; !IsZero(next))
                chained = next + Unit(Place(i) - next) * joints_[i].TargeLength;
        joints_[i].VIKPos = chained;
        for (Hold& hold : Holds)
            if (size_t(hold.FixedJointNo) == i && hold.FixedTarget) ReachFor(hold, i, chained);
    }
}
