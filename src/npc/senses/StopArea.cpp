/*
 * Sets a walk stop on minds that enter, and lists them so that leaving, or switching the area off,
 * frees just those.
 */
#include "npc/senses/StopArea.h"

#include "engine/physics/Collider.h"
#include "npc/CharacterAI.h"

namespace {

constexpr MoveMode kHeedless[] = {MoveMode::Chase, MoveMode::Attack, MoveMode::Runaway,
                                  MoveMode::Pannic};

} // namespace

void StopArea::TriggerEnter(Collider& other) {
    auto* mind = other.object->Get<CharacterAI>();
    if (!mind || std::ranges::count(kHeedless, mind->isMoveMode) || !Stops(*other.object)) return;
    mind->WalkStop = true;
    stopped_.emplace_back(mind);
}

void StopArea::TriggerExit(Collider& other) {
    auto* mind = other.object->Get<CharacterAI>();
    // Whoever was let through on entry is not in the list, so a stop that something else gave them
    // stays.
    if (!mind || !std::erase(stopped_, mind)) return;
    mind->WalkStop = false;
}

void StopArea::Disabled() {
    for (const Ref<CharacterAI>& mind : std::exchange(stopped_, {}))
        if (mind) mind->WalkStop = false;
}
