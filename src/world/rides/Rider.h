// Who has entered the trigger of a ride.
#pragma once

#include "actions/RigidbodyCharacterController.h"
#include "engine/physics/Collider.h"

// None for things, and for the triggers that people carry.
inline RigidbodyCharacterController* RiderOf(const Collider& other) {
    return other.IsTrigger() ? nullptr : other.object->Get<RigidbodyCharacterController>();
}
