/*
 * Brings a figure of the background and sends it away, by the clock and the weather. ComeOrGo
 * decides: Come takes a seat first and switches the figure on last, Leave switches it off and
 * gives the seat back. It runs at creation, at the call ClockJumped and every two seconds, then
 * only if the figure's position is out of sight. What is taken is kept in seat_, or in ride_ and
 * place_, so Leave can also run when nothing is taken.
 */
#include "world/background/GuestPlace.h"

#include "actions/Aboard.h"
#include "actions/SeatEdge.h"
#include "actions/SitObject.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "core/places/OutOfSight.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "world/rides/Boarding.h"
#include "world/weather/Precipitation.h"
#include "world/weather/Weather.h"

namespace {

constexpr float kLookEvery = 2;     // seconds
constexpr float kElbowRoom = 1;     // metres squared: nobody comes where the player stands
constexpr float kSeatWithin = 0.6f; // metres
constexpr float kRideWithin = 3;    // metres
constexpr size_t kApart = 3;        // places
constexpr Vec3 kOverhead{0, 1.8f, 0};
constexpr float kRoofWithin = 10;

// The feet are found for the sitting state, then shifted along the point's own forward axis by the
// way to the edge. The figure needs an Animator.
void SitDown(Object& figure, const Object& point, const char* state) {
    const Animator& sitter = *figure.Get<Animator>();
    const Vec3 forwards = point.Rotation() * Vec3{0, 0, WayToEdge(point, sitter)};
    figure.SetPose(FeetBelow(point, sitter, state) + forwards, point.Rotation());
}

} // namespace

// This call goes straight to ComeOrGo, without asking whether the figure is in sight.
const std::vector<NamedCall> GuestPlace::kCalls = {{"ClockJumped", &GuestPlace::ComeOrGo}};

void GuestPlace::Created() {
    ComeOrGo();
    Every(kLookEvery, kLookEvery, &GuestPlace::ComeOrGoUnseen);
}

void GuestPlace::ComeOrGo() {
    if (!IsTheirTime() || IsBadWeather())
        Leave();
    else if (!Figure->IsOwnActive())
        Come();
}

void GuestPlace::ComeOrGoUnseen() {
    if (IsOutOfSight(Figure->Position())) ComeOrGo();
}

bool GuestPlace::IsTheirTime() const {
    constexpr int sunday = 0;
    const TownClock& clock = *System().clock;
    // From is included and Until is not. From must be the smaller: a span across midnight would
    // match no time at all.
    return clock.GameTime() >= From && clock.GameTime() < Until &&
           !(RestsOnSundays && clock.week() == sunday);
}

bool GuestPlace::IsBadWeather() const {
    const Weather* weather = Weather::Instance();
    // Rain drives everybody away, snow only who sunbathes. Ground met within 10 metres above head
    // height counts as a roof, and then neither matters.
    return weather && (weather->RainObj || (Sunbathes && weather->SnowObj)) &&
           !Game::Instance().physics.Raycast(object->Position() + kOverhead, {0, 1, 0}, kRoofWithin,
                                             {Layer::kGround});
}

void GuestPlace::Come() {
    if (System().GetDistancePlayer(Figure->Position()) < kElbowRoom) return;
    if (Sits) {
        const SitObject* seat = SeatHere();
        if (!seat || seat->isSitting()) return;
        const Object& at = *seat->object;
        SitDown(*Figure, at, seat->StateFor(0));
        // Leave finds the seat through this reference alone; without it the seat would stay
        // switched off.
        seat_ = seat->object;
        seat_->SetActive(false);
    }
    if (Rides && !GetOn()) return;
    Figure->SetActive(true);
}

// A free place among those of the ride, which differs from guest to guest.
bool GuestPlace::GetOn() {
    for (const Boarding* ride : Game::Instance().world.FindAll<Boarding>()) {
        const size_t count = ride->Seats.size();
        if (Distance(ride->object->Position(), object->Position()) > kRideWithin) continue;
        for (size_t i = 0; i < count; ++i) {
            // Each guest starts at another place and goes round from there. With 8 seats, serial 1
            // begins at 3 and serial 2 at 6. A ride without seats never gets here, so count is not
            // zero.
            SitObject& seat = *ride->Seats[(Serial() * kApart + i) % count];
            if (!seat.CanSit()) continue;
            Animator& animator = *Figure->Get<Animator>();
            const Object& point = *seat.GetSitPosition(HeightTypeOf(animator.BodySize), true, 0);
            // Read after the position has been asked for: the number picks the state to play, and
            // Leave hands it back to the ride.
            place_ = seat.GetSittingNum();
            const char* state = seat.StateFor(place_);
            SitDown(*Figure, point, state);
            Figure->SetParent(seat.object.Get());
            animator.Play(state);
            ride_ = seat;
            return true;
        }
    }
    return false;
}

void GuestPlace::Destroyed() {
    Leave();
    // On a ride the figure hangs below the seat instead of this object, so it has to be destroyed
    // separately.
    if (Figure && !Figure->IsBelow(*object)) Figure->Destroy();
}

void GuestPlace::Leave() {
    if (Figure) Figure->SetActive(false);
    if (ride_) ride_->ResetSittingNum(place_);
    ride_ = {};
    if (seat_) seat_->SetActive(true);
    seat_ = {};
}

SitObject* GuestPlace::SeatHere() const {
    const Vec3 here = object->Position();
    SitObject* nearest = nullptr;
    float least = kSeatWithin;
    for (const Collider* near :
         Game::Instance().physics.OverlapSphere(here, kSeatWithin, {Layer::Bit(Layer::Sit)})) {
        // The sphere can touch a collider whose object lies farther off than the limit, so the
        // object's own distance is measured too. Null if none is near enough.
        const float away = Length(Level(near->object->Position() - here));
        if (auto* seat = near->object->Get<SitObject>(); seat && away < least)
            nearest = seat, least = away;
    }
    return nearest;
}
