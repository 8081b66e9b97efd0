/*
 * Takes a character through water in two stages: above the knees they wade, and where the ground
 * is deep enough below the surface they swim. Move() reads the surface, compares the depth and
 * changes the stage through Change(), while UpdateMovement() sets the velocity through Drift(),
 * which Dive shares. surface_ keeps the last known height of the water and must be up to date
 * before waves, depth or walls are looked at. What is altered on climbing, footsteps, agent and
 * bag at the start is put back by AbilityStopped() and Change().
 */
#include "actions/water/Swim.h"

#include "actions/Carry.h"
#include "actions/DanceGeneric.h"
#include "actions/GenericAnime.h"
#include "actions/water/Dive.h"
#include "characters/CharacterStatus.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "core/places/Places.h"
#include "core/trophies/TrophyManager.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/ParticleSystem.h"
#include "kit/Layers.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/CharacterFootsteps.h"
#include "kit/characters/Events.h"
#include "kit/characters/abilities/Does.h"
#include "kit/characters/abilities/Fall.h"
#include "kit/characters/abilities/ShortClimb.h"
#include "kit/characters/camera/CameraController.h"
#include "world/water/Wake.h"
#include "world/water/Water.h"

namespace {

// Metres, of an adult.
constexpr float kDraught = 1.45f; // the clips are made for it
constexpr float kKnees = 0.4f, kChin = 1.38f;
constexpr float kMargin = 0.06f; // so that nobody begins and ends at the same spot
constexpr float kArms = 1;       // ahead of somebody who crawls

constexpr float kSpeed = 2.3f;  // metres a second
constexpr float kWading = 0.6f; // of the speed on land
constexpr float kBuoyancy = 4;  // metres a second for each metre too deep
constexpr float kFastestRise = 1.6f;
constexpr float kYield = 0.3f, kBrake = 0.09f; // seconds: along the surface, and up and down
constexpr float kSplashFrom = 2;               // metres a second, downwards

constexpr std::string_view kStart = "Swim.Start", kCrawl = "Swim.Swim", kTread = "Swim.Idle",
                           kEnd = "Swim.End";

bool WearsSwimwear(const Object& character) {
    return std::ranges::any_of(std::array{"Mizugi", "Swim", "swim"},
                               [&](const char* word) { return Wears(character, word); });
}

} // namespace

Swim::Swim() {
    m_StopType = AbilityStopType::Automatic;
    m_SpeedMultiplier = kWading;
}

void Swim::Created() {
    Ability::Created();
    m_SwimID = SwimID::None;
    if (auto* agent = object->Get<NavAgent>()) agent->Floats = false; // a copy stands
    m_CharacterStatus = object->Get<CharacterStatus>();
    // A depth of next to nothing counts as not set, and the chin of an adult is taken.
    if (m_SwimDepth <= 0.1f) m_SwimDepth = kChin;
    EventHub::Register(*object, events::OnAnimatorSwimStop, *this, &Swim::StopSwim);
    if (!spray_) spray_ = AddSpray(*object);
    if (!ripples_) ripples_ = AddRipples(*object);
}

// Nobody moves whoever is out of sight: their agent has carried them ashore.
void Swim::Frame() {
    if (m_Active && m_Controller && !m_Controller->IsRunning() && !SurfaceHere()) StopAbility(true);
}

float Swim::Size() const {
    // Both the build of the body and the scale of the object count. Without an animator the build
    // is taken as 1.
    return (m_Animator ? m_Animator->BodySize : 1) * object->WorldScale().y;
}

float Swim::Draught() const { return kDraught * Size(); }

Vec3 Swim::Knees() const {
    return object->Position() + Vec3{0, kKnees * object->WorldScale().y, 0};
}

// Nothing comes back both where there is no water and where swimming is not wanted, so neither
// lets the ability start, and both let it stop.
std::optional<float> Swim::SurfaceHere() const {
    const Water* water = Water::At(Knees());
    return water && !water->DontSwim ? std::optional(water->FogHeight) : std::nullopt;
}

bool Swim::IsDeeperThan(float depth) const {
    const Vec3 at = object->Position();
    // The ray starts at the surface and not at the feet, so the answer does not depend on how high
    // the body floats. Finding no ground within the given depth means that it is deeper.
    return !Game::Instance().physics.Raycast({at.x, surface_, at.z}, {0, -1, 0}, depth,
                                             {.mask = Layer::kGround, .ignore = object.Get()});
}

bool Swim::IsDiving() const { return Does<Dive>(*object); }

bool Swim::IsAtWall() const {
    const Vec3 at = object->Position();
    // Looks ahead at the height of the surface, as far as the arms of a body of this size reach.
    return bool(Game::Instance().physics.Raycast({at.x, surface_, at.z}, object->Forward(),
                                                 kArms * Size(),
                                                 {.mask = Layer::kGround, .ignore = object.Get()}));
}

bool Swim::CanStartAbility() {
    const bool isGiant =
        m_CharacterStatus && object->LocalScale().y > m_CharacterStatus->OriginalSize;
    // Whoever has grown beyond their original size does not swim, and whoever is still rising, as
    // in a jump, has to come down first.
    if (isGiant || m_Controller->Velocity().y > 0.001f) return false;
    const std::optional<float> surface = SurfaceHere();
    // For an adult the water has to stand more than 0.46 metres above the feet: 0.4 for the knees
    // and 0.06 as a margin.
    return surface && *surface > Knees().y + kMargin * Size();
}

bool Swim::CanStartAbility(Ability& other) {
    // While swimming, a climb may start unless one is diving, and so may a dive; other abilities
    // have to wait. Wading stands in the way of nothing but a climb during a dive.
    if (As<ShortClimb>(other)) return !IsDiving();
    return !IsSwimming() || As<Dive>(other);
}

void Swim::AbilityWillStart(Ability& other) {
    // The climb takes over the body, so swimming is stopped by force, whatever CanStopAbility()
    // says.
    if (As<ShortClimb>(other)) StopAbility(true);
}

bool Swim::CanStopAbility() { return !CanAct(*object) || !SurfaceHere(); }

void Swim::AbilityStarted() {
    // Set first, because JumpIn() puts the spray at this height.
    surface_ = SurfaceHere().value_or(object->Position().y);
    // Forgets when the last swim ended. Otherwise the grace period could keep somebody who is soon
    // back in deep water from swimming.
    m_TransitionTime = -1;
    JumpIn();
    // In the water a climb needs no button; AbilityStopped() makes it wait for one again.
    if (auto* climb = object->Get<ShortClimb>()) climb->m_StartType = AbilityStartType::Automatic;
    if (auto* steps = object->Get<CharacterFootsteps>()) steps->IsWet = true;
    auto* trophies = TrophyManager::Instance();
    if (trophies && IsPlayer() && WearsSwimwear(*object) &&
        System().places->m_CharaPlace == PlaceID::SchoolOut)
        trophies->MissionClear(Trophy::ID::Jugyou_Taiiku_Swim);
    Ability::AbilityStarted();
    Move(); // a fall may reach the ground with the next step
}

void Swim::JumpIn() {
    Vec3 velocity = m_Controller->Velocity();
    // Velocities downwards are negative, so a step or a slow slide into the water, below 2 metres
    // a second, makes no splash.
    if (velocity.y > -kSplashFrom) return;
    velocity.y = std::max(velocity.y, -m_MaxJumpInSpeed);
    m_Controller->SetVelocity(velocity);
    // Moves the spray to the surface before it bursts.
    MakeWaves();
    // The splash grows with the speed, which has just been limited: at half of m_MaxJumpInSpeed it
    // has half of m_SplashEmitCount, and never more than the whole.
    spray_->Emit(int(float(m_SplashEmitCount) * -velocity.y / m_MaxJumpInSpeed));
}

void Swim::AbilityStopped() {
    // The dive goes first, since it relies on swimming for its surface and its movement.
    if (auto* dive = object->Get<Dive>()) dive->StopAbility(true);
    Ability::AbilityStopped();
    Change(SwimID::None);
    if (auto* climb = object->Get<ShortClimb>()) climb->m_StartType = AbilityStartType::ButtonDown;
    if (auto* steps = object->Get<CharacterFootsteps>()) steps->IsWet = false;
    if (ripples_) StopWake(*ripples_);
}

bool Swim::Offers(std::string_view button) const {
    auto* dive = object->Get<Dive>();
    return button == "Dive" && dive && dive->CanStartAbility();
}

void Swim::ShowView(Cameras& cameras) {
    cameras.m_CameraController->ChangeState("Swim", IsSwimming() && !IsDiving());
}

bool Swim::Move() {
    // If no water is found for a moment, the last height is kept, so the checks below still have a
    // surface to measure from.
    surface_ = SurfaceHere().value_or(surface_);
    MakeWaves();
    // The depth that was set is capped at the chin, so a small body begins to swim before its head
    // is under.
    const float depth = std::min(m_SwimDepth * object->WorldScale().y, kChin * Size());
    // After a change the stage is kept for the grace period, so that uneven ground does not make
    // it flip to and fro.
    const bool mayChange = Game::Instance().time.Now - m_TransitionTime >= m_TransitionGracePeriod;
    if (mayChange && !IsSwimming() && IsDeeperThan(depth)) StartSwim();
    // Swimming ends at a slightly smaller depth than it begins: an adult starts at 1.38 metres and
    // stops at 1.32. With one limit for both, somebody on the spot would start and stop in turn.
    // Whoever crawls gets the end clip first; others simply stand.
    if (mayChange && IsSwimming() && !IsDeeperThan(depth - kMargin * Size()))
        Change(state_ == kCrawl ? SwimID::End : SwimID::None);
    if (IsSwimming()) Stroke();
    if (auto* climb = object->Get<ShortClimb>())
        climb->Afloat = IsSwimming() ? surface_ - object->Position().y : 0;
    return true;
}

void Swim::StartSwim() {
    // Has to be read before m_Grounded is set below, or everybody who moves would seem to have
    // waded in. Those who fall or stand still begin by treading water instead of with the start
    // clip.
    const bool hasWaded = m_Controller->m_Grounded && m_Controller->m_Moving;
    m_Controller->MakeWayFor(*this);
    if (m_Controller->m_Fall) m_Controller->m_Fall->Forget();
    m_Controller->m_Grounded = true;
    // Comes before Change(), which leaves state_ alone for swimming and shows it.
    state_ = hasWaded ? kStart : kTread;
    bag_.Lay(*object);
    Change(SwimID::Swim);
}

void Swim::StopSwim() {
    // The clip may report its end late. If swimming has begun again or has ended by then, the
    // report is ignored.
    if (m_SwimID == SwimID::End) Change(SwimID::None);
}

void Swim::Change(SwimID to) {
    m_SwimID = to;
    if (auto* agent = object->Get<NavAgent>()) agent->Floats = IsSwimming();
    // The grace period in Move() is counted from here.
    m_TransitionTime = Game::Instance().time.Now;
    if (to != SwimID::Swim) state_ = to == SwimID::End ? kEnd : std::string_view();
    // AbilityStopped() comes here even after mere wading, so this may run when nothing has been
    // laid down.
    if (to == SwimID::None) bag_.TakeBack();
    if (auto* climb = object->Get<ShortClimb>()) climb->Afloat = 0;
    EventHub::Execute(*object, events::OnAbilityToggleEquippedItem);
    // Follows once state_ is settled, so that the clip shown belongs to the new stage.
    ShowState();
    ViewChanges(*object);
}

// Upright before a wall, or the head would be in it, and with somebody in the arms or while eating,
// or theirs or the snack would be under water.
void Swim::Stroke() {
    const bool isStarting =
        m_Animator && m_Animator->IsIn(kStart) && m_Animator->NormalizedTime() < 1;
    const bool isBusy = Does<GenericAnime>(*object) || CarriedBy(*object);
    const bool crawls = m_Controller->m_Moving && !isBusy && !IsAtWall();
    // The start clip is held until it has run through once, then the crawl follows. Stopping
    // breaks it off for treading.
    const std::string_view wanted = !crawls ? kTread : isStarting ? kStart : kCrawl;
    // The new state is stored in any case, but shown only if it differs from the old one.
    if (std::exchange(state_, wanted) != wanted) ShowState();
}

void Swim::MakeWaves() {
    const Vec3 at = object->Position();
    for (const Ref<ParticleSystem>& waves : {spray_, ripples_})
        waves->object->SetPosition({at.x, surface_ + 0.02f, at.z});
    // A diver leaves no ripples. Since this runs with each Move(), they are started only if they
    // are not playing yet.
    if (IsDiving())
        ripples_->Stop();
    else if (!ripples_->IsPlaying())
        ripples_->Play();
}

bool Swim::UpdateMovement() {
    // Whoever wades is moved by the controller as on land, and a dive calls Drift() with a
    // velocity of its own.
    if (!IsSwimming() || IsDiving()) return true;
    // Somebody 0.1 metres too deep rises at 0.4 metres a second; from 0.4 metres on, the limit of
    // 1.6 holds. Whoever is too high gets a negative value and sinks.
    const float rise = (surface_ - Draught() - object->Position().y) * kBuoyancy;
    // Speed grows with the root of the size, so a body of a quarter of the size swims half as
    // fast.
    Drift(object->Rotation() * m_Controller->m_RelativeInput * (kSpeed * std::sqrt(Size())) +
          Vec3{0, std::min(rise, kFastestRise), 0});
    return false;
}

void Swim::Drift(Vec3 wanted) {
    const float seconds = Game::Instance().time.StepSeconds;
    const Vec3 now = m_Controller->Velocity();
    Vec3 velocity = Blend(now, wanted, Covered(seconds, kYield));
    // Replaces the height just blended, starting again from the old velocity. With 0.09 seconds
    // instead of 0.3 it follows much faster, so a fall into the water is soon caught while the
    // glide along the surface stays soft.
    velocity.y = Blend(now.y, wanted.y, Covered(seconds, kBrake));
    // The velocity wanted already holds buoyancy or sinking; gravity would pull the body down on
    // top of that.
    object->Get<RigidBody>()->SetGravity(false);
    m_Controller->SetVelocity(velocity);
}

// Animals paddle with the legs with which they walk.
std::string_view Swim::GetDestinationState(AnimationLayer layer) {
    if (!IsHumanoid(*object)) return {};
    // During a dive the base layer is left to Dive, which names its own state for it.
    return layer == AnimationLayer::Base && !IsDiving() ? state_ : std::string_view();
}

bool IsAfloat(const Object& who) {
    const auto* swim = who.Get<Swim>();
    return swim && swim->IsSwimming();
}
