// Bullet's world, made so that whatever rests costs nothing a step: only the tree of boxes knows
// it.
#pragma once

#include "engine/physics/Bullet.h"

class RestingWorld : public btDiscreteDynamicsWorld {
public:
    using btDiscreteDynamicsWorld::btDiscreteDynamicsWorld;

    void Place(btRigidBody& object, int layers); // at rest
    void Take(btRigidBody& object);
    void Stir(btRigidBody& object); // takes part in steps until it rests again
    void Rest(btRigidBody& object);
    void WakeAround(const btCollisionObject& object); // or they would hang in the air
};
