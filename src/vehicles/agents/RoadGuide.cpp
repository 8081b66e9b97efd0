#include "vehicles/agents/RoadGuide.h"

#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "kit/Layers.h"

namespace {

constexpr float kLooks = 0.4f;                    // seconds from one look to the next
constexpr float kNear = 5, kAhead = 0.45f;        // metres, and seconds on, to the handle
constexpr float kHigh = 1.45f, kHalfWidth = 1.2f; // metres: a ball as wide as the car, above kerbs
constexpr float kWhoStandsThere = 2.2f;           // metres, at the end of the way
constexpr float kSeesBeyond = 6;                  // metres, to steer in time
constexpr float kThin = 1.5f;                     // metres: a tree, a pole
constexpr float kArrived = 3;                     // metres
constexpr float kSlowing = 5, kSideways = 7.5f;   // metres a second squared
constexpr float kToKerb = 1.5f;                   // metres
constexpr float kCorner = 6;                      // metres: radius of a right angle
constexpr float kBesideOthers = 2.6f; // metres from the middle of what stands in the way
constexpr uint32_t kWalls = Layer::Bit(Layer::Default),
                   kObstacles = kWalls | Layer::Bit(Layer::Vehicle) | Layer::Bit(Layer::Prop) |
                                Layer::Bit(Layer::Player);

// At which it takes a corner between two ways.
float CornerSpeed(Vec3 before, Vec3 after) {
    const float cosine = Dot(before, after) / std::max(Length(before) * Length(after), 1e-3f);
    const float bend = std::sqrt((1 - cosine) / std::max(1 + cosine, 1e-3f)); // tangent of its half
    return std::sqrt(kSideways * kCorner / std::max(bend, 0.02f));
}

float SpeedBefore(float speed, float distance) {
    return std::sqrt(speed * speed + 2 * kSlowing * std::max(distance, 0.f));
}

} // namespace

Vec3 RoadGuide::HandleTo(const Object& target) {
    if (const double now = Game::Instance().time.Now; now >= next_) {
        next_ = now + kLooks;
        FindWay(target);
    }
    speedAhead_ = 100;
    return isStraight_ ? Straight(target.Position()) : AlongRoads();
}

Vec3 RoadGuide::Straight(Vec3 to) {
    if (IsFree(to)) return to;
    const Vec3 here = object->Position(), way = to - here;
    const float near = std::min(Length(way), Ahead());
    const Vec3 onward = Normalize(Level(way));
    return Past(here + onward * near, onward,
                {0, -kBesideOthers, kBesideOthers, -2 * kBesideOthers, 2 * kBesideOthers});
}

float RoadGuide::Ahead() const {
    return kNear + kAhead * Length(object->Get<RigidBody>()->Velocity());
}

// Of trees and poles it keeps clear by itself.
bool RoadGuide::IsBehindWalls(Vec3 to) const {
    const Vec3 here = object->Position() + Vec3{0, kHigh, 0}, way = to + Vec3{0, kHigh, 0} - here;
    const auto hits = Game::Instance().physics.SphereCastAll(
        here, kHalfWidth, way, Length(way), {.mask = kWalls, .ignore = object.Get()});
    return std::ranges::any_of(hits, [](const RayHit& hit) {
        const Vec3 size = hit.collider->Bounds().Size();
        return std::max(size.x, size.z) > kThin;
    });
}

void RoadGuide::FindWay(const Object& target) {
    const Vec3 to = target.Position();
    isStraight_ = Distance(to, object->Position()) < straightWithin && !IsBehindWalls(to);
    const auto* roads = RoadNet::Instance();
    if (!isStraight_ && roads) way_ = roads->Way(object->Position(), object->Forward(), to);
    if (way_.empty()) isStraight_ = true;
}

// How many metres of a way nothing blocks.
float RoadGuide::Room(Vec3 from, Vec3 to) const {
    const auto hit = Game::Instance().physics.SphereCast(
        from + Vec3{0, kHigh, 0}, kHalfWidth, to - from, Distance(from, to),
        {.mask = kObstacles, .ignore = object.Get()});
    return hit ? hit->distance : Distance(from, to);
}

bool RoadGuide::IsFree(Vec3 to) const {
    const Vec3 here = object->Position(), way = to - here;
    const float length = std::max(Length(way) - kWhoStandsThere, 0.1f);
    return Room(here, here + Normalize(way) * length) >= length * 0.99f;
}

// To the side of a point that has most room, also beyond it; of equal ones the first.
Vec3 RoadGuide::Past(Vec3 point, Vec3 onward, std::initializer_list<float> sides) const {
    const Vec3 here = object->Position(), right{onward.z, 0, -onward.x};
    float most = 0;
    Vec3 best = point;
    for (const float side : sides) {
        const Vec3 to = point + right * side;
        const float length = Distance(here, to);
        float room = Room(here, to);
        if (room >= length * 0.99f) room = length + Room(to, to + onward * kSeesBeyond);
        if (room > most + 0.5f) most = room, best = to;
        if (room >= length + kSeesBeyond) break;
    }
    return best;
}

// Forgets what is behind it.
void RoadGuide::Follow() {
    const Vec3 here = object->Position();
    way_[0].at = ClosestOn(way_[0].at, way_[1].at, here);
    if (way_.size() > 2 && Distance(way_[0].at, way_[1].at) < 0.1f) way_.erase(way_.begin());
}

Vec3 RoadGuide::AlongRoads() {
    Follow();
    const float left = Ahead(); // to the handle
    float gone = 0;
    Vec3 at = way_[0].at, handle = way_.back().at;
    float width = way_.back().width;
    Vec3 onward = Normalize(Level(way_.back().at - way_[way_.size() - 2].at));
    bool isFound = false;
    for (size_t i = 1; i < way_.size(); ++i) {
        const Vec3 to = way_[i].at, way = to - at;
        const float length = Length(way);
        if (!isFound && gone + length >= left) {
            handle = at + way * ((left - gone) / length);
            width = way_[i].width;
            onward = Normalize(Level(way));
            isFound = true;
        }
        gone += length;
        const bool isLast = i + 1 == way_.size();
        const float speed = isLast ? 0 : CornerSpeed(way, way_[i + 1].at - to);
        speedAhead_ = std::min(speedAhead_, SpeedBefore(speed, gone - kArrived));
        at = to;
    }
    const float lane = std::min(width / 4, width / 2 - kToKerb);
    return Past(handle, onward, {-lane, 0, lane, -2 * lane, 2 * lane});
}
