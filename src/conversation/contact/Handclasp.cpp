#include "conversation/contact/Handclasp.h"

#include "actions/Carry.h"
#include "characters/ModelKinds.h"
#include "core/SystemManager.h"
#include "core/controls/Controls.h"
#include "editor/props/HeldUp.h"
#include "engine/animation/Animator.h"
#include "kit/characters/ik/CharacterIK.h"
#include "math/ShortestTurn.h"
#include "props/items/FullHand.h"

namespace {

constexpr float kStretched = 0.94f;               // of an arm that hangs loosely
constexpr float kSwing = 0.5f, kMostSwing = 0.1f; // of the clip's own, and metres to each side
constexpr float kPalm = 0.014f;                   // metres, from the middle of a hand to its skin
constexpr float kNose = 0.22f;                    // metres, from the neck, with room for a hand
constexpr float kGrip = 0.07f;                    // metres, from an adult's wrist to there
constexpr float kTakes = 0.3f;                    // seconds
constexpr Vec3 kUp{0, 1, 0};
// Metres from an adult's shoulder joint, where a friend's palms lie.
constexpr Vec3 kOnShoulder{-0.02f, 0.06f, 0}, kOnArm{0.05f, -0.13f, 0};

struct Arm {
    Vec3 shoulder, hand; // as the clip has them
    float length = 0;
};

Arm ArmOf(const Animator& body, bool isRight) {
    const auto at = [&](HumanBone left, HumanBone right) {
        return body.Bone(isRight ? right : left)->Position();
    };
    const Vec3 shoulder = at(HumanBone::LeftUpperArm, HumanBone::RightUpperArm);
    const Vec3 elbow = at(HumanBone::LeftLowerArm, HumanBone::RightLowerArm);
    const Vec3 hand = at(HumanBone::LeftHand, HumanBone::RightHand);
    return {shoulder, hand, Distance(shoulder, elbow) + Distance(elbow, hand)};
}

// How low this hand gets there.
float LowestAt(const Arm& arm, Vec3 place) {
    const float across = Length(Level(place - arm.shoulder)), length = arm.length * kStretched;
    return arm.shoulder.y - std::sqrt(std::max(length * length - across * across, 0.f));
}

// The hand of a small child comes up to the other one.
Vec3 MeetingPoint(const Arm& right, const Arm& left, Vec3 ahead) {
    Vec3 place = (right.shoulder + left.shoulder) / 2;
    const float swing = Dot(right.hand - right.shoulder, ahead) * kSwing;
    place += ahead * std::clamp(swing, -kMostSwing, kMostSwing);
    place.y = std::max(LowestAt(right, place), LowestAt(left, place));
    return place;
}

// An animal on two legs leaves its paw where it is, or lifts it to a hand that does not get there.
Vec3 GivePaw(const Animator& animal, const Arm& paw, const Arm& hand) {
    const Vec3 down = paw.hand - hand.shoulder, way = paw.hand - paw.shoulder;
    const float reach = hand.length + kGrip;
    if (Length(down) <= reach) return paw.hand;
    const Vec3 up = Normalize(hand.shoulder + Normalize(down) * reach - paw.shoulder);
    Object& foreleg = *animal.Bone(HumanBone::LeftUpperArm);
    foreleg.SetRotation(ShortestTurn(Normalize(way), up) * foreleg.Rotation());
    return paw.shoulder + up * Length(way);
}

// An umbrella stays up, and a rice ball is eaten: that hand is not given. But it takes two hands to
// carry somebody, unless the studio shows what is in them.
bool IsFree(const Object& who, bool isRight) {
    const bool staysUp = who.Get<HeldUp>() && (!CarriedBy(who) || System().controls->inStudio);
    return !isRight || !(staysUp || FullHand::IsFull(who));
}

// Fingers go on as the arm comes, and the palm looks that way.
Quat TurnOf(Vec3 arm, Vec3 palm, bool isRight) {
    const Vec3 x = Normalize(arm) * (isRight ? 1.f : -1.f);
    const Vec3 y = -Normalize(palm - x * Dot(palm, x));
    return RotationOf(x, y, Cross(x, y));
}

void Give(Object& who, bool isRight, Vec3 fingers, Vec3 place, Vec3 palm, Quat turned = {}) {
    auto* limbs = who.Get<CharacterIK>();
    if (!limbs) return;
    if (!IsFree(who, isRight)) return limbs->Release(Limb::RightHand);
    limbs->Reach(isRight ? Limb::RightHand : Limb::LeftHand,
                 {.Place = place - palm * kPalm, .Turn = turned * TurnOf(fingers, palm, isRight)},
                 kTakes);
}

// Arms cross: the right hand lies on a shoulder, the left one below the other.
void LayOnShoulders(Object& who, const Object& other) {
    const auto* body = other.Get<Animator>();
    const Object* breast = body ? body->Bone(HumanBone::Chest) : nullptr;
    if (!breast) return;
    for (const bool isRight : {true, false}) {
        const HumanBone joint = isRight ? HumanBone::LeftUpperArm : HumanBone::RightUpperArm;
        const float size = BodySizeOf(other);
        const Vec3 shoulder = body->Bone(joint)->Position();
        const Vec3 aside = breast->Rotation() * (isRight ? kOnShoulder : kOnArm) * size;
        const Vec3 place = shoulder + aside;
        Handclasp::Lay(who, isRight, place, breast->Position() - place);
    }
}

struct RaisedArm : Arm {
    Vec3 nose, ahead;
};

// To the palm of a hand that points up.
RaisedArm RaisedArmOf(const Animator& body, bool isRight) {
    const Vec3 ahead = body.object->Forward();
    const Vec3 nose =
        body.Bone(HumanBone::Head)->Position() + ahead * kNose * HeadSizeOf(*body.object);
    RaisedArm arm{ArmOf(body, isRight), nose, ahead};
    const Vec3 palm = kUp * kGrip * BodySizeOf(*body.object);
    arm.shoulder += palm;
    arm.hand += palm;
    return arm;
}

// The longer arm comes farther, so that a small child's is long enough, but not into a large face.
Vec3 PlaceToClap(const RaisedArm& one, const RaisedArm& other) {
    constexpr int kTries = 4;
    const auto reach = [](const Arm& arm) { return arm.length * arm.length * arm.length; };
    Vec3 place = Blend(one.hand, other.hand, reach(one) / (reach(one) + reach(other)));
    for (int i = 0; i < kTries; ++i)
        for (const RaisedArm* arm : {&one, &other}) {
            place += arm->ahead * std::max(0.f, Dot(arm->nose - place, arm->ahead));
            const Vec3 way = place - arm->shoulder;
            place = arm->shoulder + way * std::min(1.f, arm->length * kStretched / Length(way));
        }
    return place;
}

} // namespace

void Handclasp::Join(Object& right, Object& left, const Moved& moved) {
    const auto *leader = right.Get<Animator>(), *partner = left.Get<Animator>();
    const bool haveHands = leader && partner && leader->Bone(HumanBone::RightHand) &&
                           partner->Bone(HumanBone::LeftHand);
    if (!haveHands) return;
    if (FullHand::IsFull(right)) return LetGo(right), LetGo(left); // for as long as it eats
    const Arm its = ArmOf(*leader, true), other = ArmOf(*partner, false);
    const Vec3 ahead = right.Forward();
    const bool canReach = left.Get<CharacterIK>();
    const Vec3 meeting = IsFree(right, true) ? MeetingPoint(its, other, ahead) : its.hand;
    const Quat view = right.Rotation(), turned = view * Turned(moved.turn) * Inverse(view);
    const Vec3 place = (canReach ? meeting : GivePaw(*partner, other, its)) + view * moved.both;
    Give(right, true, place - its.shoulder, place + view * moved.right, -ahead, turned);
    Give(left, false, place - other.shoulder, place + view * moved.left, ahead, turned);
}

void Handclasp::Clap(Object& one, Object& other) {
    const auto *its = one.Get<Animator>(), *others = other.Get<Animator>();
    if (!its || !others || !its->Bone(HumanBone::RightHand) || !others->Bone(HumanBone::RightHand))
        return;
    for (const bool isRight : {true, false}) {
        if (!IsFree(one, isRight) || !IsFree(other, !isRight)) continue;
        const Vec3 place = PlaceToClap(RaisedArmOf(*its, isRight), RaisedArmOf(*others, !isRight));
        Give(one, isRight, kUp, place, one.Forward());
        Give(other, !isRight, kUp, place, other.Forward());
    }
}

void Handclasp::HoldShoulders(Object& one, Object& other) {
    LayOnShoulders(one, other);
    LayOnShoulders(other, one);
}

void Handclasp::Lay(Object& who, bool isRight, Vec3 place, Vec3 palm) {
    const auto* body = who.Get<Animator>();
    if (body && body->Bone(HumanBone::RightHand))
        Give(who, isRight, place - ArmOf(*body, isRight).shoulder, place, Normalize(palm));
}

void Handclasp::LetGo(Object& who) {
    if (auto* limbs = who.Get<CharacterIK>())
        for (const Limb hand : {Limb::LeftHand, Limb::RightHand}) limbs->Release(hand);
}
