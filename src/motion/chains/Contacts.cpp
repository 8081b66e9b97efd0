// What a bone bumps into. It is a capsule, as thick at each joint as that one is.
#include "motion/chains/SmoothJoint.h"

#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "motion/chains/Measures.h"

using namespace chains;

float SmoothJoint::CollisionRadiusSet(float cro, float crt, float ratio) const {
    return Blend(cro, crt, std::clamp(ratio, 0.f, 1.f));
}

// Fast bones are thicker, so that they do not pass through anything between two steps.
float SmoothJoint::SpeedRadiusSet(size_t i) {
    // With AddRadius at 1 nothing would grow, so SCRAdd is left alone, too.
    if (AddRadius == 1) return 1;
    const bool isFast = Distance(Place(i), joints_[i].COPos) > SpeedCRange;
    // One value for the whole chain, and each call moves it by a tenth, those for the bridges to
    // neighbours included. Ten fast calls in a row bring it from 0 to full thickness; slow ones
    // take it back as gradually.
    SCRAdd = std::clamp(SCRAdd + (isFast ? 0.1f : -0.1f), 0.f, 1.f);
    // The bone at the root (i = 0) keeps its size, and an AddRadius below 1 counts as 1: speed
    // never makes a bone thinner.
    return 1 + std::max(AddRadius - 1, 0.f) * addfd * float(i) * SCRAdd;
}

// Answers depth, distance along the bone and its radius there; zero if it does not touch.
Vec3 SmoothJoint::LinePosHItTestSet(Vec3 pos1, LEAData& lead, Vec3 pos3, float Radius, size_t i) {
    const float length = joints_[i].TargeLength;
    const Vec3 along = Unit(lead.EWpos - pos1), toSphere = pos3 - pos1;
    const float before = Dot(toSphere, along), away = Length(toSphere);
    const float radius = CollisionRadiusSet(CollisionRadius[i], CollisionRadius[i + 1],
                                            before / std::max(away, 1e-5f)) *
                         SpeedRadiusSet(i);
    // The nearest place on the bone. A sphere before the joint or beyond the end is measured from
    // that end of the bone.
    lead.JotPos = pos1 + along * std::clamp(before, 0.f, length);
    const Vec3 out = lead.JotPos - pos3;
    // Radii of 0.02 and 0.075 with 0.08 between the middles overlap by 0.015.
    const float depth = radius + Radius - Length(out);
    if (depth < 0) {
        lead.CNormal = {};
        return {};
    }
    // The direction is taken at the first touch and kept until a test misses and clears it. So a
    // bone that has sunk past the middle of a sphere is still pushed back to the side it came
    // from.
    if (IsZero(lead.CNormal)) lead.CNormal = out;
    // CNormal is still zero if the sphere's middle lies exactly on the bone. Then the way from the
    // last contact to where the end was must do.
    const Vec3 push =
        IsZero(lead.CNormal) ? Unit(joints_[i + 1].COPos - joints_[i].HItFD) : Unit(lead.CNormal);
    lead.HitWPos = lead.JotPos + Unit(pos3 - lead.JotPos) * radius;
    lead.HitVec = push * depth;
    // The end moves at once, so the next sphere is tested against a bone already pushed out of
    // this one. The order of CollList therefore matters.
    lead.EWpos += lead.HitVec;
    return {depth, Distance(pos1, lead.JotPos), radius};
}

// Two tests in one pass: the bone itself, summed up in UColl, and its bridges to the neighbours,
// summed up in aside. The answer tells only of the bone. What aside holds on entry is added to and
// divided along with the rest, so it should come in as zero.
bool SmoothJoint::TouchSpheres(size_t i, Vec3 nvold, bool touchesWorld, Vec3& aside) {
    if (!JointCollisionOn && !GCollisionOn) return false;
    Vec3 sizes, normals, onSpheres, onBone;
    int hits = 0, pushes = 0;
    for (const Ref<SmoothColliderClass>& each : CollList) {
        SmoothColliderClass* sphere = each.Get();
        if (!sphere || !sphere->ThisEnabled || !sphere->ThisTransform) continue;
        const Vec3 middle = sphere->ThisTransform->Position();
        if (JointCollisionOn) {
            const Vec3 hit = LinePosHItTestSet(Place(i), LeaData, middle, sphere->ThisRadius, i);
            sphere->ThisCNormal = LeaData.CNormal;
            normals += LeaData.CNormal;
            if (hit.x > 0) {
                sphere->ThisHitVec = LeaData.HitVec;
                sizes += hit;
                onSpheres += LeaData.HitWPos;
                onBone += LeaData.JotPos;
                ++hits;
            }
        }
        if (!GCollisionOn) continue;
        // Uses the end as the spheres so far have left it, not as it was on entry.
        const Vec3 push = GroupCollisionset({LeaData.EWpos, middle, sphere->ThisRadius}, i);
        aside += push;
        pushes += !IsZero(push);
    }
    if (pushes) aside /= float(pushes);
    Joint& joint = joints_[i];
    if (!hits) {
        joint.JGravity = Gravity;
        return false;
    }
    // If the world touches as well, UColl already holds that contact, and each sum is halved into
    // a mean: depths of 0.01 and 0.02 give 0.015. Otherwise the sums stand as they are, which
    // counts on an empty UColl.
    const float count = float(hits), share = touchesWorld ? 0.5f : 1;
    const Vec3 size = sizes / count;
    // Takes the contact place from before this test, so it must come before HItFD is overwritten
    // below.
    UColl.HitWPos = (UColl.HitWPos + joint.HItFD) * share;
    UColl.Hitd1 = (UColl.Hitd1 + size) * share;
    UColl.HitVec = (UColl.HitVec + Unit(normals + nvold) * size.x) * share;
    UColl.JotPos = (UColl.JotPos + onBone / count) * share;
    joint.HItFD = touchesWorld ? (joint.HItFD + onSpheres / count) * share : onSpheres / count;
    UColl.HitJF = true;
    oldHP = UColl.HitVec;
    return true;
}

// The colliders within that distance of the way, but for the bone's own.
template <class F> void SmoothJoint::ForEachNear(Vec3 from, Vec3 to, float radius, F use) const {
    // A sphere around the middle that holds the whole capsule: 0.1 m long and 0.02 thick, it
    // reaches 0.07. It also finds things beside the bone, so each user has to measure the depth
    // itself.
    const Vec3 middle = (from + to) / 2;
    const Object* body = Centroid ? Centroid.Get() : &At(0);
    for (Collider* each : Game::Instance().physics.OverlapSphere(
             middle, Distance(from, to) / 2 + radius, {.ignore = body})) {
        const Object& owner = *each->object;
        if (NonUCollTag.empty() || owner.tag != NonUCollTag) use(*each);
    }
}

// Turns the bone about its joint until its end is out of what it touches.
SmoothJoint::UCollData SmoothJoint::EngineMSCollisionSet(size_t i, Vec3 jopos, Vec3 ewpos,
                                                         Vec3 nvold) {
    UCollData touch;
    Joint& joint = joints_[i];
    const float thick = SpeedRadiusSet(i), radiusO = CollisionRadius[i],
                radiusE = CollisionRadius[i + 1], length = joint.TargeLength;
    const Vec3 along = Unit(ewpos - jopos), end = jopos + along * length;
    if (IsZero(along)) return touch;
    Vec3 sizes, places, onBone, pushes;
    int hits = 0;
    ForEachNear(jopos, end, std::max(radiusO, radiusE) * thick, [&](Collider& collider) {
        // Asked from the end, this only tells how far along the bone the collider lies. The depth
        // needs a second question, from that place on the bone.
        const Vec3 way = collider.ClosestPoint(end) - jopos;
        const float ahead = Dot(along, way);
        if (ahead <= 0 || Length(way) >= length + radiusE) return;
        const Vec3 at = jopos + along * std::min(ahead, length);
        const float radius = thick * CollisionRadiusSet(radiusO, radiusE, ahead / length);
        const Vec3 near = collider.ClosestPoint(at);
        const float away = Distance(at, near);
        if (radius <= away) return;
        sizes += {radius - away, Length(way), radius};
        places += near;
        onBone += at;
        // No distance means that the place lies within the collider, so there is no way out to
        // read from it. The middle of its bounds stands in.
        pushes += IsZero(at - near) ? at - collider.Bounds().Center() : at - near;
        ++hits;
    });
    // Pushes from opposite sides may cancel each other out. Without a direction to turn to, that
    // counts as no touch.
    if (!hits || IsZero(pushes)) {
        joint.JGravity = Gravity;
        return touch;
    }
    const float count = float(hits);
    touch.HitWPos = std::exchange(joint.HItFD, places / count);
    touch.Hitd1 = sizes / count;
    touch.JotPos = onBone / count;
    touch.HitJF = true;
    // Aims the bone at the contact moved out by its depth, then stretches that to full length, so
    // the length never changes. With length 0.1, a contact at 0.05 and a depth of 0.01 square to
    // it, the end goes 0.0196 aside and 0.0019 back.
    const Vec3 through = along * touch.Hitd1.y + Unit(pushes + nvold) * touch.Hitd1.x;
    touch.HitVec = jopos + Unit(through) * length - end;
    return touch;
}

// Between this bone's end and that of each neighbour lies a bridge, which things push at, too.
template <class F> Vec3 SmoothJoint::FromNeighbours(size_t i, F push) const {
    // Joints are paired by their number, and a neighbour too short to have this one is passed
    // over. The mean counts only those that push, so one idle neighbour does not halve the other's
    // push.
    Vec3 sum;
    int pushes = 0;
    for (const Ref<SmoothJoint>& each : NexToSJData) {
        const SmoothJoint* next = each.Get();
        if (!next || i + 1 >= next->JointObj.size() || !next->JointObj[i + 1]) continue;
        const Vec3 one = push(next->JointObj[i + 1]->Position(), next->CollisionRadius[i + 1]);
        sum += one;
        pushes += !IsZero(one);
    }
    return pushes > 1 ? sum / float(pushes) : sum;
}

Vec3 SmoothJoint::GroupCollisionset(const GroupCollData& gcd, size_t i) {
    return FromNeighbours(
        i, [&](Vec3 end, float radius) { return GroupCollisionDataSet(end, radius, gcd, i); });
}

Vec3 SmoothJoint::GroupCollisionDataSet(Vec3 ntsjt, float ntsjc, const GroupCollData& gcd,
                                        size_t i) {
    const Vec3 bridge = ntsjt - gcd.Pos2, toSphere = gcd.Pos3 - gcd.Pos2;
    const float away = Length(toSphere), ahead = Dot(Unit(toSphere), Unit(bridge));
    // Nothing for the bone at the root, for a middle further away than the neighbour, or for one
    // clearly behind: -0.2 is an angle of about 101 degrees.
    if (i < 1 || away > Length(bridge) || ahead < -0.2f) return {};
    const Vec3 probe = gcd.Pos2 + Unit(bridge) * ((away + gcd.Radius) * std::sin(ahead));
    const float reach = gcd.Radius + CollisionRadiusSet(CollisionRadius[i + 1], ntsjc, ahead);
    const Vec3 out = probe - gcd.Pos3;
    // Only what is missing: a reach of 0.085 with 0.07 between them pushes by 0.015, and one of
    // 0.06 by nothing.
    return Unit(out) * std::max(reach - Length(out), 0.f);
}

Vec3 SmoothJoint::GroupEngineCollisionset(size_t i, Vec3 ewpos) {
    return FromNeighbours(i, [&](Vec3 end, float radius) {
        return EngineGCollisionSet(i, ewpos, end, CollisionRadius[i + 1], radius);
    });
}

Vec3 SmoothJoint::EngineGCollisionSet(size_t i, Vec3 jopos, Vec3 njpos, float radiusO,
                                      float radiusE) {
    const float thick = SpeedRadiusSet(i), length = Distance(jopos, njpos);
    const Vec3 along = Unit(njpos - jopos);
    if (IsZero(along)) return {};
    Vec3 sum;
    int hits = 0;
    ForEachNear(jopos, njpos, std::max(radiusO, radiusE) * thick, [&](Collider& collider) {
        const float ahead = Dot(along, collider.Bounds().Center() - jopos);
        if (ahead < 0) return;
        const Vec3 at = jopos + along * std::min(ahead, length), near = collider.ClosestPoint(at);
        const float radius = thick * CollisionRadiusSet(radiusE, radiusO, ahead / length),
                    away = Distance(at, near);
        if (radius <= away) return;
        // Within the collider the direction leads away from its object's place. A little of the
        // bridge and of the end's own movement is added, so that it is rarely zero even when both
        // places coincide.
        const Vec3 out = IsZero(at - near)
                             ? at - collider.object->Position() + (at - jopos) * 0.1f +
                                   Place(i + 1) - joints_[i + 1].COPos
                             : at - near;
        sum += Unit(out) * (radius - away);
        ++hits;
    });
    return hits ? sum / float(hits) : Vec3{};
}
