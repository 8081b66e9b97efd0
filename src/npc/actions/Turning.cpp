/*
 * Turns characters on the spot: towards a target, a neighbour, the player or a given yaw. The
 * steps work out a rotation and pass it to Face, the one place that applies it. Gradual turns go
 * through TurnLeft, which takes one step a call, so their callers return Stay until it reports
 * true.
 */
#include "actions/RigidbodyCharacterController.h"
#include "core/SystemManager.h"
#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "npc/CharacterAI.h"
#include "npc/actions/HandWork.h"
#include "npc/actions/Steps.h"

namespace {

constexpr float kSlow = 4, kSlowEnd = 5; // degrees a step, and as near as that will do
// Far tighter than kSlowEnd, yet it is reached, as the last step is cut to what is left: 12
// degrees become 7, 2 and then 0.
constexpr float kLikeTarget = 5, kAlike = 0.6f;
constexpr float kLooks = 0.1f; // seconds
constexpr float kTalks = 2.5f; // metres

constexpr HandWork kChat[] = {{.state = "Hands Forward Gesture", .keepsItem = true},
                              {.state = "thinkingtime", .keepsItem = true},
                              {.state = "laugh01", .keepsItem = true},
                              {.state = "arm_cross_boy", .keepsItem = true},
                              {.state = "TalkArmUp", .keepsItem = true},
                              {.state = "talk_hisohiso", .keepsItem = true},
                              {.state = "Hands Hip Pose", .keepsItem = true},
                              {.state = "talk_surprise02", .keepsItem = true}};

// With a controller the turn goes through it, along with a move of zero, so that both get the same
// rotation.
void Face(CharacterAI& ai, Quat turn) {
    if (!ai.m_RigidbodyCC) return ai.object->SetRotation(turn);
    ai.m_RigidbodyCC->SetRotation(turn);
    ai.m_RigidbodyCC->Move(0, 0, turn);
}

void FaceObject(CharacterAI& ai, const Object& other) {
    const Vec3 way = Level(other.Position() - ai.object->Position());
    // On the same spot, or straight above it, there is no direction to face, and the old one
    // stays.
    if (Length(way) > 0) Face(ai, Facing(way));
}

// Only those have a body whom somebody sees.
const Object* Neighbour(const Object& who) {
    const Vec3 here = who.Position();
    const Object* nearest = nullptr;
    float distance = kTalks;
    for (const Collider* body : Game::Instance().physics.OverlapSphere(
             here + Vec3{0, 1, 0}, kTalks, {.mask = Layer::Bit(Layer::Player), .ignore = &who})) {
        const float its = Distance(body->object->Position(), here);
        // The sphere also finds bodies that only reach into it. Distance counts from position to
        // position, so somebody 2.6 metres off is left out.
        if (!body->object->Get<CharacterAI>() || its >= distance) continue;
        nearest = body->object.Get();
        distance = its;
    }
    return nearest;
}

// To the left, and never past the goal. True as soon as it is near enough.
bool TurnLeft(CharacterAI& ai, float yaw, float step, float nearEnough) {
    const auto Rest = [&] { return WrappedAngle(ai.object->Angles().y - yaw); };
    const float rest = Rest();
    // A negative rest lies to the right. It still takes whole steps to the left, until the angle
    // wraps round and counts down from above.
    if (std::abs(rest) >= nearEnough)
        Face(ai, Turned({0, ai.object->Angles().y - (rest > 0 ? std::min(step, rest) : step), 0}));
    // Measured anew, so that the step just taken counts.
    return std::abs(Rest()) < nearEnough;
}

} // namespace

Then FaceTarget(CharacterAI& ai) {
    if (ai.Agent_Target) FaceObject(ai, *ai.Agent_Target);
    ai.StopMove();
    return GoOnAfter(ai, kLooks);
}

// On a stroll one talks with whoever is nearest; keepers stand as their post wants it.
Then ChatWithNeighbour(CharacterAI& ai) {
    ai.StopMove();
    // The neighbour is looked for only when TakeTurns returns true, not on every call.
    if (!TakeTurns(ai, kChat, 1)) return Then::Stay;
    const bool strolls = ai.isPatrolMode == PatrolMode::NavMeshRandom;
    if (const Object* other = strolls ? Neighbour(*ai.object) : nullptr) FaceObject(ai, *other);
    return Then::Repeat;
}

Then FacePlayer(CharacterAI& ai) {
    const auto* system = SystemManager::Instance();
    // Without a player it goes on all the same, so that nothing waits here.
    if (system && system->m_Character) FaceObject(ai, *system->m_Character);
    return Then::GoOn;
}

Then TargetPlayer(CharacterAI& ai) {
    const auto* system = SystemManager::Instance();
    if (!system || !system->m_Character) return Then::GoOn;
    // FaceTarget and TurnLikeTarget read this afterwards.
    ai.Agent_Target = system->m_Character;
    ai.AttackerAdd(system->m_Character.Get());
    return Then::GoOn;
}

Then TurnLikeTarget(CharacterAI& ai) {
    // Takes on the yaw of the target instead of looking at it. That yaw is read again on each
    // call, so a target that turns meanwhile is followed.
    if (ai.Agent_Target && !TurnLeft(ai, ai.Agent_Target->Angles().y, kLikeTarget, kAlike))
        return Then::Stay;
    ai.StopMove();
    return GoOnAfter(ai, 0);
}

bool TurnTowards(CharacterAI& ai, float yaw) {
    ai.NavMeshOFF();
    // Ends short of the goal: from 12 degrees it goes to 8, then 4, which is below 5 and is left
    // so.
    return TurnLeft(ai, yaw, kSlow, kSlowEnd);
}

Then TurnSlowly(CharacterAI& ai, float yaw) {
    if (ai.LoopControl) return TurnAtOnce(ai, yaw); // nobody sees it
    if (!TurnTowards(ai, yaw)) return Then::Stay;
    ai.StopMove();
    return GoOnAfter(ai, 0);
}

Then TurnAtOnce(CharacterAI& ai, float yaw) {
    ai.NavMeshOFF();
    // Sets the yaw exactly, and pitch and roll to zero.
    Face(ai, Turned({0, yaw, 0}));
    ai.StopMove();
    return GoOnAfter(ai, 0);
}
