/*
 * Stops the Swim ability of a passer-by who enters, if it is enabled.
 */
#include "world/water/SwimUnActive.h"

#include "actions/water/Swim.h"
#include "kit/characters/PasserBy.h"

void SwimUnActive::TriggerEnter(Collider& other) {
    auto* swim = PasserBy<Swim>(other);
    if (swim && swim->IsEnabled()) swim->StopAbility(true);
}
