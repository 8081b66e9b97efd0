// Rays, sphere casts and overlaps.
#include "engine/physics/Physics.h"
#include "engine/physics/Space.h"

#include <BulletCollision/NarrowPhaseCollision/btRaycastCallback.h>

namespace {

const btCollisionObject& ObjectOf(const btBroadphaseProxy& proxy) {
    return *static_cast<const btCollisionObject*>(proxy.m_clientObject);
}

bool IsIgnored(const Query& query, const btCollisionObject& found) {
    if (!query.ignore) return false;
    // For a body this looks only at the object that carries it. Its parts may sit on objects
    // further down, which the MayHit for colliders checks once the part is known.
    const Object& object = IsBody(found) ? BodyOf(found).object() : ColliderOf(found).object();
    return object.IsBelow(*query.ignore);
}

// The coarse filter, for a whole entry of the broadphase. Only here are triggers and solids told
// apart, so whoever calls the other MayHit must have passed this one first.
bool MayHit(const Query& query, const btBroadphaseProxy& proxy) {
    const btCollisionObject& found = ObjectOf(proxy);
    return uint32_t(proxy.m_collisionFilterGroup) & query.mask &&
           (IsTrigger(found) ? query.triggers : query.solids) && !IsIgnored(query, found);
}

bool MayHit(const Query& query, const PlacedCollider& collider) {
    const Object& object = collider.object();
    // The shift binds tighter than the mask: layer 3 gives bit 8, which a mask of 8 lets through.
    return query.mask & 1u << object.Layer() && !(query.ignore && object.IsBelow(*query.ignore));
}

// Collects the first hit of each collider, or only the nearest of all.
class Hits {
public:
    // The way is the whole path, not a unit vector, and shares run along it from 0 to 1. The query
    // is kept by reference and must outlive this object.
    Hits(Vec3 from, Vec3 way, float length, const Query& query, bool isNearestOnly)
        : query(query), from_(from), way_(way), length_(length), isNearestOnly_(isNearestOnly) {}

    // Answers up to which share of the way further hits are of interest.
    float Add(const PlacedCollider& collider, float share, const btVector3& normal,
              const btVector3* point = nullptr) {
        // A hit that is refused leaves the limit as it was, so the search goes on behind it. As
        // the limit starts at 1, a hit at the very end of the way does not count, and of two
        // equally near ones the first stays.
        if (!MayHit(query, collider) || share >= limit_) return limit_;
        // For a ray the share gives the point itself. A sphere touches away from its centre, so a
        // sweep passes the point of contact along.
        const RayHit hit{&collider.collider, point ? FromBullet(*point) : from_ + way_ * share,
                         FromBullet(normal), share * length_};
        if (isNearestOnly_) {
            hits_.assign(1, hit);
            // After a hit at 0.4 only shares below 0.4 are of interest. When all hits are
            // collected the limit stays at 1, so that nothing farther is cut off.
            return limit_ = share;
        }
        // One entry per collider: a nearer hit replaces the known one, a farther one is dropped.
        const auto known = std::ranges::find(hits_, hit.collider, &RayHit::collider);
        if (known == hits_.end())
            hits_.push_back(hit);
        else if (hit.distance < known->distance) // a mesh tells of every triangle
            *known = hit;
        return limit_;
    }
    std::vector<RayHit> Sorted() {
        // Stable, so that equally distant hits keep the order in which they were found. The list
        // is moved out, so call this once, at the end.
        std::ranges::stable_sort(hits_, {}, &RayHit::distance);
        return std::move(hits_);
    }
    const Query& query;

private:
    Vec3 from_, way_;
    float length_, limit_ = 1;
    bool isNearestOnly_;
    std::vector<RayHit> hits_;
};

struct Ray : btCollisionWorld::RayResultCallback {
    explicit Ray(Hits& hits) : hits(hits) {
        // Triangles seen from behind do not count, so a ray that starts inside a closed mesh
        // leaves it without a hit.
        m_flags = btTriangleRaycastCallback::kF_FilterBackfaces;
    }
    btScalar addSingleResult(btCollisionWorld::LocalRayResult& result,
                             bool isWorldNormal) override {
        const btCollisionObject& object = *result.m_collisionObject;
        // For a compound Bullet puts the number of the child here, by which ColliderOf picks the
        // solid. A lone convex shape brings no info and counts as part 0.
        const int part = result.m_localShapeInfo ? result.m_localShapeInfo->m_triangleIndex : 0;
        const btMatrix3x3& turn = object.getWorldTransform().getBasis();
        btVector3 normal = isWorldNormal ? result.m_hitNormalLocal : turn * result.m_hitNormalLocal;
        const btCollisionShape& shape = *object.getCollisionShape();
        if (shape.getShapeType() == SCALED_TRIANGLE_MESH_SHAPE_PROXYTYPE) // told as if unscaled
            normal = (turn * (normal * turn / shape.getLocalScaling())).normalized();
        // Bullet reads the fraction to skip what lies farther, so it has to follow the limit of
        // Hits.
        return m_closestHitFraction =
                   hits.Add(ColliderOf(object, part), result.m_hitFraction, normal);
    }
    Hits& hits;
};

// Bullet's own ray against a box searches step by step: slower, and decimetres off on large boxes.
void HitBox(Ray& ray, const btCollisionObject& object, const btVector3& from,
            const btVector3& way) {
    const auto& box = static_cast<const btBoxShape&>(*object.getCollisionShape());
    const btTransform& at = object.getWorldTransform();
    // All is reckoned in the box's space, where its faces lie along the axes. A vector times the
    // basis is turned by the inverse rotation, without the translation.
    const btVector3 half = box.getHalfExtentsWithMargin(), start = at.invXform(from),
                    local = way * at.getBasis();
    // Shares of the way at which the ray has entered all three pairs of faces and at which it
    // first leaves one. With half extents of 1, a start at x = -3 and a way of 4 along x, they
    // become 0.5 and 1: a hit halfway, with the normal along -x.
    float in = -1, out = 1;
    int axis = 0;
    for (int i = 0; i < 3; ++i) {
        // Along this axis the ray runs parallel to the faces. Starting outside them it can't hit;
        // between them the axis sets no limit, and the division by almost zero is avoided.
        if (std::abs(local[i]) < 1e-9f) {
            if (std::abs(start[i]) > half[i]) return;
            continue;
        }
        const float a = (-half[i] - start[i]) / local[i], b = (half[i] - start[i]) / local[i];
        if (std::min(a, b) > in) {
            in = std::min(a, b);
            // The face entered last is the one that is hit, so its axis gives the normal.
            axis = i;
        }
        out = std::min(out, std::max(a, b));
    }
    // A negative entry means that the ray starts in the box or has it behind; an entry after the
    // exit means that it passes by or ends too early.
    if (in < 0 || in > out) return;
    ray.m_closestHitFraction = ray.hits.Add(
        ColliderOf(object, 0), in, at.getBasis().getColumn(axis) * (local[axis] > 0 ? -1.f : 1.f));
}

struct RayThroughTree : btBroadphaseRayCallback {
    RayThroughTree(Hits& hits, const btVector3& from, const btVector3& way)
        : ray(hits), from(from), way(way) {
        // Bullet's tree expects a unit direction with the length apart, in m_lambda_max. CastRay
        // has already turned away a way of zero length.
        const btVector3 direction = way.normalized();
        for (int i = 0; i < 3; ++i) {
            // An axis without movement gets a huge inverse instead of a division by zero.
            m_rayDirectionInverse[i] = direction[i] == 0 ? BT_LARGE_FLOAT : 1 / direction[i];
            m_signs[i] = m_rayDirectionInverse[i] < 0;
        }
        m_lambda_max = way.length();
    }
    bool process(const btBroadphaseProxy* proxy) override {
        // True keeps the walk going. The tree does not report by distance, so a first hit need not
        // be the nearest, and Hits has to compare them.
        if (!MayHit(ray.hits.query, *proxy)) return true;
        auto& object = const_cast<btCollisionObject&>(ObjectOf(*proxy));
        const btCollisionShape& shape = *object.getCollisionShape();
        // Only an object that is a single box comes here; boxes within a compound still go through
        // Bullet's test.
        if (shape.getShapeType() == BOX_SHAPE_PROXYTYPE)
            HitBox(ray, object, from, way);
        else
            btCollisionWorld::rayTestSingle(Unturned(from), Unturned(from + way), &object, &shape,
                                            object.getWorldTransform(), ray);
        return true;
    }
    Ray ray;
    btVector3 from, way;
};

struct Sweep : btCollisionWorld::ConvexResultCallback {
    Sweep(Hits& hits, const btSphereShape& sphere, const btVector3& from, float length)
        : hits(hits), sphere(sphere), from(Unturned(from)), length(length) {}
    bool needsCollision(btBroadphaseProxy* proxy) const override {
        // Replaces Bullet's own test of groups and masks, so that the query alone decides.
        return MayHit(hits.query, *proxy);
    }
    btScalar addSingleResult(btCollisionWorld::LocalConvexResult& result, bool) override {
        const btCollisionObject& object = *result.m_hitCollisionObject;
        const int part = result.m_localShapeInfo ? result.m_localShapeInfo->m_triangleIndex : 0;
        const PlacedCollider& found = ColliderOf(object, part);
        // A sphere that starts in a collider is reported right at the start. Such hits are tested
        // where the sphere stands and passed over, without shortening the sweep. The fraction
        // times the length is a distance, so the costly Overlap runs only for hits within 0.001 of
        // the start.
        if (result.m_hitFraction * length < 1e-3f &&
            Overlap(sphere, from, *found.shape, found.Pose()))
            return m_closestHitFraction;
        return m_closestHitFraction = hits.Add(found, result.m_hitFraction, result.m_hitNormalLocal,
                                               &result.m_hitPointLocal);
    }
    Hits& hits;
    const btSphereShape& sphere;
    btTransform from;
    float length;
};

std::vector<RayHit> CastRay(Space& space, Vec3 from, Vec3 way, const Query& query, bool isNearest) {
    const float length = Length(way);
    // Written this way round it also turns away a length that is not a number.
    if (!(length > 0)) return {};
    // Newcomers must be in the world before the search, or it would miss them.
    space.TakeIn();
    Hits hits(from, way, length, query, isNearest);
    const btVector3 start = ToBullet(from), end = ToBullet(from + way);
    RayThroughTree ray(hits, start, ToBullet(way));
    space.World().Tree().rayTest(start, end, ray);
    return hits.Sorted();
}

std::vector<RayHit> CastSphere(Space& space, Vec3 from, float radius, Vec3 way, const Query& query,
                               bool isNearest) {
    const float length = Length(way);
    if (!(length > 0)) return {};
    space.TakeIn();
    Hits hits(from, way, length, query, isNearest);
    const btSphereShape sphere(radius);
    Sweep sweep(hits, sphere, ToBullet(from), length);
    // The sphere keeps one orientation from start to end, so the sweep is a pure shift.
    space.World().convexSweepTest(&sphere, Unturned(ToBullet(from)), Unturned(ToBullet(from + way)),
                                  sweep);
    return hits.Sorted();
}

std::vector<Collider*> FindOverlaps(Space& space, const btCollisionShape& shape,
                                    const btTransform& at, const Query& query) {
    struct Finder : btBroadphaseAabbCallback {
        Finder(const Query& query, const btCollisionShape& shape, const btTransform& at)
            : query(query), shape(shape), at(at) {}
        void Test(PlacedCollider& c) {
            if (MayHit(query, c) && Overlap(shape, at, *c.shape, c.Pose())) found.push_back(&c);
        }
        bool process(const btBroadphaseProxy* proxy) override {
            if (!MayHit(query, *proxy)) return true;
            const btCollisionObject& object = ObjectOf(*proxy);
            if (IsBody(object))
                for (PlacedCollider* part : BodyOf(object).solids) Test(*part);
            else
                Test(ColliderOf(object));
            return true;
        }
        const Query& query;
        const btCollisionShape& shape;
        const btTransform& at;
        std::vector<PlacedCollider*> found;
    };
    space.TakeIn();
    Finder finder(query, shape, at);
    btVector3 lo, hi;
    shape.getAabb(at, lo, hi);
    space.World().Tree().aabbTest(lo, hi, finder);
    // Sorted by the order of coming, so that the answer does not depend on how the tree is laid
    // out.
    std::ranges::sort(finder.found, {}, &PlacedCollider::number);
    std::vector<Collider*> colliders;
    for (const PlacedCollider* one : finder.found) colliders.push_back(&one->collider);
    return colliders;
}

std::optional<RayHit> First(const std::vector<RayHit>& hits) {
    // The lists come sorted, so the front one is the nearest.
    return hits.empty() ? std::optional<RayHit>() : hits.front();
}

} // namespace

std::optional<RayHit> Physics::Raycast(Vec3 from, Vec3 direction, float length,
                                       const Query& query) const {
    // Direction and length become one vector: (0, 0, 2) with a length of 5 gives a way of (0, 0,
    // 5).
    return First(CastRay(*space_, from, Normalize(direction) * length, query, true));
}

std::optional<RayHit> Physics::Linecast(Vec3 from, Vec3 to, const Query& query) const {
    // The way ends at the second point, so nothing beyond it is found.
    return First(CastRay(*space_, from, to - from, query, true));
}

std::vector<RayHit> Physics::RaycastAll(Vec3 from, Vec3 direction, float length,
                                        const Query& query) const {
    return CastRay(*space_, from, Normalize(direction) * length, query, false);
}

std::optional<RayHit> Physics::SphereCast(Vec3 from, float radius, Vec3 direction, float length,
                                          const Query& query) const {
    return First(CastSphere(*space_, from, radius, Normalize(direction) * length, query, true));
}

std::vector<RayHit> Physics::SphereCastAll(Vec3 from, float radius, Vec3 direction, float length,
                                           const Query& query) const {
    return CastSphere(*space_, from, radius, Normalize(direction) * length, query, false);
}

std::vector<Collider*> Physics::OverlapSphere(Vec3 center, float radius, const Query& query) const {
    // The temporary shape and transform live until the call returns, which is as long as Finder
    // refers to them.
    return FindOverlaps(*space_, btSphereShape(radius), Unturned(ToBullet(center)), query);
}

std::vector<Collider*> Physics::OverlapBox(Vec3 center, Vec3 size, Quat rotation,
                                           const Query& query) const {
    // Bullet takes half extents: a size of (2, 4, 6) becomes (1, 2, 3).
    return FindOverlaps(*space_, btBoxShape(ToBullet(size / 2)), ToBullet(center, rotation), query);
}

std::vector<Collider*> Physics::OverlapCapsule(Vec3 center, float radius, float height,
                                               const Query& query) const {
    // Bullet wants the distance between the centres of the two caps: a height of 2 with a radius
    // of 0.5 leaves 1. A height below twice the radius gives 0, which is a sphere.
    return FindOverlaps(*space_, btCapsuleShape(radius, std::max(height - 2 * radius, 0.f)),
                        Unturned(ToBullet(center)), query);
}
