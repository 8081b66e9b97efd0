/*
 * Takes a character from standing to lying and back by handing its bones from the animator to
 * physics bodies and back again. RagdollSet pairs its bones with those of a template; RagdollON
 * needs that pair, stops what the character was doing and adds the parts. RagdollOFF, called by
 * timer or from outside, removes them and starts the getting up, except for the dead. isRagDoll
 * tells that it lies, while hasFallen_ stays set after it is up and lets later calls still clear
 * the fall.
 */
#include "characters/RagdollGenerater.h"

#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/physics/RigidBody.h"
#include "kit/characters/Events.h"
#include "kit/characters/Health.h"
#include "kit/characters/HeldBody.h"
#include "kit/characters/camera/CameraController.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"

namespace {

constexpr float kLainLong = 5;    // of RagdollCount
constexpr float kFarAway = 30;    // metres along an axis, from where nobody sees the dead
constexpr int kSlots[] = {0, 15}; // of the frames
constexpr float kLowest = 0.15f, kHighest = 1; // metres: hips above the ground that they are put on
constexpr float kLimb = 0.1f;                  // and the ends of arms and legs

} // namespace

void RagdollGenerater::Created() {
    m_Animator = object->Get<Animator>();
    // StandAtOnce plays a clip, so m_Animator has to be set by now.
    if (hasFallen_) StandAtOnce(); // a copy of somebody who may lie there
    if (RagdollCopy) RagdollSet(RagdollCopy.Get());
    Initialized = true;
}

bool RagdollGenerater::RagdollSet(Object* obj) {
    if (!obj || !m_Animator) return false;
    RagdollCopy = obj;
    m_Animator->SetEnabled(true);
    const bool hadHips = bool(Hip_T);
    const bool isWhole = Find(*m_Animator, obj->Get<Animator>());
    // Taken only when the hips are newly found: a later call, as from BodyChanged during a fall,
    // would read them lying, and LateFrame needs their height at rest.
    if (!hadHips && Hip_T) HipPos = Hip_T->LocalPosition();
    return isWhole;
}

void RagdollGenerater::BodyChanged() {
    constexpr float kDownSeconds = 3;
    if (RagdollCopy) RagdollSet(RagdollCopy.Get());
    // The flag has to be cleared first, or RagdollON would take the character for one that lies
    // already and add no new parts. A waiting timer starts again at three seconds; without one it
    // stays down until RagdollOFF.
    if (std::exchange(isRagDoll, false))
        RagdollON(IsWaiting(&RagdollGenerater::RagdollOFF) ? kDownSeconds : 0);
}

void RagdollGenerater::RagdollSetFromType() {
    const auto* manager = RagdollManager::Instance();
    if (RagdollCopy || ragdollType == RagdollManager::RagdollType::None || !manager) return;
    RagdollSet(manager->GetRagdollObj(ragdollType));
}

// Whoever has no Health counts as alive, and so never falls when OnDeathOnly is set.
bool RagdollGenerater::IsDead() const {
    const auto* health = object->Get<Health>();
    return health && !health->IsAlive();
}

void RagdollGenerater::RagdollON(float OffTimer) {
    if (OnDeathOnly && !IsDead()) return;
    // Already down: the parts stay, and OffTimer is ignored, so a timer that is running keeps its
    // time.
    if (isRagDoll) {
        m_Animator->SetEnabled(false);
        return ShowDead();
    }
    if (!FindTemplate()) return;
    isRagDoll = hasFallen_ = true;
    isRagDollDestroy = false;
    // Interrupt uses Hip_T, so the template must have been found. The parts of the last fall go
    // before new ones come, or bones would carry both.
    Interrupt();
    RemoveParts();
    AddParts();
    ShowDead();
    TakeHold();
    if (auto* mind = object->Get<CharacterAI>()) ::Interrupt(*mind, MoveMode::Stop, this);
    SetView(true);
    // A timer may still wait when BodyChanged starts the fall anew; it must not end this one
    // early.
    Cancel(&RagdollGenerater::RagdollOFF);
    if (OffTimer > 0) After(OffTimer, &RagdollGenerater::RagdollOFF);
}

void RagdollGenerater::RagdollOFF() {
    if (IsDead()) return;
    RagdollCount = 0;
    if (!hasFallen_) return;
    Cancel(&RagdollGenerater::RagdollOFF);
    EndFall();
    // A second call, while it is getting up or later, finds the flag cleared and does not start
    // the getting up again.
    if (!std::exchange(isRagDoll, false)) return GoOn();
    GetUp();
    SetView(false);
}

void RagdollGenerater::EndFall() {
    RemoveParts();
    ForgetFall();
}

// Undoes what a fall leaves on the picture: HideFar may have hidden the body, and LateFrame moves
// the mesh along with the hips while it lies.
void RagdollGenerater::ForgetFall() {
    FistColOFF();
    isRagDollDestroy = false;
    RagdollCount = 0;
    ShowBody(true);
    if (Object* mesh = object->Child("Mesh")) mesh->SetLocalPose({}, {});
}

void RagdollGenerater::BeLifted() {
    if (!hasFallen_) return;
    Cancel(&RagdollGenerater::RagdollOFF);
    Cancel(&RagdollGenerater::Rise);
    if (IsDead())
        RagdollFreeze(); // others still find it
    else
        RemoveParts();
    ForgetFall();
    isRagDoll = isBlending_ = isRising_ = false;
    HeldBody::LetGo(*object, *this);
    if (!IsDead()) GoOn();
}

bool RagdollGenerater::Keeps(const CharacterAI&) const { return IsDead() || HasFallen(); }

void RagdollGenerater::GoOn() {
    if (auto* mind = object->Get<CharacterAI>()) ::GoOn(*mind, this);
}

void RagdollGenerater::SetView(bool isDown) const {
    if (!IsPlayer()) return;
    // Input is only taken away here. Rise gives it back after the blend, later than the camera
    // reset that RagdollOFF asks for.
    if (isDown) EventHub::Execute(*object, events::OnAllowGameplayInput, false);
    auto* system = SystemManager::Instance();
    if (!system) return;
    if (!isDown) return system->cameras->CameraStateReset();
    if (system->cameras->m_CameraController)
        system->cameras->m_CameraController->SetAnchorNeck(true);
}

void RagdollGenerater::Frame() {
    if (isRising_) FinishRising();
    const bool isTurn = std::ranges::find(kSlots, SystemManager::FrameCnt) != std::end(kSlots);
    if (!isTurn || !IsDead()) return;
    // The count gains one frame's Delta only when FrameCnt is 0 or 15; the frames between add
    // nothing, so kLainLong is not five seconds by the clock.
    if (RagdollCount < kLainLong)
        RagdollCount += Game::Instance().time.Delta;
    else if (isRagDoll)
        HideFar();
}

void RagdollGenerater::HideFar() {
    const auto* system = SystemManager::Instance();
    if (!system || !system->m_Character) return;
    const Vec3 away = Abs(Hip_T->Position() - system->m_Character->Position());
    // Each axis is tested alone and height is ignored: 25 metres off along both x and z is still
    // shown, 31 along x is not. Coming closer shows the body again.
    ShowBody(away.x <= kFarAway && away.z <= kFarAway);
}

void RagdollGenerater::ShowBody(bool isShown) const {
    for (const char* part : {"Mesh", "root"})
        if (Object* found = object->Child(part)) found->SetActive(isShown);
}

void RagdollGenerater::Throw(Vec3 velocity) {
    for (const Ref<RigidBody>& body : m_Rigidbodies)
        if (body) body->AddForce(velocity, Push::VelocityChange);
}

// The middle takes the blow: arms, legs and head stay behind, and are flung after it.
void RagdollGenerater::BowlOver(Vec3 velocity) {
    constexpr float kStiff = 0.05f; // seconds; then arms and legs fly
    // Both tables go by the enum of limbs, so m_Rigidbodies must keep that order and hold no more
    // than eleven. With a velocity of {0, 3, -4} the hips gain 3.45 upwards and -5.8 along z, a
    // forearm 2.7 and -0.4.
    constexpr float kAlong[] = {0.9f, 1.3f, 1.45f, 0.4f, 0.1f, 0.4f, 0.1f, 0.9f, 0.2f, 0.9f, 0.2f};
    constexpr float kUp[] = {0.6f, 0.9f, 1.15f, 0.9f, 0.9f, 0.9f, 0.9f, 1.3f, 1, 1.3f, 1};
    constexpr float kWhirls = 9; // radians a second, of hands and feet
    Cancel(&RagdollGenerater::Relax);
    After(kStiff, &RagdollGenerater::Relax);
    Random& random = Game::Instance().random;
    for (size_t limb = 0; limb < m_Rigidbodies.size(); ++limb) {
        RigidBody* body = m_Rigidbodies[limb].Get();
        if (!body) continue;
        const Vec3 way = Level(velocity) * kAlong[limb];
        body->AddForce({way.x, velocity.y * kUp[limb], way.z}, Push::VelocityChange);
        // Head, spine and hips come before ArmL and get no whirl.
        if (limb < ArmL) continue;
        const Vec3 turn{random.Range(-1.f, 1.f), random.Range(-1.f, 1.f), random.Range(-1.f, 1.f)};
        body->SetAngularVelocity(body->AngularVelocity() + turn * kWhirls);
    }
}

void RagdollGenerater::AddExplosionForceRigidbodies(float Impact, Vec3 Pos, float Radius,
                                                    float upmod) {
    // Eleven bodies of 66 kilograms together turn an Impact of 2000 into 2000 * 11 / 66, about
    // 333, for each, whatever its own mass. Without bodies the weight stays 0, but the division is
    // not reached either.
    float weight = 0;
    for (const Ref<RigidBody>& body : m_Rigidbodies)
        if (body) weight += body->Mass();
    // Shared out by weight, or hands would fly off like stones.
    for (const Ref<RigidBody>& body : m_Rigidbodies)
        if (body)
            body->AddExplosion(Impact * float(m_Rigidbodies.size()) / weight, Pos, Radius, upmod,
                               Push::Acceleration);
    if (auto* own = object->Get<RigidBody>()) own->AddExplosion(Impact, Pos, Radius, upmod);
}

void RagdollGenerater::ResetVelocity() {
    for (const Ref<RigidBody>& body : m_Rigidbodies) {
        if (!body) return;
        body->Halt();
    }
}

void RagdollGenerater::MoveHips(Vec3 over) {
    if (!Hip_T) return;
    const Vec3 hips = Hip_T->Position();
    float lowest = kLowest; // whoever comes from a shoulder still hangs down on both sides
    for (const Ref<Object>& end : {Head_T, HandL_T, HandR_T, FootL_T, FootR_T})
        if (end) lowest = std::max(lowest, hips.y - end->Position().y + kLimb);
    // The upper bound grows with the lower one, since std::clamp needs them in order. With hips at
    // 1.4 over a place at 0 and a hand 0.5 below them, the range is 0.6 to 1, so the character
    // sinks by 0.4.
    over.y += std::clamp(hips.y - over.y, lowest, std::max(lowest, kHighest));
    object->SetPosition(object->Position() + over - hips);
}

// Numbers that are none would spread over the whole body.
void RagdollGenerater::IsNAN_and_IsInfinityReset() {
    for (const Ref<Object>& bone : {HandR_T, LegR_T, FootL_T, FootR_T}) {
        if (!bone) continue;
        const Vec3 at = bone->LocalPosition();
        // One sum tests all three axes: a NaN or an infinity in any of them carries through, and
        // opposite infinities add up to NaN.
        if (!std::isfinite(at.x + at.y + at.z)) bone->SetLocalPosition({});
    }
}
