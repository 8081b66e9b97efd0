/*
 * Turns the rider's stick and look into the speed and heading of the horse, step by step. Step
 * takes a wanted speed from the push, lowers it for sharp turns and walls, lets speed_ and yaw_
 * follow gradually and hands both to the horse's controller. On the way it sets off jumps over low
 * fences and sounds the hooves.
 */
#include "vehicles/horses/Reins.h"

#include "engine/Game.h"
#include "engine/audio/Audio.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/CharacterFootsteps.h"
#include "kit/characters/ControllerHandler.h"
#include "vehicles/horses/RideableObject.h"

namespace {

constexpr float kWalk = 1.7f, kTrot = 4.1f, kGallop = 11; // metres a second
constexpr float kWalkingStick = 0.6f;
constexpr float kGain = 3.2f, kBrake = 7, kHalt = 11; // metres a second squared

// Degrees a second, standing and at a gallop; a second; seconds.
constexpr float kTurn = 150, kTurnAtGallop = 75, kTurnsBy = 3.5f, kTakesUpTurn = 0.14f;
constexpr float kSharp = 70, kBack = 150;  // degrees: slows down for them, and most
constexpr float kTurned = 4, kStep = 0.8f; // degrees; metres a second, also before a wall

// Metres. What is lower than the first, it jumps.
constexpr float kLeaps = 1.3f, kKnees = 0.7f, kChest = 0.25f, kNose = 1.45f;
constexpr float kLooksAhead = 11, kBeyond = 2.6f, kDeepest = 2.5f;
constexpr float kRunUp = 3.4f;      // metres a second, at least
constexpr float kToHighest = 0.42f; // seconds after it has left the ground

constexpr Query kSolid{.mask = Layer::kGround};

} // namespace

void Reins::Enabled() {
    // Starts from where the horse looks now, so that nothing of an earlier ride turns or drives
    // it.
    yaw_ = object->Angles().y;
    speed_ = turning_ = 0;
    IsHalting = false;
}

void Reins::Disabled() {
    if (auto* horse = object->Get<CharacterController>()) horse->StopMovement();
}

float Reins::WantedSpeed(const CharacterController& rider, float push) const {
    if (IsHalting || push < 0.05f) return 0;
    const auto* hands = rider.object->Get<ControllerHandler>();
    if (hands && hands->Holds("Boost")) return kGallop * push;
    // Both parts meet at a push of 0.6 with 1.7 metres a second. A push of 0.3 gives 0.85, one of
    // 0.8 gives 2.9.
    return push < kWalkingStick ? kWalk * push / kWalkingStick
                                : Blend(kWalk, kTrot, (push - kWalkingStick) / (1 - kWalkingStick));
}

Vec3 Reins::Ahead() const { return Turned({0, yaw_, 0}) * Vec3{0, 0, 1}; }

// It sees beyond the fence where it would land.
bool Reins::CanJump(float distance) const {
    const Physics& physics = Game::Instance().physics;
    // The sphere's lower edge is at 1.3 metres, so what it hits is too high to jump.
    const Vec3 ahead = Ahead(), eye = object->Position() + Vec3{0, kLeaps + kChest, 0};
    const float reach = distance + kBeyond;
    if (physics.SphereCast(eye, kChest, ahead, reach, kSolid)) return false;
    // The ray starts 1.55 metres up and is 3.8 long: it finds ground down to 2.25 metres below the
    // horse's own height.
    return bool(physics.Raycast(eye + ahead * reach, {0, -1, 0}, kLeaps + kDeepest, kSolid));
}

float Reins::SpeedBeforeWall() {
    const auto wall = Game::Instance().physics.SphereCast(
        object->Position() + Vec3{0, kKnees, 0}, kChest, Ahead(), kLooksAhead + kNose, kSolid);
    // A normal with y over 0.5 belongs to ground less than 60 degrees steep, which it can run up.
    if (!wall || wall->normal.y > 0.5f) return kGallop; // or a slope
    if (speed_ > kRunUp && CanJump(wall->distance)) {
        // Leaps early enough to be at its highest near the fence: at 8 metres a second, from 3.66
        // metres away.
        if (wall->distance < speed_ * kToHighest + 0.3f)
            if (auto* back = object->Get<RideableObject>()) back->Jump();
        return kGallop;
    }
    // The speed from which kBrake still stops it with its nose at the wall: 5 metres away, 3.55
    // are left, which allows about 7 metres a second.
    return std::sqrt(2 * kBrake * std::max(wall->distance - kNose, 0.f));
}

void Reins::Step() {
    const auto* rider = Rider ? Rider->Get<CharacterController>() : nullptr;
    auto* horse = object->Get<CharacterController>();
    if (!rider || !horse) return;
    const float seconds = Game::Instance().time.StepSeconds;
    const Vec3 stick = rider->m_InputVector;
    const float push = std::min(Length(stick), 1.f);
    const Vec3 way = Turned({0, AnglesOf(rider->m_LookRotation).y, 0}) * stick;
    if (push < 0.05f && speed_ == 0) yaw_ = object->Angles().y; // what it stands on may turn
    const float off = push < 0.05f ? 0 : WrappedAngle(std::atan2(way.x, way.z) * 180 / kPi - yaw_);

    float wanted = WantedSpeed(*rider, push);
    // Slows to 0.3 of the speed for a turn of 150 degrees or more.
    wanted *= 1 - 0.7f * Ramp(kSharp, kBack, std::abs(off));
    // In the air it can't gain speed, and the fence below doesn't make it brake.
    wanted = std::min(wanted, horse->m_Grounded ? SpeedBeforeWall() : speed_);
    const bool isTurning =
        std::abs(off) > kTurned || AngleBetween(object->Rotation(), Turned({0, yaw_, 0})) > kTurned;
    // This comes after the limit for walls, so that a horse stopped at one can still step round.
    if (!IsHalting && push > 0.05f && isTurning) wanted = std::max(wanted, kStep);
    const float change = wanted > speed_ ? kGain : IsHalting ? kHalt : kBrake;
    speed_ = Approach(speed_, wanted, change * seconds);

    const float fastest = Blend(kTurn, kTurnAtGallop, std::min(speed_ / kGallop, 1.f));
    // From a stand, the limit is reached at about 43 degrees off.
    const float turn = IsHalting ? 0 : std::clamp(off * kTurnsBy, -fastest, fastest);
    turning_ = Blend(turning_, turn, Covered(seconds, kTakesUpTurn));
    yaw_ += turning_ * seconds;
    horse->Move(0, speed_ / horse->m_GroundSpeed.z, Turned({0, yaw_, 0}));
    if (horse->m_Grounded) Clatter(Length(Level(horse->Velocity())) * seconds);
}

// A gallop has three beats and a rest.
void Reins::Clatter(float metres) {
    const bool gallops = speed_ > 1.3f * kTrot;
    sinceStep_ += metres;
    // Beats go by the ground covered, so their rhythm follows the pace.
    if (sinceStep_ < (gallops ? 1.05f : speed_ > 1.3f * kWalk ? 1.2f : 0.5f)) return;
    sinceStep_ = 0;
    // The rest is counted too: a gallop sounds clips 2, 3 and 4, slower gaits 1 to 4.
    if (++hoof_ % 4 == 0 && gallops) return;
    const std::string clip = CharacterFootsteps::ClipOn(*object->Get<CharacterController>());
    Game::Instance().audio.PlayAt(clip + std::to_string(hoof_ % 4 + 1), object->Position(),
                                  gallops ? 0.9f : 0.6f);
}
