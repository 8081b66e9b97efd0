#include "world/water/SwimUnActive.h"

#include "actions/water/Swim.h"
#include "engine/physics/Collider.h"

void SwimUnActive::TriggerEnter(Collider& other) {
    auto* swim = other.object->tag == "Character 1" ? other.object->Get<Swim>() : nullptr;
    if (swim && swim->IsEnabled()) swim->StopAbility(true);
}
