/*
 * Just before an item is used, cuts short the player's jolt, provided the controller is running
 * and allows input.
 */
#include "actions/combat/CharacterItemHandler.h"

#include "actions/DamageVisualization.h"
#include "kit/characters/ControllerHandler.h"

void CharacterItemHandler::BeforeUse() {
    const auto* player = object->Get<ControllerHandler>();
    auto* jolt = object->Get<DamageVisualization>();
    if (jolt && player && player->IsRunning() && player->AllowsInput()) jolt->StopAbility();
}
