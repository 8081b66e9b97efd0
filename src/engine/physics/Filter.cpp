/*
 * Decides in stages what may touch, and adjusts the contacts that come of it. Bullet's broad phase
 * asks needBroadphaseCollision about whole objects; where a compound body takes part, the pair
 * passes and PartsCanMeet later compares the single parts. Adjust then sets friction and bounce on
 * contact points and corrects their normals. The hooks are global functions that reach the filter
 * through one pointer, so only one Filter may exist at a time.
 */
#include "engine/physics/Filter.h"

#include <BulletCollision/CollisionDispatch/btCompoundCompoundCollisionAlgorithm.h>
#include <BulletCollision/CollisionDispatch/btInternalEdgeUtility.h>
#include <BulletCollision/CollisionShapes/btTriangleShape.h>

#include <cassert>

namespace {

Filter* theFilter = nullptr; // Bullet asks about parts of bodies through global functions

bool PartsCanMeet(const btCollisionShape* a, const btCollisionShape* b) {
    const auto* first = static_cast<const PlacedCollider*>(a->getUserPointer());
    const auto* second = static_cast<const PlacedCollider*>(b->getUserPointer());
    // A shape that carries no collider cannot be judged here and is let through.
    return !first || !second || theFilter->CanMeet(*first, *second);
}

// Both sides count alike: 10 holds on anything but ice, which is 0.
float Friction(const Collider& a, const Collider& b) {
    // The root of the product: 0.6 on 0.6 stays 0.6, and 10 on 0.1 gives 1. A negative product
    // counts as 0, since its root would be no number.
    return std::sqrt(std::max(a.Friction() * b.Friction(), 0.f));
}

float Bounce(const Collider& a, const Collider& b) { return std::max(a.Bounce(), b.Bounce()); }

// Ground has no lower side: whatever has been pressed into it comes up again.
void LiftOutOfGround(btManifoldPoint& point, const btCollisionObjectWrapper& thing,
                     const btCollisionObjectWrapper& ground) {
    constexpr btScalar level = 0.7f; // the least upward part of a normal
    if (point.m_distance1 >= 0) return;
    if (ground.getCollisionShape()->getShapeType() != TRIANGLE_SHAPE_PROXYTYPE) return;
    const auto& triangle = static_cast<const btTriangleShape&>(*ground.getCollisionShape());
    btVector3 up;
    triangle.calcNormal(up);
    up = ground.getWorldTransform().getBasis() * up;
    // Goes on only if the triangle faces mostly up, on slopes to about 45 degrees, while the
    // contact would push the thing down through it. With up (0,1,0), a normal of (0,-1,0) gives -1
    // and is turned round; a sideways one gives 0 and stays.
    if (up.y() < level || point.m_normalWorldOnB.dot(up) > -level) return;

    const btTransform& at = thing.getWorldTransform();
    const auto& shape = static_cast<const btConvexShape&>(*thing.getCollisionShape());
    // A vector times a matrix uses the transpose, which for a rotation is the inverse. So the
    // downward direction goes into the thing's space, and the farthest point that way comes back
    // to the world.
    const btVector3 lowest = at(shape.localGetSupportingVertex(-up * at.getBasis()));
    const btVector3 corner = ground.getWorldTransform()(triangle.m_vertices1[0]);
    point.m_normalWorldOnB = up;
    // Negative while it is sunk in: with flat ground at height 0 and the lowest point at -0.2 this
    // is -0.2, and the point on the ground comes out at 0.
    point.m_distance1 = up.dot(lowest - corner);
    point.m_positionWorldOnA = lowest;
    point.m_positionWorldOnB = lowest - up * point.m_distance1;
    const auto inObject = [](const btCollisionObjectWrapper& object, const btVector3& place) {
        return object.getCollisionObject()->getWorldTransform().invXform(place);
    };
    // Bullet works out kept contacts anew from these local points, so they must match the new
    // world points. They are relative to the whole object, not to the part that touched.
    point.m_localPointA = inObject(thing, point.m_positionWorldOnA);
    point.m_localPointB = inObject(ground, point.m_positionWorldOnB);
}

bool Adjust(btManifoldPoint& point, const btCollisionObjectWrapper* a, int, int indexA,
            const btCollisionObjectWrapper* b, int partB, int indexB) {
    const Collider& first = ColliderOf(*a->getCollisionObject(), indexA).collider;
    const Collider& second = ColliderOf(*b->getCollisionObject(), indexB).collider;
    point.m_combinedFriction = Friction(first, second);
    point.m_combinedRestitution = Bounce(first, second);
    // A mesh is always the second.
    btAdjustInternalEdgeContacts(point, b, a, partB, indexB);
    // Comes after the edge adjustment, so that it judges the normal which that leaves behind.
    LiftOutOfGround(point, *a, *b);
    return true;
}

// Most triggers are there for those who look around: nobody has to be told who touches them.
bool FeelsTriggers(const btCollisionObject& o) {
    const PlacedBody* body = IsBody(o) ? &BodyOf(o) : ColliderOf(o).body;
    if (body && body->object().FeelsTriggers()) return true;
    if (!IsBody(o)) return ColliderOf(o).object().FeelsTriggers();
    // One Bullet object stands for all solids of a body, so a single one that feels triggers is
    // enough.
    return std::ranges::any_of(body->solids,
                               [](const auto* part) { return part->object().FeelsTriggers(); });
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
    // Written both ways, so the order of layers does not matter: Ignore(2, 5, true) sets bit 5 of
    // entry 2 and bit 2 of entry 5. Layers must lie in 0 to 31.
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
    // Null equals null here, so a trigger without a body does not notice bare ground either.
    if (bodyOf(a) == bodyOf(b)) return false; // of one body, or both without
    if (!IsBody(a) && !IsBody(b) && !IsTrigger(a) && !IsTrigger(b)) return false;
    const auto isScenery = [&](const btCollisionObject& o) {
        return !IsTrigger(o) && bodyOf(o) && bodyOf(o)->body.IsScenery();
    };
    if ((IsTrigger(a) && isScenery(b)) || (IsTrigger(b) && isScenery(a))) return false;
    if ((IsTrigger(a) || IsTrigger(b)) && !FeelsTriggers(a) && !FeelsTriggers(b)) return false;
    const auto only = [](const btCollisionObject& o) {
        return IsBody(o) && BodyOf(o).IsCompound() ? nullptr : &ColliderOf(o, 0);
    };
    // For a compound there is no single collider to ask, so the pair passes and its parts are
    // sorted out later.
    return !only(a) || !only(b) || CanMeet(*only(a), *only(b));
}
