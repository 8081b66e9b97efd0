/*
 * Works out where colliders and bodies are, and keeps the poses of the simulation apart from those
 * written by the game. Show remembers what it gave the object, and TakeWrites takes any difference
 * from that as a write by the game. Poses in now, before and shown are relative to the object's
 * parent; Wanted turns now into a world pose.
 */
#include "engine/physics/Placed.h"

namespace {

LocalPose PoseOf(const Object& object) { return {object.LocalPosition(), object.LocalRotation()}; }

bool IsSame(Quat a, Quat b) { return a.Xyz() == b.Xyz() && a.w == b.w; }

} // namespace

btTransform PlacedCollider::Pose() const {
    if (body) return body->pose * inBody;
    return ToBullet(object().ToWorld(middle), object().Rotation());
}

// Only from what is between the two, so that it stays the same to the bit while both move.
btTransform PlacedCollider::InBody() const {
    // Climbs from the collider's object to the body's, which must be the same or above it. A
    // middle of (1, 0, 0) in an unturned child at (0, 2, 0) with scale 2 becomes (2, 2, 0).
    Vec3 position = middle;
    Quat rotation;
    const Object* at = &object();
    for (; at != &body->object(); at = at->Parent()) {
        position = at->LocalPosition() + at->LocalRotation() * (at->LocalScale() * position);
        rotation = at->LocalRotation() * Mirrored(rotation, at->LocalScale());
    }
    // Of the body's object only the scale goes in, since Pose multiplies by its position and
    // rotation.
    return ToBullet(at->WorldScale() * position, Mirrored(rotation, at->WorldScale()));
}

uint32_t PlacedCollider::SideNumber() const { return body ? body->number : number; }

btTransform PlacedBody::Wanted() const {
    const Object* parent = object().Parent();
    if (!parent) return ToBullet(now.position, now.rotation);
    return ToBullet(parent->ToWorld(now.position), parent->ToWorld(now.rotation));
}

void PlacedBody::TakeWrites() {
    const LocalPose local = PoseOf(object());
    // Each by itself: whoever turns a walking figure must not hold up its steps.
    if (!(local.position == shown.position)) {
        // Setting both poses leaves nothing to blend, so the object jumps to where it was put
        // instead of sliding there.
        now.position = before.position = local.position;
        isWritten = true;
    }
    if (!IsSame(local.rotation, shown.rotation)) {
        now.rotation = before.rotation = local.rotation;
        isWritten = true;
    }
    shown = local;
}

void PlacedBody::Show(const LocalPose& local) {
    if (local.position == shown.position && IsSame(local.rotation, shown.rotation)) return;
    object().SetLocalPose(local.position, local.rotation);
    // Read back, so that TakeWrites compares with exactly what the object holds.
    shown = PoseOf(object());
}

LocalPose PlacedBody::Between(float share) const {
    // Equal rotations skip the interpolation and its rounding, so that Show can tell that nothing
    // has turned.
    return {Blend(before.position, now.position, share),
            IsSame(before.rotation, now.rotation)
                ? now.rotation
                : ::Between(before.rotation, now.rotation, share)};
}

btVector3 PlacedBody::VelocityAt(const btVector3& point) const {
    // A rigid body spins about its centre of mass, which is the origin of Bullet's transform;
    // without one, the object's origin serves.
    const btVector3 center = rigid ? rigid->getWorldTransform().getOrigin() : pose.getOrigin();
    return velocity + spin.cross(point - center);
}
