// Where a bone's end goes: forces first, then what is in its way, then the pull to its rest.
#include "motion/chains/SmoothJoint.h"

#include "motion/chains/Measures.h"

using namespace chains;

namespace {

constexpr float kLeastTurn = 0.001f; // of a rotation's parts
constexpr float kBackToRest = 0.05f; // a step, after a contact
constexpr float kAtRest = 1e-5f;     // square metres: a joint that hardly moves is held by friction

Quat Mixed(Quat from, Quat to, float share) {
    // Shares beyond the ends give the end itself, so Between gets only what lies inside.
    return share <= 0 ? from : share >= 1 ? to : Between(from, to, share);
}

Vec3 Wrapped(Vec3 degrees) {
    return {WrappedAngle(degrees.x), WrappedAngle(degrees.y), WrappedAngle(degrees.z)};
}

} // namespace

// The turn about the bone's own axes that points it from td to md.
Quat SmoothJoint::PosRotSet(Vec3 od, Vec3 md, Vec3 td, const Object& tra) const {
    // In the bone's own axes, so that callers can multiply the result onto the local rotation from
    // the right.
    const Quat toLocal = Inverse(tra.Rotation());
    const Vec3 now = toLocal * Unit(td - od), wanted = toLocal * Unit(md - od);
    if (IsZero(now) || IsZero(wanted)) return {};
    Quat turn = ShortestTurn(now, wanted);
    // Drops turns below about a tenth of a degree, which would show as trembling. The parts no
    // longer make a unit quaternion after that, hence Normalize.
    for (float* part : {&turn.x, &turn.y, &turn.z})
        if (std::abs(*part) < kLeastTurn) *part = 0;
    return Normalize(turn);
}

// With a rest of 10 degrees and a range of 20 either way, 45 becomes 30. Axes that aren't fixed
// keep their angle.
Quat SmoothJoint::FixingSet(Quat qd, size_t i) const {
    if (!FixX && !FixY && !FixZ) return qd;
    const Vec3 rest = joints_[i].angles;
    Vec3 angles = AnglesOf(qd), away = Wrapped(angles - rest);
    if (std::abs(away.y) > 90 && std::abs(away.z) > 90) { // the same turn, told by other angles
        // From a rest of zero, 170, 180, 180 is really 10, 0, 0; without this, all three would be
        // clamped although the bone has hardly turned.
        angles = {180 - angles.x, angles.y + 180, angles.z + 180};
        away = Wrapped(angles - rest);
    }
    const bool isFixed[] = {FixX, FixY, FixZ};
    for (size_t a = 0; a < 3; ++a)
        if (isFixed[a]) angles[a] = rest[a] + std::clamp(away[a], MiniRange[a], MaxRange[a]);
    return Turned(angles);
}

Quat SmoothJoint::RootDiminution(Quat turn, size_t i) const {
    return Mixed(joints_[i].OldAng, FixingSet(At(i).LocalRotation() * turn, i), AddEffect);
}

// Before anything is in the way. Answers where the end is.
Vec3 SmoothJoint::TurnFreely(size_t i, Vec3 end, bool isFree) {
    Joint& joint = joints_[i];
    Object& bone = At(i);
    const bool hasNext = i + 1 < Count();
    if (AvoidancePriority == 2) {
        // A contact sets the share to 0; after it, 20 free steps bring it back to 1.
        joint.JbRot = isFree ? std::min(joint.JbRot + kBackToRest, 1.f) : 0;
        bone.SetLocalRotation(FixingSet(Mixed(bone.LocalRotation(), joint.OldAng, joint.JbRot), i));
        if (AddEffect >= 1 || !hasNext) return end;
        return Blend(Place(i) + bone.Rotation() * joints_[i + 1].OldPos, end, AddEffect);
    }
    // With full effect the end passes on unchanged, and RotMoveSet does the turning later.
    if (!hasNext || (AddEffect >= 1 && AvoidancePriority != 1)) return end;
    Quat turn = RootDiminution(PosRotSet(Place(i), end, Place(i + 1), bone), i);
    if (AvoidancePriority == 1)
        turn = Mixed(turn, Mixed(joint.OldAng, turn, Weight(i)), AddRectify);
    bone.SetLocalRotation(turn);
    // Measured anew from the bone, since the limits may have kept it from the wanted end; contacts
    // are then tested from where it really points.
    return Place(i) + bone.Rotation() * joints_[i + 1].OldPos;
}

void SmoothJoint::LineEvasiveAction(size_t i, Vec3 ddv) {
    Joint& joint = joints_[i];
    const bool hasNext = i + 1 < Count();
    // UColl and LeaData serve the whole chain and still hold what the joint handled before this
    // one left, so they are read before they are cleared.
    const Vec3 before = UColl.HitVec;
    const bool isFree = IsZero(joint.HItFD) && IsZero(before) && IsZero(LeaData.HitVec);
    UColl = {};
    LeaData = {};

    Vec3 end;
    // Forces only turn the bone: however large ddv is, the end comes back to TargeLength from the
    // joint.
    if (hasNext) end = Place(i) + Unit(Place(i + 1) + ddv - Place(i)) * joint.TargeLength;
    LeaData.EWpos = end = TurnFreely(i, end, isFree);
    if (!hasNext) {
        if (!IsZero(joint.HItFD)) joint.HItFD = {};
        return MoveAndScaleSet(i, false, 0);
    }

    bool touches = false;
    if (EngineCollOn) {
        UColl = EngineMSCollisionSet(i, Place(i), end, before);
        touches = !IsZero(UColl.HitVec);
        end += UColl.HitVec;
        if (touches) oldHP = UColl.HitVec;
    }
    Vec3 aside;
    const bool touchesWorld = touches;
    const bool touchesSpheres = TouchSpheres(i, before, touchesWorld, aside);
    // When both the world and spheres push, the end goes halfway between their two answers.
    if (touchesWorld) LeaData.EWpos = touchesSpheres ? (LeaData.EWpos + end) * 0.5f : end;
    touches = touchesWorld || touchesSpheres;
    if (EngineGCollOn) {
        const Vec3 more = GroupEngineCollisionset(i, LeaData.EWpos);
        aside = IsZero(aside) ? more : IsZero(more) ? aside : (aside + more) * 0.5f;
    }
    LeaData.EWpos += aside;

    if (IsSoft() && touches && !IsZero(UColl.HitVec)) PressureDeformationSet(i, UColl);
    // HItFD still tells of the last step here, so this is the moment the contact ends. A swing
    // already under way is not restarted.
    if (!touches && !IsZero(joint.HItFD) && IsZero(STHPow.at)) ReleaseSpringSet(oldHP);
    if (AvoidancePriority == 2) // the rest is where the bone points now
        LeaData.EWpos =
            Blend(LeaData.EWpos, Blend(Place(i + 1), LeaData.EWpos, Weight(i)), AddRectify);
    if (const Vec3 way = joint.COPos - Place(i);
        CollisionFriction > 0 && !IsZero(joint.HItFD) && !IsZero(joint.HitEWp)) {
        // A joint that moved 1 mm gives 0.1, so with a friction of 0.5 the end is drawn 0.45 of
        // the way back to its last aim. From about 3 mm on nothing holds it, nor when it did not
        // move at all.
        const float moved = way == Vec3{} ? 1 : std::min(Dot(way, way) / kAtRest, 1.f);
        LeaData.EWpos = Blend(LeaData.EWpos, joint.HitEWp, (1 - moved) * CollisionFriction);
    }
    joint.HitEWp = LeaData.EWpos;
    RotMoveSet(i, LeaData.EWpos);
    MoveAndScaleSet(i, UColl.HitJF, UColl.Hitd1.z);
    // Cleared last, because the release and the friction above depend on it.
    if (!touches) joint.HItFD = {}, UColl.HitJF = false;
}

void SmoothJoint::RotMoveSet(size_t i, Vec3 pos) {
    if (FixRoot && i == 0) return;
    Object& bone = At(i);
    const Vec3 from = Place(i), held = joints_[i + 1].VIKPos;
    // Adds the way to the held goal and the way the forces want, and aims between them. A zero
    // VIKPos means that no hold pulls here.
    const Vec3 aim = IsZero(held) ? pos : from + Unit(held - from + pos - from);
    Quat turn = bone.LocalRotation() * PosRotSet(from, aim, Place(i + 1), bone);
    // The other priorities have applied AddRectify earlier, so it acts once. In full, the first of
    // four joints keeps a quarter of its turn.
    if (AvoidancePriority == 0)
        turn = Mixed(turn, Mixed(joints_[i].OldAng, turn, Weight(i)), AddRectify);
    // The limits come last, so that nothing mixed in before can lead past them.
    bone.SetLocalRotation(FixingSet(turn, i));
}
