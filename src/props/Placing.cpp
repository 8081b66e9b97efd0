#include "props/Placing.h"

#include "actions/SitObject.h"
#include "art/people/Figure.h"
#include "characters/ModelKinds.h"
#include "engine/animation/Animator.h"
#include "engine/render/MeshRenderer.h"
#include "kit/models/Extent.h"
#include "props/FreePlace.h"

#include <algorithm>
#include <span>

namespace {

constexpr Vec3 kMirror{-1, 1, 1};

// Of an adult, from where the hips lie.
constexpr Vec3 kLap{0, 0.15f, 0.2f}, kKneelingLap{0, 0.21f, 0.2f};

// What is to be seen of it, in its own measures.
Bounds ExtentOf(Object& prop) {
    const Mat4 toProp = Inverse(prop.Matrix());
    std::optional<Bounds> all;
    for (const MeshRenderer* part : prop.GetAllBelow<MeshRenderer>(Among::All)) {
        const Bounds own = ExtentOf(*part);
        const Mat4 place = toProp * part->object->Matrix();
        for (int corner = 0; corner < 8; ++corner) {
            const Vec3 side{float(corner & 1), float(corner >> 1 & 1), float(corner >> 2)};
            const Vec3 at = (place * Vec4{own.lo + own.Size() * side, 1}).Xyz();
            all = Joined(all.value_or(Bounds{at, at}), Bounds{at, at});
        }
    }
    return all.value_or(Bounds{});
}

// Of the box round a turned one.
Vec3 HalfTurned(Vec3 half, Quat turn) {
    return Abs(turn * Vec3{half.x, 0, 0}) + Abs(turn * Vec3{0, half.y, 0}) +
           Abs(turn * Vec3{0, 0, half.z});
}

// Where a thing lies on heads that are no person's, in the measures for which worn things are made.
struct Rest {
    std::string_view thing; // a word in its name
    Vec3 at, size{1};
};
// Some are made to lie on hair.
constexpr Rest kOnAnimals[] = {{"Tiara", {0, -0.045f, -0.085f}},
                               {"Crown", {0, -0.045f, 0}},
                               {"PartyHat", {0, -0.045f, 0}},
                               {"", {}}};
// A bear's head is too large for any hat, which sits on top.
constexpr Rest kOnBear[] = {{"Tiara", {0, 0.225f, -0.115f}},
                            {"Crown", {0, 0.225f, -0.03f}},
                            {"PartyHat", {0, 0.225f, -0.03f}},
                            {"Mask", {0, 0.11f, 0.05f}, Vec3{1.3f}},
                            {"Headset", {0, 0.13f, -0.03f}, {1.5f, 1.1f, 1.5f}},
                            {"", {0, 0.31f, -0.03f}}};

Mat4 PlaceOn(std::span<const Rest> head, const std::string& thing) {
    const auto rest = std::ranges::find_if(
        head, [&](const Rest& each) { return thing.find(each.thing) != thing.npos; });
    return Mat4::Translation(rest->at) * Mat4::Scaling(rest->size);
}

// In the world, in the same measures.
Mat4 HeadOf(const Animator& body, const std::string& thing) {
    if (const Object* animals = AnimalsHead(*body.object)) {
        const bool isMask = thing.find("Mask") != thing.npos;
        return isMask ? animals->Parent()->Child("Muzzle")->Matrix()
                      : animals->Matrix() * PlaceOn(kOnAnimals, thing);
    }
    const Object& head = *body.Bone(HumanBone::Head);
    if (isTeddy(*body.object)) return head.Matrix() * PlaceOn(kOnBear, thing);
    const Object* face = head.Child("face");
    const float headScale = face ? face->LocalScale().y / art::kFaceNode : 1;
    return head.Matrix() * art::WornPlace(body.BodySize, headScale * art::kBigHead);
}

Mat4 LocalMatrix(const Object& object) {
    return Mat4::Translation(object.LocalPosition()) * Mat4(object.LocalRotation()) *
           Mat4::Scaling(object.LocalScale());
}

// How far a thing has to move towards an animal's toes, or its paw would hide it. What sticks out
// of it, as whatever has a handle, is held as people hold it.
float WayToToes(const Object& paw, const Animator& body, const Bounds& thing) {
    // In radii of the leg, as a right hand. It also hides what lies on its sole.
    constexpr Bounds kHides{{-1, -3, -1}, {1.5f, 2, 1}};
    constexpr float kIsSeen = 0.66f, kMayHide = 0.3f; // of the thing
    const float radius = paw.WorldScale().y / body.object->WorldScale().y;
    const Vec3 from = Max(kHides.lo * radius, thing.lo), end = kHides.hi * radius,
               hidden = Max(Min(end, thing.hi) - from, Vec3{}) / thing.Size();
    const float across = hidden.y * hidden.z;
    if (!(across * hidden.x > kIsSeen)) return 0;
    return end.x - thing.lo.x - kMayHide / across * thing.Size().x;
}

void Put(Object& prop, const Mat4& place) {
    const Vec3 x = place[0].Xyz(), y = place[1].Xyz(), z = place[2].Xyz();
    prop.SetLocalPose(place[3].Xyz(), RotationOf(Normalize(x), Normalize(y), Normalize(z)));
    prop.SetLocalScale({Length(x), Length(y), Length(z)});
}

// Several may sit side by side, and small ones near the edge. Whoever has ordered may be away.
Vec3 PlaceOf(const Object* eater, const Object& seat) {
    constexpr Vec3 kBench{4, 2, 0.6f};
    const Vec3 at = eater ? seat.ToLocal(eater->Position()) : Vec3{};
    return Bounds{-kBench, kBench}.Has(at) ? Level(at) : Vec3{};
}

} // namespace

// What is drawn beside its origin stays in the hand all the same.
PropPose Mirrored(const PropPose& pose, Object& prop) {
    const Vec3 middle = ExtentOf(prop).Center() * pose.size;
    const Quat turn = Turned(pose.turn), mirrored{{turn.x, -turn.y, -turn.z}, turn.w};
    const Vec3 there = (pose.at + turn * middle) * kMirror;
    return {there - mirrored * middle, AnglesOf(mirrored), pose.size};
}

PropPose Upright(Object& prop) {
    constexpr Vec3 kThumbUp{90, 0, 0};
    const Bounds extent = ExtentOf(prop);
    const Vec3 away{0, -extent.Half().z, 0};
    return {kGrownPalm.at + away - Turned(kThumbUp) * extent.Center(), kThumbUp};
}

void PutInHand(Object& prop, const Holder& hand, const PropPose& pose) {
    const Palm palm = PalmOf(*hand.body);
    const Vec3 side = hand.part == Holder::Part::LeftHand ? kMirror : Vec3{1};
    const Quat turn = Turned(pose.turn);
    const Vec3 size = pose.size * palm.size;
    Vec3 at = (palm.at + (pose.at * side - kGrownPalm.at) * palm.size) * side;
    if (const Object* paw = hand.trm.Child("Paw")) {
        const Bounds extent = ExtentOf(prop);
        const Vec3 middle = (at + turn * (extent.Center() * size)) * side,
                   half = HalfTurned(extent.Half() * size, turn);
        at.x += WayToToes(*paw, *hand.body, {middle - half, middle + half}) * side.x;
    }
    Put(prop, WristOf(hand) * Mat4::Translation(at) * Mat4(turn) * Mat4::Scaling(size));
}

void CutToBite(Object& prop, float widest) {
    const Holder hand(*prop.Parent());
    if (!hand.IsHand()) return;
    const Palm palm = PalmOf(*hand.body);
    const Vec3 size = OwnSpaceOf(prop).Size();
    const float part = widest * palm.size / std::min(size.x, size.z);
    if (part >= 1) return;
    prop.SetLocalPose(Blend(palm.at, prop.LocalPosition(), part), prop.LocalRotation());
    prop.SetLocalScale(prop.LocalScale() * part);
}

void StandOnPalm(Object& prop, Quat turn) {
    const Holder hand(*prop.Parent());
    if (!hand.IsHand()) return;
    const Mat4 place = hand.trm.Matrix() * WristOf(hand);
    const Bounds extent = OwnSpaceOf(prop);
    const Vec3 foot{extent.Center().x, extent.lo.y, extent.Center().z};
    prop.SetPose((place * Vec4{PalmOf(*hand.body).at, 1}).Xyz() - turn * foot, turn);
}

void PutOnBody(Object& prop, const Holder& bone, const PropPose& pose) {
    const float size = PalmOf(*bone.body).size;
    prop.SetLocalPose(pose.at * size, Turned(pose.turn));
    prop.SetLocalScale(pose.size * size);
}

void PutOnHead(Object& prop, const Holder& head, const Object& original) {
    Put(prop,
        Inverse(head.trm.Matrix()) * HeadOf(*head.body, original.name) * LocalMatrix(original));
}

void PutBefore(Object& prop, const Object& seat, const Object* eater, const PropPose& pose) {
    const Quat turn = Turned(pose.turn);
    const Bounds extent = ExtentOf(prop);
    const Vec3 middle = extent.Center(), half = Abs(turn * extent.Half());
    const Vec3 hips = PlaceOf(eater, seat);
    const auto table = FreePlace(seat, hips.x, prop).Find({half.x, half.z}, pose.at.x);
    const auto* chair = seat.Get<SitObject>();
    const Vec3 lap = chair && chair->SeizaPose ? kKneelingLap : kLap;
    const Vec3 place = table.value_or(hips + lap * (eater ? BodySizeOf(*eater) : 1));
    prop.SetLocalPose(place - turn * Vec3{middle.x, extent.lo.y, middle.z}, turn);
}
