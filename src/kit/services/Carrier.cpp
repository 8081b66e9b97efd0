#include "kit/services/Carrier.h"

#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/HeldBody.h"

#include <algorithm>

namespace {

constexpr double kUnseen = 0.1; // seconds
constexpr float kStep = 0.3;    // metres
constexpr float kWalkable = 40; // degrees a second: feet get nowhere on what spins faster

// Whoever is held like this stands all the same, as a horse under its rider.
constexpr uint32_t kOnItsFeet = Hold::Limbs | Hold::Navigation;

// Of somebody who lies there: it stays a part of its body.
bool IsLimb(const RigidBody& body) {
    const Object* above = body.object->Parent();
    return above && above->GetAbove<RigidBody>();
}

} // namespace

// Whoever gets up from a bench that it carries has been here for a while.
void Carrier::TriggerStay(Collider& other) {
    const RigidBody* body = other.Body();
    if (!body || StepsOff(*body->object)) return;
    const double now = Game::Instance().time.Now;
    const auto rider = std::ranges::find(riders_, body->object, &Rider::body);
    if (rider != riders_.end()) rider->seen = now, rider->place = body->object->LocalPosition();
    if (body->IsKinematic() || body->object->IsBelow(*object) || IsLimb(*body) ||
        HeldBody::IsHeld(*body->object, ~kOnItsFeet))
        return;
    HeldBody::Take(*body->object, *this, {.parent = object.Get()});
    riders_.push_back({body->object, now, body->object->LocalPosition()});
}

void Carrier::TriggerExit(Collider& other) {
    if (const RigidBody* body = other.Body())
        LetOff([&](const Rider& rider) { return rider.body == body->object; });
}

// Whom no camera sees touches nothing, and rides on until they walk away.
bool Carrier::StandsUnseen(const Rider& rider) const {
    return rider.body && rider.body->Parent() == object &&
           HeldBody::IsHeld(*rider.body, Hold::Steps) &&
           Distance(rider.body->LocalPosition(), rider.place) < kStep;
}

void Carrier::Frame() {
    const Quat now = object->Rotation();
    const float turned = AngleBetween(std::exchange(before_, now), now);
    isTooFast_ = turned > kWalkable * Game::Instance().time.Delta;
}

bool Carrier::StepsOff(const Object& body) const {
    const auto* feet = isTooFast_ ? body.Get<CharacterController>() : nullptr;
    return feet && feet->m_Moving;
}

// Whoever topples leaves without an exit.
void Carrier::Step() {
    const double now = Game::Instance().time.Now;
    for (Rider& rider : riders_)
        if (StandsUnseen(rider)) rider.seen = now;
    LetOff([&](const Rider& rider) { return StepsOff(*rider.body) || now - rider.seen > kUnseen; });
}

template <class Which> void Carrier::LetOff(Which which) {
    const std::vector<Rider> riders = std::exchange(riders_, {});
    for (const Rider& rider : riders) {
        if (!rider.body) continue;
        if (which(rider))
            HeldBody::LetGo(*rider.body, *this);
        else
            riders_.push_back(rider);
    }
}
