/*
 * Clears the way for a walking figure and moves a standing one out of somebody it overlaps. Step
 * keeps in pressed_ how long people have been close ahead: after a moment those who stand are
 * asked to step aside too, and after longer the walker may pass through one of them, remembered in
 * passed_ until the two are apart. Once the figure stops, Step turns to ComeOut, which pushes it
 * along the shortest way that WayOut finds free.
 */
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
constexpr float kLeaves = 1.2f;                // metres a second, out of somebody
constexpr float kPatience = 0.2f;              // seconds
constexpr float kNoRoom = 0.8f;                // seconds

std::vector<NavMeshAgentBridge*> PeopleAhead(const Object& of, float metres) {
    std::vector<NavMeshAgentBridge*> people;
    // The centre lies half the length ahead, so that the box begins at the walker and does not
    // reach behind.
    const Vec3 middle = of.Position() + Vec3{0, kHigh, 0} + of.Forward() * (metres / 2);
    for (const Collider* body :
         Game::Instance().physics.OverlapBox(middle, {2 * kWide, kHigh, metres}, of.Rotation(),
                                             {.mask = Layer::Bit(Layer::Player), .ignore = &of}))
        if (auto* one = body->object->GetAbove<NavMeshAgentBridge>()) people.push_back(one);
    return people;
}

// Without a controller the answer is no, so such people are asked to step aside without the wait.
bool IsStanding(const Object& who) {
    const auto* controller = who.Get<CharacterController>();
    return controller && !controller->m_Moving;
}

// Who sits, rides, is carried or led by the hand has a place.
bool HasPlace(const Object& who) {
    return HeldBody::IsHeld(who, Hold::Freedom | Hold::Physics | Hold::Shape);
}

// The shortest way out of somebody, level, and not into a wall.
Vec3 WayOut(Vec3 middle, float radius, const Bounds& of) {
    // Each length runs from the middle to one face of the box. With x from 0 to 0.6 and the middle
    // at 0.5, +x takes 0.1 and -x takes 0.5, so +x wins unless ground blocks it or a z face is
    // nearer.
    const std::pair<float, Vec3> ways[] = {{of.hi.x - middle.x, {1, 0, 0}},
                                           {middle.x - of.lo.x, {-1, 0, 0}},
                                           {of.hi.z - middle.z, {0, 0, 1}},
                                           {middle.z - of.lo.z, {0, 0, -1}}};
    float shortest = 1e9f;
    Vec3 out;
    for (const auto& [length, way] : ways)
        if (length < shortest &&
            !Game::Instance().physics.SphereCast(middle, radius / 2, way, length + radius,
                                                 {.mask = Layer::kGround})) {
            shortest = length;
            out = way;
        }
    return out;
}

} // namespace

void ElbowRoom::ComeOut(Object& who) {
    auto* controller = who.Get<CharacterController>();
    const Collider* own = controller ? controller->m_CapsuleCollider.Get() : nullptr;
    if (!own || controller->m_Moving || HasPlace(who)) return;
    if (Length(Level(controller->Velocity())) > kLeaves / 2) return; // is on its way
    const Physics& physics = Game::Instance().physics;
    const Vec3 middle = own->Bounds().Center();
    for (const Collider* other :
         physics.OverlapCapsule(middle, controller->Radius, own->Bounds().Size().y,
                                {.mask = Layer::Bit(Layer::Player), .ignore = &who})) {
        const auto* somebody = other->object->GetAbove<CharacterController>();
        const bool pass = physics.Ignores(Layer::Player, Layer::Player) ||
                          physics.Ignores(*own, *other); // else they push each other apart
        // Whoever is on their way through comes out by themselves.
        if (!pass || !somebody || somebody->m_Moving || HasPlace(*somebody->object)) continue;
        // The first body that qualifies decides; any other has to wait for a later step.
        return controller->BePushed(WayOut(middle, controller->Radius, other->Bounds()) * kLeaves);
    }
}

void ElbowRoom::SqueezePast(Object* other) {
    passed_ = other;
    if (other)
        HeldBody::Take(*object, *this, {.through = other});
    else
        HeldBody::LetGo(*object, *this);
}

// Letting go otherwise happens in Step, so the hold is given back here.
void ElbowRoom::Disabled() {
    if (passed_) SqueezePast(nullptr);
}

void ElbowRoom::Step() {
    const auto* controller = object->Get<CharacterController>();
    const bool isGoing = controller && controller->m_Moving;
    const auto close = isGoing ? PeopleAhead(*object, kClose) : std::vector<NavMeshAgentBridge*>();
    // Only unbroken time counts: it is zero again once nobody is close or the walker stops. It
    // need not be the same person throughout.
    pressed_ = close.empty() ? 0 : pressed_ + Game::Instance().time.StepSeconds;
    if (passed_ && Distance(passed_->Position(), object->Position()) > kClose) SqueezePast(nullptr);
    // pressed_ is above zero only while close holds somebody, so front() exists here.
    if (!passed_ && pressed_ > kNoRoom) SqueezePast(close.front()->object.Get());
    if (!isGoing) return ComeOut(*object);
    const float speed = Length(Level(controller->Velocity()));
    // With a ground speed of 1.5, haste begins above 1.65 metres a second.
    const bool isInHaste = pressed_ > kPatience || speed > 1.1f * controller->m_GroundSpeed.z;
    // The reach grows with speed: at 2 metres a second it is 0.7 + 0.35 * 2 = 1.4 metres.
    for (NavMeshAgentBridge* other : PeopleAhead(*object, kClose + kAhead * speed)) {
        if (!isInHaste && IsStanding(*other->object)) continue;
        // Negative is left of the walker. People go on to the side where they already are, and to
        // the right from dead ahead.
        const float side = Dot(other->object->Position() - object->Position(), object->Right());
        other->StepAside(object->Right() * (side < 0 ? -kHaste : kHaste));
    }
}
