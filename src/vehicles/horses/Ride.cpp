/*
 * Brings a body onto a horse, keeps it there and brings it down again, with m_RideID as the stage.
 * AbilityStarted reserves the horse and sends the body to its side, InPosition starts the climb,
 * and Settle seats the rider and has the horse led. Whoever isn't seen or finds no room at the
 * sides settles at once. To get off, ShouldProceedWithStop halts the horse, Move starts the climb
 * down once it is slow enough, and AbilityStopped lets go of it.
 */
#include "vehicles/horses/Ride.h"

#include "actions/Sit.h"
#include "characters/ModelKinds.h"
#include "characters/OwnSize.h"
#include "conversation/Murmur.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/ControllerHandler.h"
#include "kit/characters/Events.h"
#include "kit/characters/Glide.h"
#include "kit/characters/camera/CameraController.h"
#include "vehicles/horses/RideableObject.h"

namespace {

constexpr float kSettles = 0.3f, kSwingsUp = 0.35f; // seconds: after the climb, and without one
constexpr float kStepsUp = 0.15f;
constexpr float kLongest = 2.4f;                                   // seconds that a climb takes
constexpr float kClimbsUp = 1.9f, kClimbsDown = 1.6f;              // as its clips do
constexpr float kStands = 0.5f;                                    // metres a second
constexpr Vec3 kSides[] = {{-0.62f, 0, 0.02f}, {0.62f, 0, 0.02f}}; // where the clips begin
constexpr Vec3 kBeside[] = {{-0.85f, 0, 0}, {0.85f, 0, 0}};
constexpr Vec3 kEnds[] = {{0, 0, -1.7f}, {0, 0, 1.9f}};

// Nobody else rides it, and it has not shrunk.
bool IsFree(const RideableObject* horse) {
    return horse && !horse->isRiding && IsOfOwnSize(*horse->object);
}

} // namespace

Ride::Ride() {
    m_InputName = "Action";
    m_StartType = AbilityStartType::ButtonDown;
    m_StopType = AbilityStopType::ButtonToggle;
}

void Ride::Created() {
    Aboard::Created();
    m_RideID = RideID::None;
    EventHub::Register(*object, events::OnAnimatorMounted, *this, &Ride::Mounted);
    EventHub::Register(*object, events::OnAnimatorDismounted, *this, &Ride::Dismounted);
}

void Ride::SetRideableObject(RideableObject* horse) {
    m_RideableEventObject = horse;
    // During a ride the horse in use stays, since AbilityStopped must let go of the same one that
    // WaitFor reserved.
    if (!m_Active) m_RideableObject = horse;
}

CharacterHeightTypeID Ride::GetHeight() const {
    const auto* sit = object->Get<Sit>();
    return sit ? sit->GetHeight() : CharacterHeightTypeID::Middle1;
}

bool Ride::CanStartAbility() {
    if (!m_Controller->m_Grounded || !IsEnabled() || !IsOfOwnSize(*object)) return false;
    // A given horse goes before one ahead. Without it the player looks anew each time, so an
    // earlier find doesn't linger.
    if (m_RideableEventObject)
        m_RideableObject = m_RideableEventObject;
    else if (IsPlayer())
        m_RideableObject = HorseAhead();
    return IsFree(m_RideableObject.Get());
}

RideableObject* Ride::HorseAhead() const {
    // With the distance of 1.6, a sphere of 0.8 metres around a point 0.8 ahead: it reaches from
    // the body to 1.6 metres before it.
    for (const Collider* part : Game::Instance().physics.OverlapSphere(
             object->ToWorld({0, 0.9f, m_MountDistance / 2}), m_MountDistance / 2,
             {.mask = Layer::Bit(Layer::Player), .ignore = object.Get()}))
        if (auto* horse = part->object->GetAbove<RideableObject>()) return horse;
    return nullptr;
}

void Ride::AbilityStarted() {
    if (!IsFree(m_RideableObject.Get())) { // somebody else was faster
        // Clears just the flag, because AbilityStopped would let go of a horse that somebody else
        // rides.
        m_Active = false;
        return;
    }
    RideableObject& horse = *m_RideableObject;
    m_RideID = RideID::None;
    isClimbing_ = false;
    SetOut(*horse.object);
    // Reserves the horse before the walk, so that IsFree turns others away in the meantime.
    horse.WaitFor(*object);
    Ability::AbilityStarted();
    if (IsPlayer()) // ahead goes on ahead
        System().cameras->m_CameraController->SwingTo(horse.object->Angles().y);
    if (!IsSeen() || !ChooseSide()) return Settle();
    m_Controller->MoveToTarget(Foot(), horse.object->Rotation(), m_MinMoveToTargetSpeed, *this);
}

bool Ride::ChooseSide() {
    const Object& horse = *m_RideableObject->object;
    const auto place = StandingRoom(horse, *object, object->Position()).Among(kSides);
    // Left is where x is negative in the horse's space, as in kSides[0]. Foot and the choice of
    // clips go by this flag.
    if (place) isLeft_ = horse.ToLocal(*place).x < 0;
    return place.has_value();
}

Vec3 Ride::Foot() const { return m_RideableObject->object->ToWorld(kSides[isLeft_ ? 0 : 1]); }

void Ride::Climb() {
    isClimbing_ = true;
    climbsSince_ = Game::Instance().time.Now;
}

void Ride::InPosition() {
    m_RideID = RideID::Mount;
    Climb();
    GetOn(kStepsUp);
    After(kLongest, &Ride::Mounted); // whatever becomes of the clip
}

void Ride::Mounted() {
    // Both the clip's event and the timer lead here. Whichever comes second finds another stage
    // and does nothing.
    if (m_RideID == RideID::Mount) Settle();
}

void Ride::Settle() {
    Cancel(&Ride::Mounted);
    m_RideID = RideID::Ride;
    // Reads and clears the flag in one go: from here on SpotNow and WhereTo answer for the saddle
    // instead of the foot of the climb.
    GetOn(std::exchange(isClimbing_, false) ? kSettles : kSwingsUp);
    m_RideableObject->BeLed();
    if (IsPlayer()) CryOut(*m_RideableObject->object, "Horse");
}

bool Ride::Move() {
    // Waits until the horse goes slower than 0.5 metres a second. isClimbing_ keeps the climb down
    // from starting over at every step.
    if (m_RideID == RideID::Dismount && !isClimbing_ && m_RideableObject &&
        m_RideableObject->Speed() < kStands)
        GetOff();
    return Aboard::Move();
}

void Ride::Frame() {
    if (m_RideID != RideID::Ride || !m_RideableObject) return;
    const auto* hands = object->Get<ControllerHandler>();
    if (hands && hands->Holds("Jump") && Game::Instance().input.WasPressed("Jump"))
        m_RideableObject->Jump();
}

// The horse comes to a halt before anybody gets off.
bool Ride::ShouldProceedWithStop() {
    // In the saddle, the first request merely begins the dismount, and further ones are refused
    // until it is done. On the way up, or when the rider isn't seen, the stop goes through at
    // once.
    if (m_RideID != RideID::Ride || !IsSeen()) return m_RideID != RideID::Dismount;
    m_RideID = RideID::Dismount;
    m_RideableObject->Halt();
    return false;
}

void Ride::GetOff() {
    // Without room at either side the ride ends here, with no climb.
    if (!ChooseSide()) return StopAbility(true);
    Climb();
    GetOn(kStepsUp);
    After(kLongest, &Ride::Dismounted);
}

void Ride::Dismounted() {
    if (m_RideID == RideID::Dismount) StopAbility(true);
}

void Ride::AbilityStopped() {
    // Kept for the end, as the member is cleared before the horse is let go.
    const Ref<RideableObject> horse = m_RideableObject;
    Cancel(&Ride::Mounted);
    Cancel(&Ride::Dismounted);
    // Set while the horse is still known, so that Point gives the horse itself instead of its
    // saddle during Aboard's stop. isClimbing_ is cleared after that stop, since WhereTo gives the
    // foot of the climb as long as it is set.
    m_RideID = RideID::None;
    Aboard::AbilityStopped();
    isClimbing_ = false;
    m_RideableObject = m_RideableEventObject = nullptr;
    // Takes back the sway that the horse's LateFrame has put on the rider.
    Glide::Offset(*object, {}, {});
    if (horse) horse->LetGo();
}

// One of those who come along sits behind, once the rider does; the others follow on foot.
SitObject* Ride::SeatsForCompanions() const {
    // Nobody is offered the pillion while the rider is still climbing up.
    const bool rides = SatOnFlag && m_RideID != RideID::Mount;
    return rides && m_RideableObject ? m_RideableObject->Pillion() : nullptr;
}

// Whoever sits in the saddle waits there.
void Ride::PlayerLeaves() {
    if (!m_Active)
        SetRideableObject(nullptr);
    else if (m_RideID != RideID::Ride)
        StopAbility(true);
}

void Ride::ShowView(Cameras& cameras) {
    if (SatOnFlag) cameras.m_CameraController->SetDefaultState("Default Horse");
}

// Whoever gets off looks for a place on the ground, not as high as the saddle.
const Object* Ride::Point() const {
    if (!m_RideableObject) return nullptr;
    return m_RideID == RideID::None ? m_RideableObject->object.Get()
                                    : &m_RideableObject->GetSitPosition(GetHeight());
}

std::string_view Ride::SeatedState() const { return m_RideID == RideID::None ? "" : "Ride.Ride"; }

// The clips are as high as a grown body. What is missing to the saddle, short ones leap.
Aboard::Spot Ride::SpotNow() const {
    if (!isClimbing_) return Aboard::SpotNow();
    const float seconds = float(Game::Instance().time.Now - climbsSince_);
    // Runs from 0 to 1 on the way up and from 1 to 0 on the way down, so one ramp serves both.
    const float share = m_RideID == RideID::Mount ? seconds / kClimbsUp : 1 - seconds / kClimbsDown;
    // A body of size 0.7 leaps 0.3 of the way from the foot to the saddle, a grown one not at all.
    // On the way up the leap lies between 0.19 and 1.14 seconds.
    const Vec3 foot = Foot(), leap = (Point()->Position() - foot) * (1 - BodySizeOf(*object));
    return {foot + leap * Ramp(0.1f, 0.6f, share), m_RideableObject->object->Rotation()};
}

std::vector<StandingRoom::Places> Ride::Beside() const { return {kBeside, kEnds}; }

Vec3 Ride::WhereTo() const { return isClimbing_ ? Foot() : Aboard::WhereTo(); }

Hold Ride::HoldOn() const {
    Object& horse = *m_RideableObject->object;
    // With the horse as parent the rider is carried along, and the horse's LateFrame finds it
    // among its children.
    return {.off = Hold::Weight | Hold::Freedom | Hold::Physics | Hold::Falling | Hold::Navigation,
            .parent = &horse,
            .through = &horse};
}

std::string_view Ride::GetDestinationState(AnimationLayer layer) {
    // Other layers, and a body that hasn't yet got on, get no state from here.
    if (layer != AnimationLayer::Base || !SatOnFlag) return {};
    if (!isClimbing_) return "Ride.Ride";
    if (m_RideID == RideID::Mount) return isLeft_ ? "Ride.Left Mount" : "Ride.Right Mount";
    return isLeft_ ? "Ride.Left Dismount" : "Ride.Right Dismount";
}
