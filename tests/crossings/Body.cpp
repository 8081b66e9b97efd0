/*
 * Takes down where the parts of a body are at one moment, and judges from that how it rests and
 * whom it holds. The constructor reads bones and status without asking whether they are there, so
 * HasBody has to be true first. The other methods only compare two such records, of two people at
 * one moment or of one person at two.
 */
#include "Body.h"

#include "actions/water/Swim.h"
#include "characters/CharacterStatus.h"
#include "engine/animation/Animator.h"
#include "kit/characters/items/Item.h"

#include <algorithm>

namespace {

using enum HumanBone;

// An empty reference is an empty hand. What is switched off does not count, nor do bare hands as
// an item or a child named "Paw".
bool HoldsSomething(const Ref<Object>& hand) {
    return hand && std::ranges::any_of(hand->Children(), [](const auto& thing) {
               const auto* item = thing->template Get<Item>();
               const bool isHandItself = (item && item->IsBareHands()) || thing->name == "Paw";
               return thing->IsActive() && !isHandItself;
           });
}

// The search begins at the parent, so that nobody is found to carry herself. Null if she hangs on
// nothing, or on something that no character is above.
const Object* WhoCarries(const Object& who) {
    const Object* above = who.Parent();
    const auto* carrier = above ? above->GetAbove<CharacterStatus>(Among::All) : nullptr;
    return carrier ? carrier->object.Get() : nullptr;
}

} // namespace

bool HasBody(const Object& who) {
    const auto* animator = who.Get<Animator>();
    return who.IsActive() && who.Get<CharacterStatus>() && animator && animator->Bone(Head) &&
           animator->Bone(Chest);
}

Body::Body(const Object& whose) : who(&whose), carrier(WhoCarries(whose)) {
    // A trunk 0.6 long is level if its ends differ by less than 0.3 in height, a slope below 30
    // degrees; a thigh may slope up to about 48.
    constexpr float kTrunk = 0.5f, kThigh = 0.75f; // of its length, that it rises at most
    const auto& animator = *whose.Get<Animator>();
    const auto at = [&](HumanBone bone) { return animator.Bone(bone)->Position(); };
    const auto isLevel = [&](HumanBone from, HumanBone to, float rise) {
        return std::abs((at(to) - at(from)).y) < rise * Distance(at(from), at(to));
    };
    hips = at(Hips), chest = at(Chest), head = at(Head);
    forward = animator.Bone(Chest)->Forward();
    hands[0] = at(LeftHand), hands[1] = at(RightHand);
    const auto& status = *whose.Get<CharacterStatus>();
    isFull[0] = HoldsSomething(status.HandLtrm), isFull[1] = HoldsSomething(status.HandRtrm);
    // A swimmer is level too, but does not lie.
    lies = isLevel(Hips, Head, kTrunk) && !IsAfloat(whose);
    // Never both at once: whoever lies does not sit. Both thighs have to be level, so one raised
    // leg is not enough.
    sits = !lies && isLevel(LeftUpperLeg, LeftLowerLeg, kThigh) &&
           isLevel(RightUpperLeg, RightLowerLeg, kThigh);
}

// Asks only for the hands of this one: both near the other's chest, with the two face to face. So
// it can be true one way round and false the other.
bool Body::Hugs(const Body& other) const {
    constexpr float kClose = 0.65f, kOnShoulders = 0.35f; // metres
    return Distance(chest, other.chest) < kClose && Dot(forward, other.forward) < 0 &&
           std::ranges::all_of(
               hands, [&](Vec3 hand) { return Distance(hand, other.chest) < kOnShoulders; });
}

int Body::HandIn(const Body& other) const {
    constexpr float kTouch = 0.1f; // metres
    // Counts pairs of hands that touch. If only the right one touches, the result is 1; two
    // touching pairs, even by the same hand, give -1.
    int held = -1, count = 0;
    for (const int hand : {0, 1})
        for (const Vec3 theirs : other.hands)
            if (Distance(hands[hand], theirs) < kTouch) held = hand, ++count;
    return count == 1 ? held : -1; // with both of them they clap
}

bool Body::Holds(const Body& other) const {
    // Whoever is carried does not hold the carrier, however close their hands and chests are.
    return other.IsCarriedBy(*this) || (!IsCarriedBy(other) && (HandIn(other) >= 0 || Hugs(other)));
}

bool Body::IsFrozenSince(const Body& before) const {
    constexpr float kStill = 1e-5f; // metres
    // Measured from the hips, so that somebody who is only moved along, without moving a limb,
    // still counts as frozen.
    const auto isStill = [&](Vec3 Body::*part) {
        return Distance(this->*part - hips, before.*part - before.hips) < kStill;
    };
    return isStill(&Body::chest) && isStill(&Body::head) &&
           Distance(hands[0] - hips, before.hands[0] - before.hips) < kStill;
}
