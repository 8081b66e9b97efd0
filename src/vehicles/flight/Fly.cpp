#include "vehicles/flight/Fly.h"

#include "characters/clothes/CharacterBaseManager.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "core/messages/Messages.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "kit/Layers.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/ControllerHandler.h"
#include "kit/characters/Glide.h"
#include "kit/characters/abilities/Fall.h"
#include "kit/characters/camera/CameraController.h"
#include "persistence/texts/Localize.h"
#include "world/sound/SoundManager.h"

namespace {

// Metres a second with the stick at its end, of those who can be played and of anybody else.
constexpr std::array kSpeeds{15.f, 15.5f, 17.5f, 17.5f, 17.5f, 17.5f};
constexpr float kNinja = 17.5f; // whoever wears the clothes

constexpr float kRise = 5, kSink = 4;            // metres a second
constexpr float kTakeOff = 3, kTakesOff = 0.45f; // metres a second, for so many seconds
constexpr float kEase = 0.32f;                   // seconds in which it takes up another speed
constexpr float kAbandoned = 5;                  // metres a second down, without a pilot

// The view looks a little down as it is; only beyond that it leads up or down.
constexpr float kLevelPitch = 11, kLevel = 9, kSteering = 1.5f, kSteepest = 65; // degrees

constexpr float kBurst = 2, kBurstFades = 0.05f; // times as fast, and what each step takes
constexpr float kLift = 0.2f, kLiftFades = 0.005f;
constexpr float kFarAhead = 3; // metres: a wall there ends a burst

constexpr float kHovers = 0.25f, kLands = -0.6f; // metres over ground; metres a second
constexpr float kHeadroom = 0.6f; // metres below a ceiling: higher up, the view has no room
constexpr float kHighest = 180, kDeepest = 500; // metres
constexpr float kForesight = 0.6f;              // seconds, at the edge of the world

constexpr float kTurns = 4.5f, kFastestTurn = 210; // a second; degrees a second
constexpr float kBank = 0.022f, kMostBank = 38;    // degrees for each degree a second and metre
constexpr float kLies = 4, kLeast = -20, kMostAhead = 38,
                kSits = 1.2f;    // degrees for each metre a second
constexpr float kLeans = 0.45f;  // seconds
constexpr float kMiddle = 0.95f; // metres over the feet, about which the body leans

float SpeedOf(const Object& flyer) {
    return Wears(flyer, "Ninja") ? kNinja : kSpeeds[size_t(System().GetPlayerNum(flyer))];
}

constexpr Query Solid(const Object& flyer) { return {.mask = Layer::kGround, .ignore = &flyer}; }

} // namespace

Fly::Fly() {
    m_InputName = "JetPack";
    m_StartType = AbilityStartType::ButtonDown;
    m_StopType = AbilityStopType::ButtonToggle;
}

void Fly::Created() {
    Ability::Created();
    gear_.PutAway(); // a copy of somebody in the air stands
}

float Fly::Size() const { return (m_Animator ? m_Animator->BodySize : 1) * object->WorldScale().y; }

bool Fly::Holds(std::string_view button) const {
    const auto* pilot = object->Get<ControllerHandler>();
    return pilot && pilot->Holds(button);
}

bool Fly::CanStartAbility(Ability& other) {
    return !As<Fall>(other) && other.m_InputName != "Jump" && other.m_InputName != "Crouch";
}

void Fly::AbilityStarted() {
    m_Controller->MakeWayFor(*this); // of a horse's back, at once
    startedAt_ = Game::Instance().time.Now;
    m_Controller->m_Grounded = false;
    BoostBai = 1, BoostY = 0;
    if (IsPlayer()) {
        SoundManager::PlaySe(FlightGear::IsMagic(*object) ? "Holy (5)" : "fireburst1");
        if (!std::exchange(Flied, true))
            System().messages->MessageAdd(Localize::FindKey("JUMPボタン長押し：上昇する"), 3);
    }
    Ability::AbilityStarted();
    ViewChanges(*object);
}

void Fly::AbilityStopped() {
    if (IsPlayer() && !FlightGear::IsMagic(*object)) SoundManager::PlaySe("fireboo1");
    gear_.PutAway();
    if (m_Controller->m_Fall && !m_Controller->m_Grounded) m_Controller->m_Fall->Soften();
    Ability::AbilityStopped();
    ViewChanges(*object);
}

void Fly::PlayerLeaves() {
    if (!m_Active) return;
    StopAbility(true);
    const Game& game = Game::Instance();
    const auto below =
        game.physics.Raycast(object->Position(), {0, -1, 0}, kDeepest, Solid(*object));
    if (below)
        m_Controller->SetPosition(game.navigation.Nearest(below->point, 40).value_or(below->point));
}

void Fly::ShowView(Cameras& cameras) { cameras.m_CameraController->ChangeState("Fly", true); }

void Fly::Boost(bool on) {
    if (!on) return void(BoostBai = 1);
    const bool hasWay = Length(m_Controller->m_InputVector) > 0.1f;
    if (hasWay)
        BoostBai = kBurst;
    else if (BoostY <= 0)
        BoostY = kLift;
}

// A burst lasts as long as the button is held and dies down after it; without a way it is a leap.
void Fly::FadeBoost() {
    if (BoostBai > 1) BoostBai = std::max(BoostBai - kBurstFades, 1.f);
    if (BoostY > 0) BoostY = std::max(BoostY - kLiftFades, 0.f);
    const bool isFacingWall =
        BoostBai > 1 && Game::Instance().physics.Raycast(object->Position() + Vec3{0, Size(), 0},
                                                         m_Controller->Velocity(),
                                                         kFarAhead * Size(), Solid(*object));
    if (isFacingWall) Boost(false);
}

bool Fly::Move() {
    if (m_Controller->m_Fall && !isLow_) m_Controller->m_Fall->Forget(); // only a hop at the end
    const bool isHeld = Holds("Boost");
    const bool hasWay = Length(m_Controller->m_InputVector) > 0.1f;
    if (isHeld && (hasWay || !wasHeld_)) Boost(true);
    if (isHeld && !wasHeld_ && IsPlayer()) SoundManager::PlaySe("fireboo1");
    wasHeld_ = isHeld;
    FadeBoost();
    return true;
}

Vec3 Fly::WantedVelocity() const {
    const Time& time = Game::Instance().time;
    const auto* pilot = object->Get<ControllerHandler>();
    if (!pilot || !pilot->IsRunning()) return {0, -kAbandoned, 0};
    const Vec3 look = AnglesOf(m_Controller->m_LookRotation), stick = m_Controller->m_InputVector;
    const float down = WrappedAngle(look.x) - kLevelPitch;
    const float steep = std::max(std::abs(down) - kLevel, 0.f) * kSteering;
    const float pitch = std::copysign(std::min(steep, kSteepest), down);
    Vec3 velocity = Turned({0, look.y, 0}) *
                    (Vec3{stick.x, 0, 0} + Turned({pitch, 0, 0}) * Vec3{0, 0, stick.z});
    velocity *= SpeedOf(*object) * BoostBai;
    velocity.y += kRise * float(Holds("Jump")) - kSink * float(Holds("Crouch"));
    velocity.y += BoostY / time.StepSeconds;
    if (time.Now - startedAt_ < kTakesOff) velocity.y = std::max(velocity.y, kTakeOff);
    return velocity * std::sqrt(std::max(Size(), 0.2f));
}

// There is no land beyond the edge, and no air above.
Vec3 Fly::WithinWorld(Vec3 velocity) const {
    const Vec3 at = object->Position();
    velocity.y = std::min(velocity.y, std::max(kHighest - at.y, 0.f));
    for (const Vec3 axis : {Vec3{1, 0, 0}, Vec3{0, 0, 1}}) {
        const Vec3 ahead = at + axis * velocity * kForesight + Vec3{0, 1, 0};
        if (!Game::Instance().physics.Raycast(ahead, {0, -1, 0}, kDeepest, Solid(*object)))
            velocity = velocity * (Vec3{1} - axis);
    }
    return velocity;
}

// The body is stopped by walls, but in one step a fast one might pass a thin one.
Vec3 Fly::PastWalls(Vec3 velocity) const {
    constexpr float kSlim = 0.8f;
    const float size = object->WorldScale().y;
    const Vec3 middle = object->Position() + Vec3{0, m_Controller->Height * 0.6f * size, 0};
    for (int side = 0; side < 2; ++side) { // in a corner there are two
        const float reach = Length(velocity) * Game::Instance().time.StepSeconds + 0.05f;
        const auto wall = Game::Instance().physics.SphereCast(
            middle, m_Controller->Radius * kSlim * size, velocity, reach, Solid(*object));
        if (!wall) break;
        velocity -= wall->normal * std::min(Dot(velocity, wall->normal), 0.f);
    }
    return velocity;
}

std::optional<float> Fly::HeightOverGround() const {
    const float waist = Size();
    const auto ground = Game::Instance().physics.Raycast(object->Position() + Vec3{0, waist, 0},
                                                         {0, -1, 0}, waist + 1, Solid(*object));
    return ground ? std::optional(ground->distance - waist) : std::nullopt;
}

std::optional<float> Fly::SpaceToRise() const {
    const float top = m_Controller->Height * object->WorldScale().y;
    const auto ceiling = Game::Instance().physics.Raycast(
        object->Position() + Vec3{0, top / 2, 0}, {0, 1, 0}, top + kHeadroom, Solid(*object));
    if (!ceiling) return {};
    return std::max(ceiling->distance - top / 2 - kHeadroom, 0.f);
}

bool Fly::UpdateMovement() {
    const float seconds = Game::Instance().time.StepSeconds;
    const Vec3 wanted = WithinWorld(WantedVelocity());
    Vec3 velocity = Blend(m_Controller->Velocity(), wanted, Covered(seconds, kEase));
    if (const auto space = SpaceToRise()) velocity.y = std::min(velocity.y, *space / kEase);
    const auto height = HeightOverGround();
    isLow_ = height.has_value();
    if (height) {
        const float next = *height + velocity.y * seconds;
        if (wanted.y < kLands && next < 0.05f) {
            StopAbility();
            return true;
        }
        if (wanted.y >= kLands && next < kHovers)
            velocity.y = std::max(velocity.y, (kHovers - *height) / kEase);
    }
    object->Get<RigidBody>()->SetGravity(false);
    m_Controller->m_Moving = Length(Level(velocity)) > 1;
    m_Controller->SetVelocity(PastWalls(velocity));
    return false;
}

// Whoever aims faces the target.
bool Fly::UpdateRotation() { return m_Controller->m_AimAt.has_value(); }

std::string_view Fly::GetDestinationState(AnimationLayer layer) {
    if (layer != AnimationLayer::Base) return {};
    return FlightGear::IsBroom(*object) ? "FlyWitch.Fly Start" : "Fly.Fly Start";
}

void Fly::Frame() {
    if (!m_Active) return;
    if (gear_.PutOn(*object)) ShowState(); // other clothes may ask for another seat
    gear_.Burn(Length(m_Controller->Velocity()) > 0.5f, BoostBai > 1 || BoostY > 0);
    Turn(Game::Instance().time.Delta);
}

void Fly::Turn(float seconds) {
    const Vec3 way = m_Controller->m_RelativeInput;
    const float rest = Length(way) > 0.1f ? std::atan2(way.x, way.z) * 180 / kPi : 0;
    const float wanted = std::clamp(rest * kTurns, -kFastestTurn, kFastestTurn);
    turning_ = Blend(turning_, wanted, Covered(seconds, 0.12f));
    if (!m_Controller->m_AimAt && std::abs(turning_) > 0.5f)
        object->SetAngles({0, object->Angles().y + turning_ * seconds, 0});
}

void Fly::LateFrame() { LeanIntoCurve(Game::Instance().time.Delta); }

// The body stops there at once, and the head must not go on.
bool Fly::IsBeforeWall() const {
    const Vec3 way = Level(m_Controller->Velocity());
    const float speed = Length(way);
    return speed > 1 &&
           Game::Instance().physics.Raycast(object->Position() + Vec3{0, Size(), 0}, way,
                                            Size() + speed * kLeans, Solid(*object));
}

// Lies down on the air as it gets faster, and straightens up before a wall; on a broom one sits.
void Fly::LeanIntoCurve(float seconds) {
    if (!m_Active && !isLeaning_) return;
    const Vec3 velocity =
        m_Active ? Inverse(object->Rotation()) * m_Controller->Velocity() : Vec3{};
    const bool sits = FlightGear::IsBroom(*object) || m_Controller->m_AimAt;
    const float bank = turning_ * kBank * Length(velocity);
    side_.Follow(std::clamp(bank, -kMostBank, kMostBank), kLeans, seconds);
    const float lies = std::clamp(velocity.z * (sits ? kSits : kLies), kLeast, kMostAhead);
    ahead_.Follow(m_Active && IsBeforeWall() ? 0 : lies, kLeans, seconds);
    isLeaning_ = m_Active || std::abs(side_.now) + std::abs(ahead_.now) > 0.3f;
    const Quat lean =
        isLeaning_ ? About({1, 0, 0}, ahead_.now) * About({0, 0, 1}, -side_.now) : Quat{};
    const Vec3 middle{0, kMiddle * (m_Animator ? m_Animator->BodySize : 1), 0};
    Glide::Offset(*object, middle - lean * middle, lean);
}
