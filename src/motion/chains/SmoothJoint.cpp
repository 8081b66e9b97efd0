/*
 * Takes a chain through its frames. BeginFrame measures how far each joint was carried since
 * EndFrame and shifts the remembered places along; each Step then takes back its share, so that
 * the forces feel the chain lagging, and turns the joints from root to tip. Init stores the pose
 * that Rest goes back to. At and Place read live_, so FindLive has to succeed before either is
 * used.
 */
#include "motion/chains/SmoothJoint.h"

#include "motion/chains/Measures.h"

using namespace chains;

namespace {

constexpr float kFullStep = 1 + 1 / 60.f;
constexpr float kRipple = 150; // degrees a metre: the wind's phase from one place to another

} // namespace

// A copy in full swing keeps the rest of its original.
void SmoothJoint::Created() {
    if (joints_.empty()) Init();
}

bool SmoothJoint::FindLive() {
    live_.clear();
    for (const Ref<Object>& joint : JointObj) {
        if (!joint) return false;
        live_.push_back(joint.Get());
    }
    // A list of joints that has changed its length since Init counts as not live, because joints_
    // is indexed alongside it.
    return !live_.empty() && live_.size() == joints_.size();
}

void SmoothJoint::Init() {
    joints_.assign(JointObj.size(), {});
    CollisionRadius.resize(Count());
    // Four joints give 0.25, so Weight grows from 0.25 at the root to 1 at the tip.
    addfd = 1 / float(std::max<size_t>(Count(), 1));
    if (!FindLive()) return;
    for (size_t i = 0; i < Count(); ++i) {
        Joint& joint = joints_[i];
        joint.OldAng = At(i).LocalRotation();
        joint.angles = AnglesOf(joint.OldAng);
        joint.OldPos = At(i).LocalPosition();
        joint.OldScale = At(i).LocalScale();
        if (i + 1 == Count()) break;
        joint.TargeLength = Distance(Place(i), Place(i + 1));
        joint.JGravity = Gravity;
    }
    Rest();
}

float SmoothJoint::Swing() const {
    float sum = 0;
    for (size_t i = 0; i < Count(); ++i)
        if (JointObj[i]) sum += AngleBetween(JointObj[i]->LocalRotation(), RestOf(i));
    return sum;
}

void SmoothJoint::Rest() {
    if (!FindLive()) return;
    for (size_t i = 0; i < Count(); ++i) {
        At(i).SetLocalPose(joints_[i].OldPos, RestOf(i));
        if (IsSoft()) At(i).SetLocalScale(joints_[i].OldScale);
    }
    for (size_t i = 0; i < Count(); ++i) {
        Joint& joint = joints_[i];
        joint.COPos = joint.place = Place(i);
        joint.HItFD = joint.HitEWp = joint.IneVPos = joint.VIKPos = {};
        joint.turn = At(i).LocalRotation();
        joint.JbRot = 1;
        if (GroupOn) GroupRest(i);
    }
    moveData = STPos = Place(0);
    SVPos = SVData = {};
    // A root at x = 1 and z = 2 starts at 450 degrees, which is 90; chains in other places start
    // elsewhere in the wave.
    rana = std::fmod(kRipple * (Place(0).x + Place(0).z), 360.f);
    STHPow.Stop();
    STIKPow.Stop();
    UColl = {};
    LeaData = {};
}

void SmoothJoint::EndFrame() {
    for (size_t i = 0; i < Count(); ++i) {
        joints_[i].place = Place(i);
        joints_[i].turn = At(i).LocalRotation();
    }
}

void SmoothJoint::FollowClip() {
    if (AvoidancePriority != 0 || !FindLive()) return;
    for (size_t i = 0; i < Count(); ++i) {
        Joint& joint = joints_[i];
        const Quat clip = At(i).LocalRotation();
        if (!joint.posed || clip == joint.turn) continue;
        // Inverse(posed) * turn is the swing alone, without the old clip pose; here it is put on
        // top of the new one.
        At(i).SetLocalRotation(clip * Inverse(*joint.posed) * joint.turn);
        joint.posed = clip;
        joint.turn = At(i).LocalRotation();
    }
}

// What it remembers of the world goes along with the body; each step then takes back its share.
void SmoothJoint::Carry(float share) {
    for (size_t i = 0; i < Count(); ++i) {
        Joint& joint = joints_[i];
        const Vec3 way = joint.way * share;
        joint.COPos += way;
        // Zero means no contact, and shifting it would make one up.
        if (!IsZero(joint.HItFD)) joint.HItFD += way;
        if (!IsZero(joint.HitEWp)) joint.HitEWp += way;
    }
    STPos += joints_[0].way * share;
    moveData += joints_[0].way * share;
}

bool SmoothJoint::BeginFrame() {
    if (!FindLive()) return false;
    for (size_t i = 0; i < Count(); ++i) {
        Joint& joint = joints_[i];
        joint.way = Place(i) - joint.place;
        // A rotation other than the one EndFrame noted was written by something else since, and is
        // taken as the clip's pose.
        if (AvoidancePriority == 0 && At(i).LocalRotation() != joint.turn)
            joint.posed = At(i).LocalRotation();
    }
    // If the root went 0.3 m and three steps share it, each finds COPos 0.1 m behind.
    Carry(1);
    return true;
}

void SmoothJoint::Step(float share) {
    Carry(-share);
    if (!Holds.empty()) {
        // Goes first, as it judges by the IKRF that ReachFor set in the step before.
        ReleaseTargets();
        VectorIKSet();
    }
    Vec3 pushes;
    int hits = 0;
    float depths = 0;
    Hitja = Chvl = 0;
    for (size_t i = 0; i < Count(); ++i) {
        Joint& joint = joints_[i];
        // Each step swings from the clip's pose anew; the motion lives on in COPos and the
        // springs.
        if (joint.posed) At(i).SetLocalRotation(*joint.posed);
        if (i + 1 < Count() && IsSoft()) joint.TargeLength = Distance(Place(i), Place(i + 1));
        if (i + 1 < Count() || IsSoft()) EDataSet(i); // nothing hangs on the tip
        // Only now, since EDataSet needs the old place for the lag.
        joint.COPos = Place(i);
        if (!IsSoft() || IsZero(joint.HItFD)) continue;
        pushes += UColl.HitVec;
        depths += UColl.Hitd1.x;
        ++hits;
    }
    if (!hits) moveData = Place(0);
    if (IsSoft()) RememberPushes(pushes, hits, depths);
}

void SmoothJoint::EDataSet(size_t i) {
    Vec3 way = (joints_[i].COPos - Place(i)) * MovingResistance;
    way = WindSet(i, way);
    way = CentrifugalSet(i, way);
    way = SpringSet(i, way);
    way = GravitySet(i, way);
    way = GravityLAddSet(i, way);
    // A joint in contact since the last step loses part of its way to friction and is not drawn
    // along by its neighbours.
    if (IsZero(joints_[i].HItFD))
        way = GroupSet(i, way);
    else
        way *= 1 - CollisionFriction;
    LineEvasiveAction(i, Holds.empty() ? way * kFullStep : way);
}
