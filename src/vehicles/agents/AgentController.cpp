/*
 * Works out which way a car should go, how fast, and when it should back up. Each frame FindGoal()
 * picks the point to head for and the speed, SteeringBehaviours() bends the way around what the
 * sensors and the other agents show, and ReverseOutOfAJam() decides between forwards and
 * backwards. Agents know of each other through the list agents_, which they join when enabled and
 * leave when disabled, and they read each other's velocity as last stored. Nothing here moves the
 * car; its driver reads the results.
 */
#include "vehicles/agents/AgentController.h"

#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "kit/Layers.h"
#include "vehicles/agents/RoadGuide.h"

#include <limits>

namespace {

constexpr float kInfinity = std::numeric_limits<float>::infinity();
constexpr float kGround = 0.5f;                      // of the normal; what is less steep is no wall
constexpr float kHeadOn = 0.707f;                    // cosine between two noses
constexpr float kSlowing = 6;                        // metres a second squared
constexpr float kCreeps = 1.5f, kManoeuvres = 4;     // metres a second
constexpr float kSoon = 14;                          // metres
constexpr float kBacksUp = 1.6f;                     // seconds at most
constexpr float kClearance = 1.1f, kStopsBefore = 4; // metres, from its middle

// From least to most pressing: SteeringBehaviours() compares the kinds by this order.
enum class Kind { Nothing, MovesOff, Obstacle, Wall };

Vec3 Towards(Vec3 way) { return Length(way) < 1e-5f ? Vec3{} : Normalize(way); }

} // namespace

struct AgentController::Finding {
    Kind kind = Kind::Nothing;
    // Look() fills in radians, at most pi, so that whatever is found beats this start value.
    float angle = 360; // from its nose
    Vec3 avoid;
};

void AgentController::Enabled() {
    // Clears out agents that were destroyed before this one joins.
    std::erase_if(agents_, [](const Ref<AgentController>& each) { return !each; });
    agents_.emplace_back(this);
}

void AgentController::Disabled() { std::erase(agents_, Ref<AgentController>(this)); }

template <class F> void AgentController::ForOthers(F use) const {
    // Police mind only other police; everybody else minds all.
    for (const Ref<AgentController>& each : agents_)
        if (each && each != this && (!police || each->police)) use(*each);
}

float AgentController::Radius() const {
    return strengths.seperationDistance * (isReversing()
                                               ? reverseControl.reversingSensorMultiplier
                                               : limitersAndInfluencers.velocitySensorMultiplier);
}

void AgentController::Frame() {
    const auto* body = object->Get<RigidBody>();
    // Without a target or a body the last velocity, goal and steering stay as they were.
    if (!target || !body) return;
    velocity = body->Velocity();
    FindGoal();
    const Vec3 seek = Towards(Level(goal - object->Position())) * weights.pathFollowing;
    steerVector = (seek + SteeringBehaviours(seek)) * limitersAndInfluencers.avoidForce;
    ReverseOutOfAJam();
}

// A curve that leads there is as narrow as it is far to the side. It is to be over soon.
void AgentController::FindGoal() {
    auto* guide = object->Get<RoadGuide>();
    goal = guide ? guide->HandleTo(*target) : target->Position();
    const Vec3 way = Level(goal - object->Position());
    const float side = std::abs(Dot(Towards(way), object->Right()));
    const bool isBehind = Dot(way, object->Forward()) < 0;
    // The arc through both points has the radius distance / (2 * sine of the angle): 10 metres
    // away and 30 degrees to the side gives 10 / (2 * 0.5) = 10 metres. The lower bound for side
    // prevents a division by zero when the goal is dead ahead.
    const float radius = std::min(Length(way), kSoon) / (2 * std::max(side, 0.01f));
    const float fast = std::sqrt(limitersAndInfluencers.sidewaysPull * radius);
    // The curve alone never asks for less than kManoeuvres; the guide and people in the way,
    // below, can.
    speedAhead = isBehind ? kManoeuvres : std::max(fast, kManoeuvres);
    if (guide) speedAhead = std::min(speedAhead, guide->SpeedAhead());
    if (useSensorsOn) speedAhead = std::min(speedAhead, SpeedPastBystanders());
}

// It stops for whoever does not get out of its way, and then pushes gently.
float AgentController::SpeedPastBystanders() const {
    // The gap to keep, the braking distance and 2 metres to spare: at 12 metres a second, 4 + 144
    // / 12 + 2 = 18 metres.
    const float speed = Length(velocity), sees = kStopsBefore + speed * speed / (2 * kSlowing) + 2;
    const auto hit = Game::Instance().physics.SphereCast(
        object->Position() + Vec3{0, 1, 0}, kClearance, object->Forward(), sees,
        {.mask = Layer::Bit(Layer::Player), .ignore = target.Get()});
    if (!hit) return kInfinity;
    // The speed from which it can still stop 4 metres short: somebody 7 metres off allows sqrt(12
    // * 3) = 6 metres a second, and from 4 metres on it creeps at 1.5.
    return std::max(std::sqrt(2 * kSlowing * std::max(hit->distance - kStopsBefore, 0.f)), kCreeps);
}

Vec3 AgentController::SteeringBehaviours(Vec3 seek) {
    didHit = false;
    Finding first;
    for (const Ref<Object>& sensor : sensors) {
        const auto found = sensor ? Look(*sensor) : std::nullopt;
        if (!found) continue;
        didHit = true;
        // The most pressing kind wins, and among equals the sensor closest to the nose.
        if (found->kind > first.kind || (found->kind == first.kind && found->angle < first.angle))
            first = *found;
    }
    const float weight = first.kind == Kind::Wall       ? weights.containment
                         : first.kind == Kind::Obstacle ? weights.avoidObstacle
                                                        : weights.pursuit;
    const Vec3 way =
        Towards(object->Forward() + (first.kind == Kind::Nothing ? seek : first.avoid));
    const Vec3 apart = Towards(SeperationLogic()) * weights.seperation;
    // Getting clear of agents that are already too close comes before foreseeing collisions and
    // queuing, which are left out meanwhile.
    if (Length(apart) > 0) return way * weight + apart;
    return way * weight +
           Towards(UnAllignedCollisionAvoidence()) * weights.unallignedCollisionAvoidence +
           CheckForQueuing() * weights.queuing;
}

// What the ray of a sensor meets, and which way leads past it.
std::optional<AgentController::Finding> AgentController::Look(const Object& sensor) const {
    const LimitAndInfluence& limits = limitersAndInfluencers;
    const float ahead =
        isReversing() ? reverseControl.reversingSensorMultiplier : limits.velocitySensorMultiplier;
    const Vec3 way = sensor.Forward(), at = object->Position();
    const auto hit = Game::Instance().physics.Raycast(
        sensor.Position(), way,
        (limits.detectionLength + Length(velocity) * ahead) * sensor.LocalScale().z,
        {.mask = useSensorsOn, .ignore = object.Get()});
    // Ground and gentle slopes count as no hit at all.
    if (!hit || hit->normal.y > kGround) return {};
    Finding found{.angle = std::acos(std::clamp(Dot(way, object->Forward()), -1.f, 1.f))};
    const RigidBody* body = hit->collider->Body();
    const Object& struck = body ? *body->object : *hit->collider->object;
    const Vec3 itsVelocity = body ? body->Velocity() : Vec3{};
    // True while the gap grows. With the other 10 metres ahead, 5 against its 8 metres a second
    // gives -10 * -3 = 30, so it moves off; 8 against 5 gives -30, so it comes nearer.
    const bool movesOff = body && Dot(at - struck.Position(), velocity - itsVelocity) > 0;
    if (whatIsaWall >> struck.Layer() & 1 && hit->distance <= limits.maximumContainmentDistance) {
        found.kind = Kind::Wall;
        found.avoid = hit->normal * strengths.containmentAhead;
    } else if (movesOff && hit->distance <= limits.maximumDistanceForPursuit) {
        found.kind = Kind::MovesOff;
        found.avoid = Towards(itsVelocity) * (strengths.pursuitAhead + Length(itsVelocity));
    } else if (Length(itsVelocity) < 0.1f && !struck.GetAbove<AgentController>() &&
               hit->distance <= limits.maximumObstacleAvoidenceDistance) {
        found.kind = Kind::Obstacle;
        // Away from the middle of the thing, so a hit on its left side leads past it on the left.
        found.avoid = Level(hit->point - hit->collider->Bounds().Center());
    }
    return found;
}

Vec3 AgentController::SeperationLogic() const {
    Vec3 sum;
    ForOthers([&](const AgentController& other) {
        const Vec3 away = object->Position() - other.object->Position();
        // Each neighbour counts the same however near it is, and two on opposite sides cancel out.
        if (Length(away) <= Radius() + other.Radius()) sum += Towards(away);
    });
    return sum;
}

// To the side, before somebody's way crosses its own.
Vec3 AgentController::UnAllignedCollisionAvoidence() const {
    const Vec3 at = object->Position(), right = object->Right();
    const AgentController* threat = nullptr;
    float soonest = strengths.unalignedAvoidenceAhead;
    Vec3 meeting;
    ForOthers([&](const AgentController& other) {
        const Vec3 closing = other.velocity - velocity;
        const float speed = Length(closing);
        const Vec3 between = at - other.object->Position();
        // Seconds until the two are closest. With the other 20 metres ahead and closing at 10
        // metres a second, 200 / 100 = 2. A negative value means that this moment has passed.
        const float when = speed > 0 ? Dot(closing, between) / (speed * speed) : 0;
        if (when < 0 || when >= soonest) return;
        if (Length(between - closing * when) >= Radius() + other.Radius()) return;
        threat = &other;
        soonest = when;
        meeting = other.object->Position() + other.velocity * when;
    });
    if (!threat) return {};
    const float noses = Dot(object->Forward(), threat->object->Forward());
    const float speed = Length(velocity), its = Length(threat->velocity);
    // Their ways cross. A faster car with the lower id keeps straight on, which can be true of
    // only one of the two; otherwise it turns against the other's sideways movement, to pass
    // behind it.
    if (std::abs(noses) <= kHeadOn)
        return speed > its && its > 0 && object->id() < threat->object->id()
                   ? Vec3{}
                   : right * (Dot(right, threat->velocity) > 0 ? -1.f : 1.f);
    // Head-on, what counts is where they would meet; going the same way, where the other is now.
    // If that is dead ahead the car goes to its right, so two that meet nose to nose part.
    const Vec3 from = noses < 0 ? meeting : threat->object->Position();
    return right * (Dot(from - at, right) > 0 ? -1.f : 1.f);
}

// Backwards, while somebody is right ahead: the driver brakes.
Vec3 AgentController::CheckForQueuing() const {
    const Vec3 ahead = object->Position() + velocity * strengths.queuingAhead;
    bool isBehind = false;
    ForOthers([&](const AgentController& other) {
        isBehind |= Distance(other.object->Position(), ahead) <= Radius() + other.Radius();
    });
    return isBehind ? -object->Forward() : Vec3{};
}

// Or to turn round: then until it faces its way.
void AgentController::ReverseOutOfAJam() {
    ReversingVariables& reverse = reverseControl;
    const bool isStill = Length(velocity) <= reverse.minVelocityForReverseTimeOut;
    const bool isBehind = Dot(goal - object->Position(), object->Forward()) < 0;
    // When the guide asks for less than kCreeps, standing still is waiting and not a jam.
    const bool isStuck = reverse.canReverse && isStill && speedAhead >= kCreeps;
    float& seconds = reverse.reverseTimeOutCounter;
    // The same counter times being stuck and then backing up; moving freely sets it back to zero.
    seconds = reverse.reversing || isStuck ? seconds + Game::Instance().time.Delta : 0;
    if (seconds < reverse.reverseTimeOutIn) return;
    const bool hasTurned = turnsRound_ && !isBehind;
    // Once reverseTimeOutIn has passed, it goes on backing up until something stops it, it faces a
    // goal that was behind it at the start, or kBacksUp is reached.
    if (reverse.reversing && !isStill && !hasTurned && seconds < kBacksUp) return;
    seconds = 0;
    reverse.reversing = !reverse.reversing;
    turnsRound_ = isBehind;
}
