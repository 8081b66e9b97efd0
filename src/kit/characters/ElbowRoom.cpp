#include "kit/characters/ElbowRoom.h"

#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/HeldBody.h"
#include "kit/characters/NavMeshAgentBridge.h"

namespace {

constexpr float kWide = 0.4f, kHigh = 1;       // metres
constexpr float kClose = 0.7f, kAhead = 0.35f; // metres, and seconds beyond them
constexpr float kHaste = 2.2f;                 // metres a second, to the side
constexpr float kPatience = 0.2f;              // seconds
constexpr float kNoRoom = 0.8f;                // seconds

std::vector<NavMeshAgentBridge*> PeopleAhead(const Object& of, float metres) {
    std::vector<NavMeshAgentBridge*> people;
    const Vec3 middle = of.Position() + Vec3{0, kHigh, 0} + of.Forward() * (metres / 2);
    for (const Collider* body :
         Game::Instance().physics.OverlapBox(middle, {2 * kWide, kHigh, metres}, of.Rotation(),
                                             {.mask = Layer::Bit(Layer::Player), .ignore = &of}))
        if (auto* one = body->object->GetAbove<NavMeshAgentBridge>()) people.push_back(one);
    return people;
}

bool IsStanding(const Object& who) {
    const auto* controller = who.Get<CharacterController>();
    return controller && !controller->m_Moving;
}

} // namespace

void ElbowRoom::SqueezePast(Object* other) {
    passed_ = other;
    if (other)
        HeldBody::Take(*object, *this, {.through = other});
    else
        HeldBody::LetGo(*object, *this);
}

void ElbowRoom::Disabled() {
    if (passed_) SqueezePast(nullptr);
}

void ElbowRoom::Step() {
    const auto* controller = object->Get<CharacterController>();
    const bool isGoing = controller && controller->m_Moving;
    const auto close = isGoing ? PeopleAhead(*object, kClose) : std::vector<NavMeshAgentBridge*>();
    pressed_ = close.empty() ? 0 : pressed_ + Game::Instance().time.StepSeconds;
    if (passed_ && Distance(passed_->Position(), object->Position()) > kClose) SqueezePast(nullptr);
    if (!passed_ && pressed_ > kNoRoom) SqueezePast(close.front()->object.Get());
    if (!isGoing) return;
    const float speed = Length(Level(controller->Velocity()));
    const bool isInHaste = pressed_ > kPatience || speed > 1.1f * controller->m_GroundSpeed.z;
    for (NavMeshAgentBridge* other : PeopleAhead(*object, kClose + kAhead * speed)) {
        if (!isInHaste && IsStanding(*other->object)) continue;
        const float side = Dot(other->object->Position() - object->Position(), object->Right());
        other->StepAside(object->Right() * (side < 0 ? -kHaste : kHaste));
    }
}
