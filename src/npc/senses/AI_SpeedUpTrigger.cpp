/*
 * A sphere on a child of the character raises its parent's speed when a person comes in, and a
 * timer that each further entry restarts puts the old speed and agent pace back.
 */
#include "npc/senses/AI_SpeedUpTrigger.h"

#include "characters/CharacterStatus.h"
#include "engine/navigation/NavAgent.h"
#include "npc/CharacterAI.h"
#include "npc/senses/Around.h"

#include <utility>

namespace {

constexpr float kRadius = 3; // metres
constexpr float kHurry = 6;  // seconds

} // namespace

void AI_SpeedUpTrigger::AddTo(Object& character, float speed) {
    AddAround<AI_SpeedUpTrigger>(character, "Hurries from here", kRadius);
    character.GetBelow<AI_SpeedUpTrigger>(Among::All)->speed = speed;
}

// Animals of a herd are used to each other.
void AI_SpeedUpTrigger::TriggerEnter(Collider& other) {
    const auto* who = other.IsTrigger() ? nullptr : other.object->Get<CharacterStatus>();
    auto* mind = object->Parent()->Get<CharacterAI>();
    if (!who || who->isAnimal || !mind || !mind->m_Agent || other.object == mind->object) return;
    // Only the first entry of a hurry keeps the old speeds; one two seconds later would store the
    // raised speed as the character's own, and it would never calm down.
    if (!std::exchange(hurries_, true)) {
        ownSpeed_ = mind->Speed;
        ownPace_ = mind->m_Agent->Speed;
    }
    mind->SetSpeed(speed);
    Cancel(&AI_SpeedUpTrigger::CalmDown);
    After(kHurry, &AI_SpeedUpTrigger::CalmDown);
}

// Unless it has set out for something else, at another speed.
void AI_SpeedUpTrigger::CalmDown() {
    hurries_ = false;
    auto* mind = object->Parent()->Get<CharacterAI>();
    if (!mind || !mind->m_Agent || mind->Speed != speed) return;
    mind->Speed = ownSpeed_;
    mind->m_Agent->Speed = ownPace_;
}
