#include "engine/physics/RestingWorld.h"

#include "engine/physics/Placed.h"

void RestingWorld::Place(btRigidBody& object, int layers) {
    btVector3 lo, hi;
    object.getCollisionShape()->getAabb(object.getWorldTransform(), lo, hi);
    object.setBroadphaseHandle(getBroadphase()->createProxy(
        lo, hi, object.getCollisionShape()->getShapeType(), &object, layers, ~0, getDispatcher()));
    object.forceActivationState(ISLAND_SLEEPING);
}

void RestingWorld::Take(btRigidBody& object) {
    WakeAround(object);
    Rest(object);
    btBroadphaseProxy* proxy = object.getBroadphaseHandle();
    getBroadphase()->getOverlappingPairCache()->cleanProxyFromPairs(proxy, getDispatcher());
    getBroadphase()->destroyProxy(proxy, getDispatcher());
    object.setBroadphaseHandle(nullptr);
}

void RestingWorld::Stir(btRigidBody& object) {
    object.forceActivationState(ACTIVE_TAG);
    if (object.getWorldArrayIndex() >= 0) return;
    object.setWorldArrayIndex(m_collisionObjects.size());
    m_collisionObjects.push_back(&object);
}

void RestingWorld::Rest(btRigidBody& object) {
    object.forceActivationState(ISLAND_SLEEPING);
    const int at = object.getWorldArrayIndex();
    if (at < 0) return;
    m_collisionObjects.swap(at, m_collisionObjects.size() - 1);
    m_collisionObjects.pop_back();
    if (at < m_collisionObjects.size()) m_collisionObjects[at]->setWorldArrayIndex(at);
    object.setWorldArrayIndex(-1);
}

void RestingWorld::WakeAround(const btCollisionObject& object) {
    if (IsTrigger(object)) return;
    struct Waker : btBroadphaseAabbCallback {
        bool process(const btBroadphaseProxy* proxy) override {
            auto& found = *static_cast<btCollisionObject*>(proxy->m_clientObject);
            if (IsBody(found)) found.activate(true);
            return true;
        }
    } waker;
    const btVector3 margin(0.05f, 0.05f, 0.05f);
    const btBroadphaseProxy& proxy = *object.getBroadphaseHandle();
    getBroadphase()->aabbTest(proxy.m_aabbMin - margin, proxy.m_aabbMax + margin, waker);
}
