#include "vehicles/traffic/USR_AICarObstacleSensor.h"

#include "engine/Game.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "kit/Layers.h"
#include "kit/vehicles/VehicleController.h"
#include "vehicles/traffic/USR_AICar.h"
#include "vehicles/traffic/USR_TrafficLight.h"
#include "vehicles/traffic/USR_TrafficLightGroup.h"
#include "vehicles/traffic/USR_WaypointTracker.h"
#include "vehicles/traffic/Walk.h"

namespace {

constexpr int kEvery = 5;       // steps
constexpr float kFarthest = 50; // metres
constexpr uint32_t kSolid = Layer::Bit(Layer::Player) | Layer::Bit(Layer::Vehicle) |
                            Layer::Bit(Layer::Enemy) | Layer::Bit(Layer::Ragdoll) |
                            Layer::Bit(Layer::Prop) | Layer::Bit(Layer::LooseProp) |
                            Layer::Bit(Layer::DestroyObject) | Layer::Bit(Layer::Legs);

// People walk into its way while it comes.
constexpr float kSees = 3.5f, kAtATime = 0.15f; // seconds
constexpr float kSlowest = 2.5f;                // metres a second, about to start
constexpr float kApart = 1.4f;                  // metres from the car's middle line

// What somebody has left on the road is passed on the other side.
constexpr float kOtherLane = 3, kRoomToPass = 5; // metres
constexpr float kToReturn = 32, kToPass = 12;    // metres before a bend: at ease, and at least
constexpr double kPatience = 3, kStuck = 12;     // seconds, for these

bool IsLeft(const Collider& thing) {
    const int layer = thing.object->Layer();
    if (layer == Layer::Player || layer == Layer::Enemy || layer == Layer::Ragdoll) return false;
    const RigidBody* body = thing.Body();
    return !body || body->IsKinematic() || (layer != Layer::Vehicle && body->IsSleeping());
}

struct Piece { // of the way
    Vec3 from, ahead;
    float length, before; // metres; from the beginning to here

    float To(const Collider& thing) const {
        return before + std::max(Dot(thing.ClosestPoint(from) - from, ahead), 0.f);
    }
};

// How far along the way the first one is that any piece of it knows of.
template <class F> float Along(const std::vector<Vec3>& way, F look) {
    float before = 0;
    for (size_t i = 1; i < way.size(); ++i) {
        const Vec3 leg = way[i] - way[i - 1];
        const float length = Length(leg);
        if (length < 0.01f) continue;
        const float found = look(Piece{way[i - 1], leg / length, length, before});
        if (found < USR_AICarObstacleSensor::kFree) return found;
        before += length;
    }
    return USR_AICarObstacleSensor::kFree;
}

// Whether somebody could be in the way soon.
bool CanReach(const NavAgent& walker, const std::vector<Vec3>& way) {
    const Vec3 at = walker.object->Position();
    const float reach = kApart + Length(walker.Velocity()) * kSees;
    return Along(way, [&](const Piece& piece) {
               const float along = std::clamp(Dot(at - piece.from, piece.ahead), 0.f, piece.length);
               const bool isNear = Distance(at, piece.from + piece.ahead * along) < reach;
               return isNear ? along : USR_AICarObstacleSensor::kFree;
           }) < USR_AICarObstacleSensor::kFree;
}

// How far along the way a car meets somebody: its bonnet is there before its middle.
float Meeting(const Piece& piece, const Walk& walk, float speed, float nose) {
    for (float s = 0; s < piece.length; s += speed * kAtATime) {
        const float far = piece.before + s, seconds = far / speed;
        if (seconds >= kSees) break;
        const Vec3 apart = Level(walk.PlaceIn(seconds) - piece.from - piece.ahead * s);
        const float ahead = std::clamp(Dot(apart, piece.ahead), 0.f, nose);
        if (Length(apart - piece.ahead * ahead) < kApart) return far + ahead;
    }
    return USR_AICarObstacleSensor::kFree;
}

} // namespace

// The model's box says how wide a car is, and where it ends. It is none to bump into.
void USR_AICarObstacleSensor::Created() {
    phase_ = int(Serial() % kEvery);
    auto* box = object->Get<BoxCollider>();
    if (!box) return;
    size_ = box->Size;
    height_ = object->LocalPosition().y;
    nose_ = object->LocalPosition().z + box->Center.z - size_.z / 2;
    box->SetEnabled(false);
}

void USR_AICarObstacleSensor::Step() {
    phase_ = (phase_ + 1) % (2 * kEvery);
    if (phase_ % kEvery == 0) Look();
}

void USR_AICarObstacleSensor::Look() {
    const auto* car = object->GetAbove<VehicleController>();
    speed_ = std::max(car->Speed(), 0.f);
    if (phase_ == 0) ChooseLane();
    const float far =
        nose_ + std::min(USR_AICar::ToStop(speed_) + size_.z + kRoomToPass, kFarthest);
    const Way way = tracker->WayAhead(far);
    Room = std::min({ToThings(way), ToSignals(way), ToWalkers(way)}) - nose_;
    obstacleDetected = Room < kFree;
}

std::vector<Collider*> USR_AICarObstacleSensor::Within(Vec3 from, Vec3 ahead, float length,
                                                       const Query& query) const {
    const Vec3 middle = from + ahead * (length / 2) + Vec3{0, height_, 0};
    return Game::Instance().physics.OverlapBox(middle, {size_.x, size_.y, length}, Facing(ahead),
                                               query);
}

void USR_AICarObstacleSensor::ChooseLane() {
    const Way own = tracker->WayAhead(nose_ + 2 * kRoomToPass, 0);
    const bool isBlocked = ToLeftThings(own) < kFree;
    const double now = Game::Instance().time.Now;
    if (!isBlocked) {
        tracker->Aside = 0;
        blocked_ = now;
    }
    const float straight = std::min(tracker->ToBend(), kFarthest);
    const double patience = straight < kToReturn ? kStuck : kPatience;
    if (now < blocked_ + patience || straight < kToPass) return;
    const Way other = tracker->WayAhead(straight, kOtherLane);
    if (ToThings(other) == kFree && ToWalkers(other) == kFree) tracker->Aside = kOtherLane;
}

// Whatever stands there or comes towards it, it leaves room to pass.
float USR_AICarObstacleSensor::ToThings(const Way& way) const {
    const Query query{.mask = kSolid, .ignore = object->Parent()};
    return Along(way, [&](const Piece& piece) {
        float nearest = kFree;
        for (const Collider* thing : Within(piece.from, piece.ahead, piece.length, query)) {
            const bool isOncoming = thing->object->Layer() == Layer::Vehicle &&
                                    Dot(thing->object->Forward(), piece.ahead) < 0;
            const float room = IsLeft(*thing) || isOncoming ? kRoomToPass : 0;
            nearest = std::min(nearest, piece.To(*thing) - room);
        }
        return nearest;
    });
}

float USR_AICarObstacleSensor::ToLeftThings(const Way& way) const {
    const Query query{.mask = kSolid, .ignore = object->Parent()};
    return Along(way, [&](const Piece& piece) {
        const auto things = Within(piece.from, piece.ahead, piece.length, query);
        return std::ranges::any_of(things, [](const Collider* each) { return IsLeft(*each); })
                   ? piece.before
                   : kFree;
    });
}

// Whoever is too near to stop drives on.
float USR_AICarObstacleSensor::ToSignals(const Way& way) {
    if (Game::Instance().time.Now > remembered_ + memoryDuration) lastTrafficLightGroup = 0;
    const Query query{.mask = Layer::Bit(Layer::IgnoreRaycast), .triggers = true, .solids = false};
    return Along(way, [&](const Piece& piece) {
        float nearest = kFree;
        for (const Collider* line : Within(piece.from, piece.ahead, piece.length, query)) {
            const auto* light = line->object->Get<USR_TrafficLight>();
            const float far = piece.To(*line);
            if (light && USR_AICar::CanStop(speed_, far - nose_) && Minds(*light))
                nearest = std::min(nearest, far);
        }
        return nearest;
    });
}

// Who has been stopped by one signal drives on past those of the streets that it crosses.
bool USR_AICarObstacleSensor::Minds(const USR_TrafficLight& light) {
    const auto* group = light.object->GetAbove<USR_TrafficLightGroup>();
    const int number =
        group && std::ranges::count(group->trafficLightsGroup1, &light, &Ref<USR_TrafficLight>::Get)
            ? 1
            : 2;
    if (lastTrafficLightGroup == 0) {
        lastTrafficLightGroup = number;
        remembered_ = Game::Instance().time.Now;
    }
    return lastTrafficLightGroup == number;
}

// Also those whom nobody sees, who have no body to bump into. Whoever is about to turn onto the
// road is expected there.
float USR_AICarObstacleSensor::ToWalkers(const Way& way) const {
    const Object& car = *object->Parent();
    const float speed = std::max(speed_, kSlowest);
    float nearest = kFree;
    for (const NavAgent* walker :
         Game::Instance().navigation.WalkersNear(car.Position(), kFarthest)) {
        if (walker->object->IsBelow(car) || !CanReach(*walker, way)) continue;
        const Walk walk(*walker);
        nearest = std::min(nearest, Along(way, [&](const Piece& piece) {
                               return Meeting(piece, walk, speed, nose_);
                           }));
    }
    return nearest;
}
