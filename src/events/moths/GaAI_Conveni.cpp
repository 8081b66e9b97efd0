/*
 * Moves one moth between points on the ceiling and the walls, and drops it once its health is
 * gone. Frame drives it: a timer lets Decide choose a mode now and then, SetOut picks a point to
 * suit that mode, and Fly glides there until the moth hovers or clings. While it lives it is moved
 * by its pose alone. Death goes through Spin, once, and half a second later through RigidbodyON,
 * which leaves the rest to physics.
 */
#include "events/moths/GaAI_Conveni.h"

#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "events/moths/GaAI_GotoPoints.h"
#include "kit/characters/Health.h"
#include "world/effects/ParticleManager.h"

namespace {

constexpr float kThinks = 5;      // seconds from one thought to the next
constexpr float kArrived = 0.05f; // metres, squared
constexpr float kUpright = 0.1f;  // metres: it flies straight up or down, and does not turn
constexpr float kSpins = 0.5f;    // seconds, before it drops
constexpr float kWhirls = 4;      // times as fast as it flies

} // namespace

// They come flying, and don't think all at the same time.
void GaAI_Conveni::Created() {
    // Looked up once, so Health has to be on the object before this component is.
    m_Health = object->Get<Health>();
    CntTime = Game::Instance().random.Range(0.f, kThinks);
    SetOut(MoveMode::TakeOff);
}

void GaAI_Conveni::Frame() {
    if (isDie) return;
    if (!m_Health->IsAlive()) return Spin();
    CntTime += Game::Instance().time.Delta;
    if (CntTime > kThinks) Decide();
    if (isMoveMode != MoveMode::Stop) Fly();
}

// A resting moth takes off on one choice in four, and one in TakeOff or Landing goes on
// undisturbed. From Fly, choices 0 and 3 both mean landing, so half of these decisions lead to a
// wall.
void GaAI_Conveni::Decide() {
    CntTime = 0;
    const int choice = Game::Instance().random.Range(0, 4);
    if (isMoveMode == MoveMode::Stop && choice == 1) SetOut(MoveMode::TakeOff);
    if (isMoveMode != MoveMode::Fly) return;
    constexpr MoveMode next[] = {MoveMode::Landing, MoveMode::TakeOff, MoveMode::Fly,
                                 MoveMode::Landing};
    SetOut(next[choice]);
}

void GaAI_Conveni::SetOut(MoveMode mode) {
    isMoveMode = mode;
    GotoPos = GaAI_GotoPoints::Instance()->AnyPoint(mode == MoveMode::Landing);
    object->Get<Animator>()->CrossFade("fly");
}

void GaAI_Conveni::Fly() {
    const Vec3 here = object->Position(), way = GotoPos->Position() - here;
    // Each step covers a share of what is left, 2 percent at speed 1 and 0.02 seconds a frame, so
    // the glide slows down towards its end. About 0.22 metres, the root of 0.05, is near enough;
    // Cling then puts the moth exactly on the point.
    if (Dot(way, way) < kArrived) {
        if (isMoveMode == MoveMode::Landing) return Cling();
        isMoveMode = MoveMode::Fly;
        return;
    }
    const float share = std::min(speed * Game::Instance().time.Delta, 1.f);
    const Vec3 ahead = Level(way);
    object->SetPose(here + way * share,
                    Length(ahead) > kUpright ? Facing(ahead) : object->Rotation());
}

void GaAI_Conveni::Cling() {
    isMoveMode = MoveMode::Stop;
    const float turn = Game::Instance().random.Range(0.f, 360.f);
    object->SetPose(GotoPos->Position(),
                    GotoPos->Rotation() * Turned({90, 0, 0}) * Turned({0, turn, 0}));
    object->Get<Animator>()->CrossFade("rest");
}

void GaAI_Conveni::Spin() {
    // Keeps Frame from starting the spin again, and ends timer and flight with it.
    isDie = true;
    isMoveMode = MoveMode::Die;
    auto* animator = object->Get<Animator>();
    animator->CrossFade("fly");
    animator->SetSpeed(AnimationLayer::Base, kWhirls);
    auto* body = object->Get<RigidBody>();
    // A kinematic body would not turn by its angular velocity. With the position frozen it whirls
    // on the spot until RigidbodyON lets go.
    body->SetKinematic(false);
    body->SetConstraints(Freeze::Position);
    body->SetAngularVelocity({0, 100, 0});
    if (auto* effects = ParticleManager::Instance())
        effects->MakeParticle(object->Position(), {}, ParticleManager::Ptype::AttackSpark);
    After(kSpins, &GaAI_Conveni::RigidbodyON);
}

// It lies there, no larger than it looks.
void GaAI_Conveni::RigidbodyON() {
    if (Reach) Reach->SetEnabled(false);
    auto* body = object->Get<RigidBody>();
    body->SetConstraints(Freeze::None);
    body->SetGravity(true);
    object->Get<Animator>()->CrossFade("rest");
}
