/*
 * Sends a ridden horse that nobody leads from one point of Rounds to the next, over and over.
 */
#include "events/riding/CarriesPupils.h"

#include "engine/navigation/NavAgent.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "vehicles/horses/RideableObject.h"

void CarriesPupils::Frame() {
    constexpr float kRound = 5; // metres: they go round a corner, and don't jostle for it
    auto* agent = object->Get<NavAgent>();
    const bool isCarrying =
        object->Get<RideableObject>()->isRiding && !IsLed(*object->Get<CharacterAI>());
    if (!isCarrying || agent->IsPending()) return;
    const Vec3 way = Rounds[next_]->Position() - object->Position();
    const bool isRound = Length(Level(way)) < kRound;
    // A horse under way is left alone. If it has lost its path before it came near, it is sent to
    // the same point again; of 4 points, number 3 is followed by 0.
    if (agent->HasPath() && !isRound) return;
    if (isRound) next_ = (next_ + 1) % Rounds.size();
    agent->Resume();
    agent->SetDestination(Rounds[next_]->Position());
}
