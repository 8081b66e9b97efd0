// What happens to characters, and what others can listen to.
#pragma once

#include "kit/characters/EventHub.h"

namespace events {

// The game tells the character.
inline constexpr Event<bool> OnAllowGameplayInput{"OnAllowGameplayInput"};
inline constexpr Event<> OnRespawn{"OnRespawn"};

// Health: amount, place, force, attacker; a death's force comes first.
using DamageEvent = Event<float, Vec3, Vec3, Object*>;
inline constexpr DamageEvent OnHealthDamageDetails{"OnHealthDamageDetails"};
inline constexpr Event<float> OnHealthAmountChange{"OnHealthAmountChange"}; // what there is now
inline constexpr Event<float> OnHealthShieldAmountChange{"OnHealthShieldAmountChange"};
inline constexpr Event<> OnDeath{"OnDeath"};
inline constexpr Event<Vec3, Vec3, Object*> OnDeathDetails{"OnDeathDetails"};

// Abilities and movement.
inline constexpr Event<> OnAbilityStart{"OnAbilityStart"};
// The words of the button's prompt; empty takes it away.
inline constexpr Event<std::string> OnControllerAbilityChange{"OnControllerAbilityChange"};
inline constexpr Event<bool> OnControllerGrounded{"OnControllerGrounded"};
inline constexpr Event<float> OnControllerLand{"OnControllerLand"}; // metres fallen
inline constexpr Event<Object*> OnSteppedOn{"OnSteppedOn"};         // the ground hears by whom
inline constexpr Event<> OnGenericAbilityStop{"OnGenericAbilityStop"};
inline constexpr Event<int> OnGenericAbilityStopID{"OnGenericAbilityStopID"};

// Items.
inline constexpr Event<> OnAbilityToggleEquippedItem{"OnAbilityToggleEquippedItem"};
inline constexpr Event<> OnItemUse{"OnItemUse"};
inline constexpr Event<> OnItemStopUse{"OnItemStopUse"};

// Clips.
inline constexpr Event<> OnAnimatorStartJump{"OnAnimatorStartJump"};
inline constexpr Event<> OnAnimatorLand{"OnAnimatorLand"};
inline constexpr Event<> OnAnimatorStartFly{"OnAnimatorStartFly"};
inline constexpr Event<> OnAnimatorSwimStop{"OnAnimatorSwimStop"};
inline constexpr Event<> OnAnimatorDiveStarted{"OnAnimatorDiveStarted"};
inline constexpr Event<> OnAnimatorMounted{"OnAnimatorMounted"};
inline constexpr Event<> OnAnimatorDismounted{"OnAnimatorDismounted"};
inline constexpr Event<> OnAnimatorDamageVisualizationComplete{
    "OnAnimatorDamageVisualizationComplete"};

} // namespace events
