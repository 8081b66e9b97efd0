/*
 * Makes a body fast for changeTime; a new start cancels the old timer and counts from the
 * beginning.
 */
#include "world/movers/CollisionChange.h"

#include "engine/physics/RigidBody.h"

void CollisionChange::ChangeDetection(bool start) {
    if (auto* body = object->Get<RigidBody>()) body->SetFast(start);
    Cancel(&CollisionChange::End);
    if (start) After(changeTime, &CollisionChange::End);
}
