/*
 * Tells whether two Bullet shapes overlap and finds the point of a shape that is closest to a
 * given one. Both questions split by kind: convex shapes go straight to Bullet's GJK solver, while
 * concave ones are fed triangle by triangle through ForTriangles into the same convex functions.
 * Overlap first puts the convex shape in front and compares bounds, and ClosestPoint works in the
 * shape's own space and turns the answer back into the world.
 */
#include "engine/physics/Overlap.h"

#include <BulletCollision/CollisionShapes/btTriangleShape.h>
#include <BulletCollision/NarrowPhaseCollision/btGjkEpa2.h>

namespace {

using Found = btGjkEpaSolver2::sResults;

bool OverlapConvex(const btConvexShape& a, const btTransform& atA, const btConvexShape& b,
                   const btTransform& atB) {
    Found found;
    const btVector3 way = atB.getOrigin() - atA.getOrigin();
    // GJK starts its search along the guess. Shapes with the same origin give no direction, so the
    // x axis stands in.
    const btVector3 guess = way.fuzzyZero() ? btVector3(1, 0, 0) : way;
    // True means that the cores are apart. Two spheres of radius 1 with centres 1.5 apart have
    // points as cores, and 1.5 <= 2 is an overlap; mere touching counts too.
    if (btGjkEpaSolver2::Distance(&a, atA, &b, atB, guess, found))
        return found.distance <= a.getMargin() + b.getMargin(); // it leaves the margins out
    // False comes both from cores that intersect and from a failed search, so the status has to
    // decide.
    return found.status == Found::Penetrating;
}

template <class F> struct ForTriangles : btTriangleCallback {
    explicit ForTriangles(F use) : use(use) {}
    void processTriangle(btVector3* corners, int, int) override {
        btTriangleShape triangle(corners[0], corners[1], corners[2]);
        // A triangle starts with Bullet's default margin, which would make the mesh thicker than
        // its surface.
        triangle.setMargin(0);
        use(triangle);
    }
    F use;
};

bool OverlapMesh(const btConvexShape& a, const btTransform& atA, const btConcaveShape& mesh,
                 const btTransform& atMesh) {
    // The mesh takes bounds and hands out corners in its own space, so the convex shape is brought
    // there once.
    const btTransform inMesh = atMesh.inverse() * atA;
    btVector3 lo, hi;
    a.getAabb(inMesh, lo, hi);
    bool isHit = false;
    ForTriangles test([&](const btTriangleShape& triangle) {
        // The callback cannot stop the walk, so after a hit the remaining triangles just skip the
        // costly test.
        isHit = isHit || OverlapConvex(a, inMesh, triangle, btTransform::getIdentity());
    });
    mesh.processAllTriangles(&test, lo, hi);
    return isHit;
}

btVector3 ClosestOnBox(const btBoxShape& box, const btVector3& local) {
    const btVector3 half = box.getHalfExtentsWithMargin();
    // With half extents of 1, (3, 0.5, -2) becomes (1, 0.5, -1); a point inside stays as it is.
    btVector3 closest = local;
    closest.setMax(-half);
    closest.setMin(half);
    return closest;
}

// The point itself when it is inside.
btVector3 ClosestOnConvex(const btConvexShape& shape, const btVector3& local) {
    btSphereShape dot(0);
    Found found;
    const btTransform here(btQuaternion::getIdentity(), local);
    if (!btGjkEpaSolver2::Distance(&shape, btTransform::getIdentity(), &dot, here, {1, 0, 0},
                                   found))
        return local;
    // The witness lies on the core, without the margin. For a sphere of radius 0.5 and a point 2
    // from its centre, the witness is the centre and the answer lies 0.5 along the way.
    const btVector3 way = local - found.witnesses[0];
    const btScalar distance = way.length();
    // Within the margin is inside the shape. This also keeps a zero distance out of the division
    // below.
    if (distance <= shape.getMargin()) return local;
    return found.witnesses[0] + way * (shape.getMargin() / distance);
}

btVector3 ClosestOnMesh(const btConcaveShape& mesh, const btVector3& local) {
    btVector3 closest = local;
    btScalar least = BT_LARGE_FLOAT;
    ForTriangles look([&](const btTriangleShape& triangle) {
        const btVector3 point = ClosestOnConvex(triangle, local);
        const btScalar distance = point.distance2(local);
        if (distance < least) {
            least = distance;
            closest = point;
        }
    });
    mesh.processAllTriangles(&look, btVector3(-1e9f, -1e9f, -1e9f), btVector3(1e9f, 1e9f, 1e9f));
    return closest;
}

} // namespace

bool Overlap(const btCollisionShape& a, const btTransform& atA, const btCollisionShape& b,
             const btTransform& atB) {
    // Swapping leaves a convex shape in front, so this recurses once at most. Two concave shapes
    // count as apart.
    if (a.isConcave()) return !b.isConcave() && Overlap(b, atB, a, atA);
    btVector3 loA, hiA, loB, hiB;
    a.getAabb(atA, loA, hiA);
    b.getAabb(atB, loB, hiB);
    if (!TestAabbAgainstAabb2(loA, hiA, loB, hiB)) return false;
    // Whatever is not concave is cast to a convex shape, so a compound must be passed part by
    // part.
    const auto& convex = static_cast<const btConvexShape&>(a);
    if (b.isConcave()) return OverlapMesh(convex, atA, static_cast<const btConcaveShape&>(b), atB);
    return OverlapConvex(convex, atA, static_cast<const btConvexShape&>(b), atB);
}

btVector3 ClosestPoint(const btCollisionShape& shape, const btTransform& at,
                       const btVector3& point) {
    const btVector3 local = at.invXform(point);
    if (shape.getShapeType() == BOX_SHAPE_PROXYTYPE)
        return at * ClosestOnBox(static_cast<const btBoxShape&>(shape), local);
    if (shape.isConcave())
        return at * ClosestOnMesh(static_cast<const btConcaveShape&>(shape), local);
    return at * ClosestOnConvex(static_cast<const btConvexShape&>(shape), local);
}
