/*
 * Step drives the body by forces and turns it, while Frame plays the squash that a hard enough hit
 * has begun. A timer looks twice a second how far the player is and switches the component on or
 * off, so a creature left behind rests until the player returns, unless DistantDestroy ends it.
 */
#include "world/movers/CharaMove.h"

#include "core/SystemManager.h"
#include "engine/Game.h"
#include "engine/physics/Collision.h"
#include "engine/physics/RigidBody.h"
#include "world/effects/ParticleManager.h"

namespace {

// That is about 17.3 metres.
constexpr float kNear = 300;        // metres, squared
constexpr float kLooksEvery = 0.5f; // seconds
constexpr float kPerSecond = 60;    // turns and shapes
constexpr float kSquash[] = {0.9f, 0.7f, 0.67f, 0.66f, 0.8f, 1};

} // namespace

void CharaMove::Started() {
    Every(0, kLooksEvery, &CharaMove::LookForPlayer);
    auto* effects = ParticleManager::Instance();
    if (!effects) return;
    if (ParticleZZZ) effects->MakeParticle(*object, ParticleManager::Ptype::ZZZ, false, false);
    if (ParticleFun) effects->MakeParticle(*object, ParticleManager::Ptype::Fun, true, false);
}

void CharaMove::LookForPlayer() {
    const Vec3 away = object->Position() - System().cPos;
    SetEnabled(Dot(away, away) <= kNear);
    if (!IsEnabled() && DistantDestroy) object->Destroy();
}

void CharaMove::Step() {
    RigidBody& body = *Ref<RigidBody>(object->Get<RigidBody>());
    const float seconds = Game::Instance().time.StepSeconds;
    if (WalkForward) body.AddForce(object->Forward() * WalkSpeed);
    if (Rotate != 0)
        object->SetRotation(About({0, 1, 0}, Rotate * kPerSecond * seconds) * body.Rotation());
    // Time adds up only while AutoJump is set. The hop goes along the creature's own up, so one
    // that leans jumps aslant.
    if (!AutoJump || (JumpTiming += seconds) < JumpInterval) return;
    JumpTiming = 0;
    body.AddForce(object->Up() * JumpForce);
}

void CharaMove::Frame() {
    if (!squashedFor_) return;
    const size_t last = std::size(kSquash) - 1;
    // Each shape lasts a sixtieth of a second: after 0.055 seconds it is number 3, 0.66. However
    // long a frame takes, the last shape is still shown, and its 1 restores the height.
    const size_t shape = std::min(size_t(*squashedFor_ * kPerSecond), last);
    const Vec3 scale = object->LocalScale();
    // The height is taken from the width, as it is itself what changes here; the creature
    // therefore ends as high as it is wide.
    object->SetLocalScale({scale.x, scale.x * kSquash[shape], scale.z});
    *squashedFor_ += Game::Instance().time.Delta;
    if (shape == last) squashedFor_.reset();
}

void CharaMove::CollisionEnter(const Collision& collision) {
    const Vec3 hit = collision.relativeVelocity;
    // A hit during a squash does not start it again.
    if (JellyAnime && !squashedFor_ && Dot(hit, hit) >= StartVelocity) squashedFor_ = 0;
}
