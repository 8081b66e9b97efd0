/*
 * Lets characters shrink and grow, gives them a big head and turns them into children and back.
 * ChangeSizeSmall and ChangeSizeBig only set a goal and a direction, and enable the component.
 * ChangeSize then moves the scale towards the goal by the time that has passed, and calls TakeSize
 * on arrival, which adapts speed, mass, jump, colliders and camera. SmallFlag and BigFlag tell of
 * a change under way, isSmall and isBig of the size last reached.
 */
#include "actions/Carry.h"
#include "actions/CharacterHealth.h"
#include "actions/EmptyHands.h"
#include "actions/RigidbodyCharacterController.h"
#include "actions/Sit.h"
#include "actions/Situation.h"
#include "actions/SizePoints.h"
#include "actions/combat/ImpulseCollider.h"
#include "characters/CharacterMarkers.h"
#include "characters/CharacterStatus.h"
#include "characters/OwnSize.h"
#include "characters/WearsOff.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "core/trophies/TrophyManager.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "kit/Layers.h"
#include "kit/characters/abilities/Fall.h"
#include "kit/characters/abilities/Jump.h"
#include "kit/characters/camera/CameraController.h"
#include "kit/characters/ik/CharacterIK.h"
#include "npc/CharacterAI.h"
#include "world/effects/HeadMarks.h"

namespace {

// The first two are scales to arrive at, while kEvenBigger multiplies the scale that somebody has.
constexpr float kSmall = 0.2f, kBig = 4, kEvenBigger = 1.4f;
constexpr float kAboutNormal = 0.1f;
constexpr float kShrinks = 1, kGrows = 2; // of its normal size, a second
constexpr float kBigHead = 4, kHugeHead = 12;

// How somebody of that size moves: metres a second, and kilograms.
struct Manner {
    float run, jump, weight;
};
constexpr Manner kNormal{3.6f, 4.9f, 50}, kTiny{1.4f, 3, 50}, kGiant{9, 15, 5000};

template <class T> void SetBig(const Object& character, bool isBig) {
    if (auto* part = character.Get<T>()) part->BigFlag = isBig;
}

bool IsPlayed(const CharacterStatus& who) {
    const auto* system = SystemManager::Instance();
    return system && system->m_Character == who.object;
}

// Null for everybody but the played character, so that others can change size without moving the
// camera.
CameraController* ViewOf(const CharacterStatus& who) {
    return IsPlayed(who) ? System().cameras->m_CameraController.Get() : nullptr;
}

// A giant's capsule begins above benches and fences, and so above cars and boxes, too. The legs
// bump into what can be pushed, and step over all else.
void SetLegs(Object& character, bool isBig) {
    auto* controller = character.Get<CharacterController>();
    Object* old = character.Child("Legs");
    // Somebody has legs exactly while big. If that is so already nothing happens, and a giant who
    // grows again gets no second pair.
    if (!controller || bool(old) == isBig) return;
    if (!isBig) return old->Destroy();
    Object& legs = character.AddChild("Legs");
    legs.SetLayer(Layer::Legs);
    controller->m_LinkedColliders.emplace_back(legs.Add<CapsuleCollider>([&](CapsuleCollider& its) {
        its.Radius = controller->Radius;
        // With a step height of 1 and a radius of 0.5 the capsule is 2 high and its center is at
        // 1, so it begins at the ground and overlaps the one above.
        its.Height = controller->m_MaxStepHeight + 2 * its.Radius;
        its.Center = {0, its.Height / 2, 0};
    }));
}

// Where others have no looks any more, a giant would vanish before everybody's eyes.
void ShowFromAfar(const CharacterStatus& who) {
    auto* mind = who.object->Get<CharacterAI>();
    if (!mind || who.isAnimal) return; // herds are always seen
    // This also takes the privilege away again when a giant is back to normal.
    mind->VisibleAlways = who.isBig;
    if (who.isBig) mind->CharaView(true);
}

} // namespace

void CharacterStatus::ChangeSizeSmall() {
    const float size = object->LocalScale().y;
    // A change already under way is not started again, and whoever is small stays so. The
    // tolerance is there because scales are seldom met exactly.
    if (SmallFlag || (isSmall && size < OriginalSize + kAboutNormal)) return;
    SmallFlag = true;
    BigFlag = false;
    // One step at a time: with an OriginalSize of 1, a giant of 4 goes to 1 first, and only from
    // there does another call lead to 0.2.
    ChangeSizeScale = size > OriginalSize + kAboutNormal ? OriginalSize : kSmall;
    SetEnabled(true);
    if (auto* view = ViewOf(*this)) view->SetAnchorUpperBody(true);
}

void CharacterStatus::ChangeSizeBig(bool Kyosei) {
    const float size = object->LocalScale().y;
    if (BigFlag || (isBig && size > OriginalSize - kAboutNormal && !Kyosei)) return;
    BigFlag = true;
    SmallFlag = false;
    // With an OriginalSize of 1, somebody of 0.2 goes to 1, and from 1 to 4. Kyosei lets even a
    // giant grow on, from 4 to 5.6, and takes somebody of normal size to 1.4 only.
    ChangeSizeScale = size < OriginalSize ? OriginalSize : Kyosei ? size * kEvenBigger : kBig;
    if (ChangeSizeScale > OriginalSize) GetUp(*object);
    SetEnabled(true);
    if (auto* view = ViewOf(*this)) view->SetAnchorNeck(true);
}

// At once also where nobody sees it: whoever is asleep would wake up as a giant.
void CharacterStatus::RegainSize(bool atOnce) {
    // Whoever is on somebody is handed to WearsOff, and no change of size begins here.
    if (IsOnSomebody(*object)) return WearsOff::Begin(*object);
    if (isSmall || SmallFlag)
        ChangeSizeBig(false);
    else if (isBig || BigFlag)
        ChangeSizeSmall();
    const bool changes = SmallFlag || BigFlag;
    // The flags stay set although the scale is there already: the next ChangeSize finds the goal
    // reached and calls TakeSize, without which speed and mass would stay those of the old size.
    if (changes && (atOnce || !object->IsActive())) object->SetLocalScale(Vec3{ChangeSizeScale});
}

void CharacterStatus::ShareSize() const {
    const Ref<Object> carried = CarriedBy(*object);
    if (!carried) return;
    auto& other = *Ref(carried->Get<CharacterStatus>());
    // Equal flags mean that the carrier is normal, as nobody is small and big at once. A giant who
    // carries somebody small, or the reverse, cancels the effect, and the carried one becomes
    // normal.
    const bool isUsual = isSmall == isBig || (isBig ? other.isSmall : other.isBig);
    other.ChangeSizeScale = isUsual ? other.OriginalSize : ChangeSizeScale;
    // This hands over the manner of moving at once, without ChangeSize and its gradual approach;
    // it does not set a scale.
    other.TakeSize();
    WearsOff::Begin(*other.object);
}

void CharacterStatus::BigFaceStart() {
    if (isBigFace2 || !HeadOf(*this)) return;
    (isBigFace1 ? isBigFace2 : isBigFace1) = true;
    ChangeFaceScale = isBigFace2 ? kHugeHead : kBigHead;
    BigFaceFlag = true;
    SetEnabled(true);
}

void CharacterStatus::ChangeBodySize(bool child) {
    const bool isUsual = !isSmall && !isBig && !SmallFlag && !BigFlag;
    // Only somebody of normal size can become a child, but a child can grow up at any size. Those
    // who are children by nature, and animals, never change.
    if (beChild == child || isChild || isAnimal || (child && !isUsual)) return;
    PutDownFriend(*object);
    beChild = child;
    // Somebody small, big or on the way there keeps the present scale, or the change of size would
    // be lost.
    if (isUsual) object->SetLocalScale(OwnScaleOf(*this));
    // An own scale of 0.8 with an OriginalSize of 1 makes 0.8, and the seat is chosen for a body
    // that much shorter.
    const float size = child ? OwnScaleOf(*this).y / OriginalSize : 1;
    ShapeBody();
    auto* sit = object->Get<Sit>();
    if (sit && m_Animator) sit->SetHeight(HeightTypeOf(m_Animator->BodySize * size));
}

// A child has a large head, and girls have narrow shoulders.
void CharacterStatus::ShapeBody() {
    const auto shape = [&](HumanBone bone, Vec3 scale) {
        Object* found = m_Animator ? m_Animator->Bone(bone) : nullptr;
        // Grown-ups get 1 again, so one function serves both directions.
        if (found) found->SetLocalScale(beChild ? scale : Vec3{1});
    };
    ShapeHead(*this);
    for (const HumanBone foot : {HumanBone::LeftFoot, HumanBone::RightFoot})
        shape(foot, Vec3{1.1f});
    if (Sex == 0) return;
    for (const HumanBone shoulder : {HumanBone::LeftShoulder, HumanBone::RightShoulder})
        shape(shoulder, {1, 0.9f, 1});
}

void CharacterStatus::ChangeSize() {
    const float seconds = Game::Instance().time.Delta;
    const auto approach = [&](Object& part, float goal, float speed) {
        part.SetLocalScale(Approach(part.LocalScale().y, goal, speed * seconds));
        // The test for equality needs Approach to end exactly on the goal. From 1 to 0.2 takes 0.8
        // seconds, and from 1 to 4 takes 1.5.
        return part.LocalScale().y == goal;
    };
    if ((SmallFlag || BigFlag) &&
        approach(*object, ChangeSizeScale, SmallFlag ? kShrinks : kGrows)) {
        TakeSize();
        if (beChild) TakeOwnScale(*this);
    }
    if (!BigFaceFlag) return;
    Object* const head = HeadBoneOf(*this);
    // The flag stays until the goal is reached. If the head bone is gone, the change ends there.
    BigFaceFlag = head && !approach(*head, ChangeFaceScale, kGrows);
}

void CharacterStatus::TakeSize() {
    SmallFlag = BigFlag = false;
    // The old value is kept for the seat below, which changes only when somebody becomes small or
    // stops being so.
    const bool wasSmall = std::exchange(isSmall, ChangeSizeScale < OriginalSize);
    isBig = ChangeSizeScale > OriginalSize;
    const Manner& manner = isBig ? kGiant : isSmall ? kTiny : kNormal;
    if (m_RigidbodyCC) m_RigidbodyCC->SetGroundSpeed(manner.run);
    if (m_Rigidbody) m_Rigidbody->SetMass(manner.weight);
    if (auto* jump = object->Get<Jump>()) jump->Speed = manner.jump;
    SetBig<Jump>(*object, isBig);
    SetBig<Fall>(*object, isBig);
    SetBig<CharacterHealth>(*object, isBig);
    SetBig<RigidbodyCharacterController>(*object, isBig);
    if (auto* limbs = object->Get<CharacterIK>()) limbs->FootIKON = !isSmall;
    if (auto* sit = object->Get<Sit>(); sit && isSmall != wasSmall) sit->SetSmall(isSmall);
    // The old one goes first in any case, so a giant who grows again does not collect several.
    if (auto* bumper = object->Get<ImpulseCollider>()) bumper->Destroy();
    if (isBig) object->Add<ImpulseCollider>();
    SetLegs(*object, isBig);
    ShowFromAfar(*this);
    // Stands before the test for the player, because others carry friends, too.
    ShareSize();
    // The rest is for the played character alone: the camera starts afresh, and a size other than
    // normal earns its trophy.
    if (!IsPlayed(*this)) return;
    System().cameras->CameraStateReset();
    auto* trophies = TrophyManager::Instance();
    if (trophies && (isSmall || isBig))
        trophies->MissionClear(isSmall ? Trophy::ID::AliceSmall : Trophy::ID::AliceLarge);
}
