#include "vehicles/agents/RoadGuide.h"

#include "engine/Game.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "kit/Layers.h"

namespace {

constexpr float kLooks = 0.4f;                  // seconds from one look to the next
constexpr float kNear = 5, kAhead = 0.45f;      // metres, and seconds on, to the handle
constexpr float kHigh = 1, kHalfWidth = 0.95f;  // metres, of the car
constexpr float kArrived = 3;                   // metres
constexpr float kSlowing = 5, kSideways = 7.5f; // metres a second squared
constexpr float kCorner = 6;                    // metres: radius of a right angle
constexpr float kBesideOthers = 2.6f;           // metres from the middle of what stands in the way
constexpr uint32_t kWalls = Layer::Bit(Layer::Default),
                   kObstacles = kWalls | Layer::Bit(Layer::Vehicle) | Layer::Bit(Layer::Prop);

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
    return isStraight_ ? Past(target.Position(), {0, -kBesideOthers, kBesideOthers}) : AlongRoads();
}

void RoadGuide::FindWay(const Object& target) {
    const Vec3 to = target.Position();
    isStraight_ = Distance(to, object->Position()) < straightWithin && FreeTo(to, kWalls) == 1;
    const auto* roads = RoadNet::Instance();
    if (!isStraight_ && roads) way_ = roads->Way(object->Position(), object->Forward(), to);
    if (way_.empty()) isStraight_ = true;
}

// The share of the way there that nothing blocks.
float RoadGuide::FreeTo(Vec3 to, uint32_t layers) const {
    const Vec3 from = object->Position() + Vec3{0, kHigh, 0}, way = to + Vec3{0, kHigh, 0} - from;
    const auto hit = Game::Instance().physics.SphereCast(from, kHalfWidth, way, Length(way),
                                                         {.mask = layers, .ignore = object.Get()});
    return hit ? hit->distance / Length(way) : 1;
}

// To the first of these sides of a point where nothing is in the way; it keeps to the one it took.
Vec3 RoadGuide::Past(Vec3 point, std::initializer_list<float> sides) {
    const Vec3 ahead = Normalize(Level(point - object->Position())), right{ahead.z, 0, -ahead.x};
    float most = 0;
    Vec3 best = point;
    for (const float side : sides) {
        const Vec3 to = point + right * side;
        const float free = FreeTo(to, kObstacles) + (side == side_ ? 0.05f : 0);
        if (free > most) most = free, best = to, side_ = side;
        if (free >= 1) break;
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
    const auto* body = object->Get<RigidBody>();
    float left = kNear + kAhead * Length(body->Velocity()); // to the handle
    float gone = 0;
    Vec3 at = way_[0].at, handle = way_.back().at;
    float width = way_.back().width;
    bool isFound = false;
    for (size_t i = 1; i < way_.size(); ++i) {
        const Vec3 to = way_[i].at, way = to - at;
        const float length = Length(way);
        if (!isFound && gone + length >= left) {
            handle = at + way * ((left - gone) / length);
            width = way_[i].width;
            isFound = true;
        }
        gone += length;
        const bool isLast = i + 1 == way_.size();
        const float speed = isLast ? 0 : CornerSpeed(way, way_[i + 1].at - to);
        speedAhead_ = std::min(speedAhead_, SpeedBefore(speed, gone - kArrived));
        at = to;
    }
    isAtEnd_ = gone < kArrived;
    const float lane = width / 4;
    return Past(handle, {-lane, 0, lane});
}
