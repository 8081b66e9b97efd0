/*
 * Moves the whole train by one number, gone_, the metres that the first car has left the station
 * behind. After the wait, Roll finds the speed and adds to it, and PlaceCars sets the cars on the
 * track one behind the other. At the end of the round all counters return to 0, which begins the
 * next wait.
 */
#include "world/rides/YuenchiWayPointEvent.h"

#include "engine/Game.h"

#include <algorithm>

namespace {

constexpr float kWait = 5.5f;             // seconds at the station
constexpr float kCarsApart = 2.9f;        // metres
constexpr float kBrake = 2, kPull = 0.6f; // metres a second squared, into the station and out
constexpr float kMostChange = 8;          // the same, on the way
constexpr float kCreep = 0.2f;            // metres a second

} // namespace

void YuenchiWayPointEvent::Frame() {
    const float seconds = Game::Instance().time.Delta;
    if ((waited_ += seconds) < kWait) return;
    Roll(seconds);
    PlaceCars();
}

void YuenchiWayPointEvent::Roll(float seconds) {
    const float left = float(Track.size()) * RailLength - gone_;
    // With five cars the middle is 5.8 m behind the first one.
    const float middle = gone_ - kCarsApart * float(JetBoat.size() - 1) / 2;
    const float free = Approach(speed_, RailAt(middle).speed, kMostChange * seconds);
    // The root is the speed from which the brake just suffices: 4 m before the end it allows 4.2
    // m/s. At the station it is 0, and without kCreep the train would never leave.
    speed_ = std::min(free, kCreep + std::sqrt(2 * std::min(kPull * gone_, kBrake * left)));
    if (speed_ * seconds >= left) return OnJetCoasterStop();
    gone_ += speed_ * seconds;
}

void YuenchiWayPointEvent::OnJetCoasterStop() { gone_ = speed_ = waited_ = 0; }

void YuenchiWayPointEvent::PlaceCars() {
    for (size_t i = 0; i < JetBoat.size(); ++i) {
        const Rail rail = RailAt(gone_ - kCarsApart * float(i));
        JetBoat[i]->SetPose(rail.at, rail.turn);
    }
}

YuenchiWayPointEvent::Rail YuenchiWayPointEvent::RailAt(float metres) const {
    // The added round keeps the index positive for cars behind the station. On 400 rails of 0.5 m,
    // with Station 0, -2.9 m gives 394.2: a fifth of the way from rail 394 to 395.
    const float index = (Station + metres) / RailLength + float(Track.size());
    const Rail &a = Track[size_t(index) % Track.size()],
               &b = Track[size_t(index + 1) % Track.size()];
    const float share = index - std::floor(index);
    return {Blend(a.at, b.at, share), Between(a.turn, b.turn, share), a.speed};
}
