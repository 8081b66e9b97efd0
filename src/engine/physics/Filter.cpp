#include "engine/physics/Filter.h"

#include <BulletCollision/CollisionDispatch/btCompoundCompoundCollisionAlgorithm.h>
#include <BulletCollision/CollisionDispatch/btInternalEdgeUtility.h>

#include <cassert>

namespace {

Filter* theFilter = nullptr; // Bullet asks about parts of bodies through global functions

bool PartsCanMeet(const btCollisionShape* a, const btCollisionShape* b) {
    const auto* first = static_cast<const PlacedCollider*>(a->getUserPointer());
    const auto* second = static_cast<const PlacedCollider*>(b->getUserPointer());
    return !first || !second || theFilter->CanMeet(*first, *second);
}

// Both sides count alike: 10 holds on anything but ice, which is 0.
float Friction(const Collider& a, const Collider& b) {
    return std::sqrt(std::max(a.Friction() * b.Friction(), 0.f));
}

float Bounce(const Collider& a, const Collider& b) { return std::max(a.Bounce(), b.Bounce()); }

bool Adjust(btManifoldPoint& point, const btCollisionObjectWrapper* a, int, int indexA,
            const btCollisionObjectWrapper* b, int partB, int indexB) {
    const Collider& first = ColliderOf(*a->getCollisionObject(), indexA).collider;
    const Collider& second = ColliderOf(*b->getCollisionObject(), indexB).collider;
    point.m_combinedFriction = Friction(first, second);
    point.m_combinedRestitution = Bounce(first, second);
    btAdjustInternalEdgeContacts(point, b, a, partB, indexB); // a mesh is always the second
    return true;
}

} // namespace

Filter::Filter() {
    assert(!theFilter);
    theFilter = this;
    gCompoundChildShapePairCallback = gCompoundCompoundChildShapePairCallback = PartsCanMeet;
    gContactAddedCallback = Adjust;
}

Filter::~Filter() { theFilter = nullptr; }

void Filter::Ignore(int a, int b, bool ignore) {
    for (const auto& [from, to] : {std::pair{a, b}, std::pair{b, a}})
        ignored_[from] = ignore ? ignored_[from] | 1u << to : ignored_[from] & ~(1u << to);
}

bool Filter::CanMeet(const PlacedCollider& a, const PlacedCollider& b) const {
    const int layerA = a.object().Layer(), layerB = b.object().Layer();
    return !Ignores(layerA, layerB) && !a.collider.Ignores(b.collider) &&
           !b.collider.Ignores(a.collider);
}

bool Filter::needBroadphaseCollision(btBroadphaseProxy* first, btBroadphaseProxy* second) const {
    const auto& a = *static_cast<btCollisionObject*>(first->m_clientObject);
    const auto& b = *static_cast<btCollisionObject*>(second->m_clientObject);
    if (!first->m_collisionFilterGroup || !second->m_collisionFilterGroup) return false;
    const auto bodyOf = [](const btCollisionObject& o) {
        return IsBody(o) ? &BodyOf(o) : ColliderOf(o).body;
    };
    if (bodyOf(a) == bodyOf(b)) return false; // of one body, or both without
    if (!IsBody(a) && !IsBody(b) && !IsTrigger(a) && !IsTrigger(b)) return false;
    const auto only = [](const btCollisionObject& o) {
        return IsBody(o) && BodyOf(o).IsCompound() ? nullptr : &ColliderOf(o, 0);
    };
    return !only(a) || !only(b) || CanMeet(*only(a), *only(b));
}
