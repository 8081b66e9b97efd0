#include "events/riding/CarriesPupils.h"

#include "engine/navigation/NavAgent.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "vehicles/horses/RideableObject.h"

void CarriesPupils::Frame() {
    auto* agent = object->Get<NavAgent>();
    const bool isCarrying =
        object->Get<RideableObject>()->isRiding && !IsLed(*object->Get<CharacterAI>());
    if (!isCarrying || agent->HasPath() || agent->IsPending()) return;
    agent->Resume();
    agent->SetDestination(Rounds[next_++ % Rounds.size()]->Position());
}
