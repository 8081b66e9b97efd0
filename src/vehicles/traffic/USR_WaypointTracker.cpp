/*
 * Plans a route of waypoints for some 60 metres ahead, and moves its own object along it as the
 * point the car steers for. Set has to come first, since the other methods read the front of way_.
 * Step drops waypoints as they are passed and PlanAhead adds new ones at the far end, so a branch
 * once picked stays the same for whoever asks WayAhead.
 */
#include "vehicles/traffic/USR_WaypointTracker.h"

#include "engine/Game.h"
#include "kit/vehicles/VehicleController.h"
#include "vehicles/traffic/USR_Waypoint.h"

#include <limits>

namespace {

constexpr float kKnown = 60;                                // metres of the way that are decided
constexpr float kLead = 1.5f, kAhead = 0.45f, kEase = 1.5f; // metres; seconds
constexpr float kNoBend = std::numeric_limits<float>::infinity();

} // namespace

Vec3 USR_WaypointTracker::Car() const { return object->Parent()->Position(); }

void USR_WaypointTracker::Set() {
    SetEnabled(bool(waypointTarget));
    if (!waypointTarget) return;
    Aside = 0;
    from_ = Car();
    way_ = {waypointTarget};
    PlanAhead();
}

void USR_WaypointTracker::PlanAhead() {
    float known = 0;
    for (size_t i = 1; i < way_.size(); ++i)
        known += Distance(way_[i - 1]->object->Position(), way_[i]->object->Position());
    // Goes on to a second waypoint even if nothing else is needed, for nextWaypointTarget. A route
    // that ends breaks the loop and stays short.
    while (known < kKnown || way_.size() < 2) {
        const auto& next = way_.back()->NextWaypoints;
        if (next.empty()) break;
        const Vec3 last = way_.back()->object->Position();
        way_.push_back(Game::Instance().random.OneOf(next));
        known += Distance(last, way_.back()->object->Position());
    }
    waypointTarget = way_.front();
    nextWaypointTarget = way_.size() > 1 ? way_[1] : nullptr;
}

// Whoever was pushed aside need not go back for it.
bool USR_WaypointTracker::HasReached() const {
    const Vec3 target = waypointTarget->object->Position(), car = Car();
    // The dot product turns positive beyond the line through the target, square to the leg: a car
    // 1 metre past it and 4 metres aside has reached it, though it is more than maxNearDistance
    // away.
    return Distance(car, target) < maxNearDistance || Dot(car - target, target - from_) > 0;
}

void USR_WaypointTracker::Arrive() {
    from_ = way_.front()->object->Position();
    way_.pop_front();
    PlanAhead();
}

void USR_WaypointTracker::Step() {
    while (way_.size() > 1 && HasReached()) Arrive();
    const auto* car = object->Parent()->Get<VehicleController>();
    const float speed = car ? std::max(car->Speed(), 0.f) : 0;
    const float off = Distance(WayAhead(0).front(), Car()); // it returns to its way slowly
    // At 10 m/s and 1 metre off the route this is 1.5 + 4.5 + 1.5 = 7.5 metres on. The further
    // off, the flatter the way back.
    object->SetPosition(WayAhead(kLead + kAhead * speed + kEase * off).back());
    slowWaypoint = ToBend() <= 0;
}

std::vector<Vec3> USR_WaypointTracker::WayAhead(float metres, float aside) const {
    const Vec3 first = way_.front()->object->Position(), leg = first - from_;
    const float along = Dot(Car() - from_, leg) / std::max(Dot(leg, leg), 0.01f);
    std::vector<Vec3> corners = {from_ + leg * std::clamp(along, 0.f, 1.f)};
    metres -= Distance(corners[0], Car()) * float(along < 0); // it has yet to come there
    for (const Ref<USR_Waypoint>& each : way_) {
        const Vec3 from = corners.back(), to = each->object->Position();
        const float length = Distance(from, to);
        // The last leg is cut to fit: 10 metres over legs of 6 and 8 end at 4 / 8 of the second.
        corners.push_back(length > metres ? Blend(from, to, std::max(metres, 0.f) / length) : to);
        if ((metres -= length) <= 0) break;
    }
    if (aside != 0) { // on straight roads alone
        const Vec3 ahead = Normalize(leg);
        for (Vec3& corner : corners) corner += Vec3{ahead.z, 0, -ahead.x} * aside;
    }
    return corners;
}

float USR_WaypointTracker::ToBend() const {
    const std::vector<Vec3> corners = WayAhead(kKnown);
    const Vec3 heading = object->Parent()->Forward();
    float far = 0;
    for (size_t i = 1; i < corners.size(); ++i) {
        const Vec3 leg = corners[i] - corners[i - 1];
        const float length = Length(leg);
        // Each leg is compared with where the car points now, not with the leg before it, so a
        // result of 0 means that it still has to turn.
        if (length > 0.01f && Dot(leg, heading) < length * std::cos(Rad(maxFullspeedAngle)))
            return far;
        far += length;
    }
    return kNoBend;
}
