// What pulls and pushes at the end of each bone.
#include "motion/chains/SmoothJoint.h"

#include "motion/chains/Measures.h"

using namespace chains;

namespace {

// Squares, to compare without a root: about 0.22 and 0.32 mm.
constexpr float kStill = 5e-8f, kNearlyStill = 1e-7f; // square metres
constexpr float kNoWay = 6e-7f;                       // metres along an axis
constexpr float kNoSpeed = 1e-4f;
constexpr float kSwell = 0.05f; // of a gust, in a step

Vec3 Without(Vec3 v, float least) {
    // Asked this way round, a value that is not a number becomes 0, too, and does not spread
    // through the springs.
    for (size_t a = 0; a < 3; ++a)
        if (!(std::abs(v[a]) >= least)) v[a] = 0;
    return v;
}

// The square of the chord between two directions: at 0.1 radians it is 0.00999 instead of 0.01. No
// arc cosine is needed, which is inexact for small angles.
float SquareOfAngle(Vec3 a, Vec3 b) { // radians; good for small ones
    const Vec3 way = Unit(a) - Unit(b);
    return Dot(way, way);
}

} // namespace

Vec3 SmoothJoint::WindSet(size_t i, Vec3 pos) {
    if (IsZero(Wind)) return pos;
    // The root draws the gust for the whole chain, so joints have to be taken from the root on.
    // With RandWind at 0.5 its strength lies between 0.5 and 1 on each axis, and rand only creeps
    // towards it, so that no gust hits at once.
    if (i == 0 && !IsZero(RandWind)) {
        if (chance_.Chance(0.1f))
            gust_ = Vec3{1} - RandWind +
                    RandWind * Vec3{chance_.Unit(), chance_.Unit(), chance_.Unit()};
        rand = Blend(rand, gust_, kSwell);
    }
    // Moves on with every joint, not every step, so each is a little ahead of the one before and a
    // wave runs down the chain. Five joints at 0.8 degrees make 4 a step: a full swing takes 90
    // steps.
    rana = std::fmod(rana + WindSpeed, 360.f);
    const float swing = std::sin(Rad(rana));
    const Vec3 push = Wind * rand * (swing * addfd * float(i));
    // The way back is weakened, so cloth hangs downwind on the whole instead of swinging evenly
    // about its rest.
    return pos + (swing < 0 ? push * WindPendulum : push);
}

// By how far the next joint has turned about the middle of the body.
Vec3 SmoothJoint::CentrifugalSet(size_t i, Vec3 pos) const {
    if (CentrifugalForce == 0 || !Centroid || i == 0 || i + 1 >= Count()) return pos;
    const Vec3 middle = Centroid->Position(), next = Place(i + 1);
    // A square has no sign: turning either way drives the cloth outwards. 0.1 radians with a force
    // of 14 and a bone of 0.1 m push the second joint by about 0.014 m.
    const float turned = SquareOfAngle(next - middle, joints_[i + 1].COPos - middle);
    return pos +
           Unit(next - middle) * (turned * CentrifugalForce * joints_[i].TargeLength * float(i));
}

// Changes the speed it is given and answers the new one, which the caller has to add to the place.
// From rest, 0.1 m away, with hardness 0.1 and friction 0.95, it begins with 0.0095.
Vec3 SmoothJoint::springVecSet(Vec3 opv, Vec3 tpv, Vec3& vad) const {
    return vad = (vad + (tpv - opv) * SpringHardness) * SpringFriction;
}

// Swings back to nothing, and ends when it has hardly moved for a while.
void SmoothJoint::Settle(Impulse& impulse) const {
    if (IsZero(impulse.at)) return;
    impulse.at = Without(impulse.at + springVecSet(impulse.at, {}, impulse.speed), kNoWay);
    const float size = Dot(impulse.at, impulse.at);
    // Counts steps in a row, since a swing is also small for a moment when it passes the middle.
    // At a friction of 0.95 the limit is 31.6, so it ends after 32 quiet ones.
    impulse.still = size > kNearlyStill ? 0 : impulse.still + 1;
    const float limit = 30 / (SpringFriction > 0 ? SpringFriction : 1);
    if (size <= kStill || float(impulse.still) >= limit) impulse.Stop();
}

void SmoothJoint::RestRootSpring() {
    SVData = SVPos = {};
    STPos = moveData = Place(0);
}

// After a hold is lost, the further away, the more.
Vec3 SmoothJoint::TargetTerm(size_t i) const {
    float away = 0;
    for (const Hold& hold : Holds)
        if (size_t(hold.FixedJointNo) == i + 1) away = hold.IKtgl;
    const float gain = (AddSpring.x + AddSpring.y + AddSpring.z) * 0.33f;
    if (away < IKRange || gain == 0) return {};
    return STIKPow.at * ((1 / gain + (away - IKRange) * (1 - 1 / gain)) / float(Count()));
}

Vec3 SmoothJoint::SpringSet(size_t i, Vec3 pos) {
    // A bone that has touched something starts the spring anew, or the swing stored up would press
    // it into the thing.
    if (!IsZero(joints_[i].HItFD)) RestRootSpring();
    if (IsZero(AddSpring)) return pos;
    STPos += springVecSet(STPos, moveData, SVPos);
    SVData = Without(STPos - Place(0), kNoWay);
    if (Dot(SVData, SVData) <= kStill) RestRootSpring();
    Settle(STHPow);
    Settle(STIKPow);
    // While STHPow still swings, it silences both the trailing spring and the pull of a lost hold.
    if (!IsZero(STHPow.at)) SVData = {};
    const Vec3 offset = IsZero(STHPow.at) ? SVData + TargetTerm(i) : Vec3{};
    // AddSpring works along the joint's own axes, so the offset is turned into them, scaled, and
    // turned back below.
    const Vec3 own = LocalOf(i, offset) * AddSpring;
    return Dot(own, own) > kStill ? pos + At(i).Rotation() * own : pos;
}

Vec3 SmoothJoint::GravitySet(size_t i, Vec3 pos) {
    if (!GravityOn) return pos;
    const float weight = joints_[i].JGravity;
    Vec3 pull{0, weight, 0};
    if (InertiaOn) {
        Vec3& speed = joints_[i].IneVPos;
        // Grows towards the root, where more of the chain hangs below; the last joint gets just
        // half its weight.
        const float goal = 0.5f * weight * (1 + addfd * float(Count() - 1 - i));
        speed = (speed + (Vec3{0, goal, 0} - pos) * InertiaSpeed) * InertiaFriction;
        speed = Without(speed, kNoSpeed);
        // Takes most of the plain weight back out, for the speed to replace it. At AddInertia 1
        // and friction 0.92 only 8 % of the weight stays beside the speed; at 0 all of it does.
        Vec3 more = speed - pull * InertiaFriction;
        if (!IsZero(Wind)) more *= WindPendulum;
        pull += more * AddInertia;
    }
    return pos + pull;
}

// What lies on something nearby is heavier.
Vec3 SmoothJoint::GravityLAddSet(size_t i, Vec3 pos) const {
    const Joint& joint = joints_[i];
    if (IsZero(joint.HItFD)) return pos;
    const float away = Distance(joint.HItFD, Place(i));
    // A contact a quarter of the way down the bone adds three quarters of Gravity, one at the end
    // nothing. A bone without length gets all of it, and no division by zero.
    const float share = joint.TargeLength > 0 ? std::min(away / joint.TargeLength, 1.f) : 0;
    return pos + Vec3{0, Gravity * (1 - share), 0};
}

namespace {

// Zero stands for a joint that is not there; GroupSet leaves the chain alone then.
Vec3 PlaceIn(const SmoothJoint* chain, size_t joint) {
    if (!chain || joint >= chain->JointObj.size() || !chain->JointObj[joint]) return {};
    return chain->JointObj[joint]->Position();
}

} // namespace

// Away from its neighbours is where its wearer turns it.
Quat SmoothJoint::CarrierTurn() const {
    const Object* carrier = At(0).Parent();
    return carrier ? carrier->Rotation() : Quat{};
}

// With one neighbour it keeps its distance, between two its side of their middle: as it was when
// all hung at rest for the first time.
void SmoothJoint::GroupRest(size_t i) {
    const size_t next = i + 1;
    // An EOffP that is set is never measured again, so this must first run while all chains hang
    // at rest.
    if (next >= Count() || !NexToSJData[0] || !IsZero(joints_[next].EOffP)) return;
    const Vec3 self = Place(next), first = PlaceIn(NexToSJData[0].Get(), next);
    if (!NexToSJData[1])
        joints_[next].EOffP = {-0.5f * Distance(self, first), 0, 0};
    else
        joints_[next].EOffP =
            Inverse(CarrierTurn()) *
            Unit(self - (self * 2 + first + PlaceIn(NexToSJData[1].Get(), next)) / 4);
}

Vec3 SmoothJoint::GroupSet(size_t i, Vec3 pos) {
    const size_t next = i + 1;
    if (!GroupOn || next >= Count() || !NexToSJData[0]) return pos;
    const Vec3 self = Place(next), first = PlaceIn(NexToSJData[0].Get(), next);
    const float strength = addfd * float(next) * AddGroup;
    if (IsZero(first)) return pos;
    if (!NexToSJData[1]) {
        // Measured at 0.1 m, EOffP.x is -0.05. At 0.14 m this gives 0.07 - 0.05 = 0.02 towards the
        // neighbour; if that one does the same, the gap is right again.
        const Vec3 way = first - self;
        return pos + (way * 0.5f + Unit(way) * joints_[next].EOffP.x) * strength;
    }
    const Vec3 second = PlaceIn(NexToSJData[1].Get(), next);
    if (IsZero(second)) return pos;
    const Vec3 middle = (self * 2 + first + second) / 4;
    const Vec3 aside = CarrierTurn() * joints_[next].EOffP * OffsetGroup;
    // As far from the middle as it is now, but on the side it had at rest: this corrects the
    // direction, not the distance. An OffsetGroup of -1 swaps the sides.
    const Vec3 goal = middle + aside * Distance(self, middle);
    return pos + (goal - self) * strength;
}
