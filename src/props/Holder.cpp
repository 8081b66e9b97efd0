/*
 * Works out whose body a transform belongs to and how that body grips things. The constructor
 * looks for the body above it and derives the part from that; PalmOf and WristOf then fit poses
 * written for a grown person's hand to other sizes, bears and animals.
 */
#include "props/Holder.h"

#include "characters/ModelKinds.h"
#include "engine/animation/Animator.h"
#include "props/DeskObjManager.h"

namespace {

using Part = Holder::Part;

constexpr Palm kPaw{{0.065f, -0.05f, 0.01f}, 1.5f}; // of bears
constexpr Vec3 kForepaw{0.07f, -0.05f, 0};
constexpr float kForAnimals = 1.6f; // their legs are short for the rest of them
constexpr std::string_view kAnimalsHead = "Headtrm";

// Rides and other machines have none.
const Animator* BodyOf(const Object& trm) {
    const auto* animator = trm.GetAbove<Animator>(Among::All);
    const bool hasHead =
        animator && (animator->Bone(HumanBone::Head) || AnimalsHead(*animator->object));
    return hasHead ? animator : nullptr;
}

Part PartOf(const Object& trm, bool isOfSomebody) {
    // Comes before the names, so that a piece of furniture with a node called head stays a seat.
    if (!isOfSomebody) return Part::Seat;
    if (DeskObjManager::isHand(trm))
        return DeskObjManager::isTrmLeft(trm) ? Part::LeftHand : Part::RightHand;
    if (trm.name == "head" || trm.name == "face" || trm.name == kAnimalsHead) return Part::Head;
    return trm.name.starts_with("shoulder") ? Part::Shoulder : Part::Body;
}

} // namespace

// The struct has to declare body before part, since part is worked out from body.
Holder::Holder(Object& trm) : trm(trm), body(BodyOf(trm)), part(PartOf(trm, body)) {}

Object* AnimalsHead(Object& who) { return who.Below(kAnimalsHead); }

Palm PalmOf(const Animator& body) {
    if (isTeddy(*body.object)) return kPaw;
    // At a BodySize of 0.5 things are 0.8 as large as their pose says, while the palm's place is
    // only halved.
    if (AnimalsHead(*body.object)) return {kForepaw * body.BodySize, kForAnimals * body.BodySize};
    return {kGrownPalm.at * body.BodySize, body.BodySize};
}

// An animal that stands up has paws that point ahead where hands point aside.
Mat4 WristOf(const Holder& hand) {
    if (!AnimalsHead(*hand.body->object)) return {};
    const float aside = hand.part == Part::LeftHand ? 90 : -90;
    // Takes out the bone's own scale and puts in the body's: a body of 1 and a bone of 0.5 give 2.
    const float size = hand.body->object->WorldScale().y / hand.trm.WorldScale().y;
    return Mat4(Turned({0, aside, 0})) * Mat4::Scaling(Vec3{size});
}
