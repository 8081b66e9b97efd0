// Bullet's world, made so that whatever rests costs nothing a step: only the tree of boxes knows
// it.
#pragma once

#include "engine/physics/Bullet.h"

class RestingWorld : public btDiscreteDynamicsWorld {
public:
    using btDiscreteDynamicsWorld::btDiscreteDynamicsWorld;

    btDbvtBroadphase& Tree() { return static_cast<btDbvtBroadphase&>(*m_broadphasePairCache); }
    void Place(btRigidBody& object, int layers); // at rest
    // When more than a part of all that rests has been placed since the last time.
    void Tidy(float part);
    void TidyOn(); // a little in each step
    void Take(btRigidBody& object);
    void Stir(btRigidBody& object); // takes part in steps until it rests again
    void Rest(btRigidBody& object);
    void WakeAround(const btCollisionObject& object); // or they would hang in the air

private:
    void Meet(btDbvtProxy& proxy); // what moves there
    btDbvt& Resting() { return Tree().m_sets[btDbvtBroadphase::FIXED_SET]; }
    int untidy_ = 0;    // placed since the tree was tidied
    int tidied_ = 0;    // leaves that it had when it was put together as a whole
    int partsLeft_ = 0; // of the tree, to be tidied
};
