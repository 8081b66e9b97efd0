// How bodies are put together from their colliders.
#include "engine/physics/Space.h"

namespace {

struct Frame { // where the mass is, and how it resists turning
    btTransform center = btTransform::getIdentity();
    btVector3 inertia{1, 1, 1};
};

// Measured along the shape's own axes, without its place in the body.
btVector3 SizeOf(const btCollisionShape& shape) {
    btVector3 lo, hi;
    shape.getAabb(btTransform::getIdentity(), lo, hi);
    return hi - lo;
}

// That of the surrounding box, which is enough for sharing out mass: a sphere of radius 1 counts
// as 8.
float VolumeOf(const btCollisionShape& shape) {
    const btVector3 size = SizeOf(shape);
    return size.x() * size.y() * size.z();
}

// Half of the side that passes a thin wall most easily.
float ThinnestOf(const btCollisionShape& shape) {
    const btVector3 size = SizeOf(shape);
    return size[size.minAxis()] / 2;
}

// Without solids, the inertia is the mass on each axis. A single solid gives its own place and
// inertia. Several are weighed together, and the frame is turned to their principal axes.
Frame FrameOf(const std::vector<PlacedCollider*>& solids, float mass) {
    Frame frame;
    if (solids.empty()) {
        frame.inertia *= mass;
        return frame;
    }
    if (solids.size() == 1) {
        frame.center = solids[0]->inBody;
        solids[0]->shape->calculateLocalInertia(mass, frame.inertia);
        return frame;
    }
    btCompoundShape all(false);
    std::vector<float> masses;
    float volume = 0;
    for (const PlacedCollider* c : solids) {
        masses.push_back(VolumeOf(*c->shape));
        volume += masses.back();
        all.addChildShape(c->inBody, c->shape.get());
    }
    // Mass is shared by volume: 5 over volumes of 8 and 2 becomes 4 and 1. The order must stay
    // that of the child shapes.
    for (float& one : masses) one *= mass / volume;
    all.calculatePrincipalAxisTransform(masses.data(), frame.center, frame.inertia);
    return frame;
}

// Bullet takes a shape's origin for the centre of mass, so the colliders are shifted back by the
// mass frame. The compound does not own them. From five solids on it keeps a tree for faster
// lookup.
std::unique_ptr<btCollisionShape> Joined(const PlacedBody& body) {
    const btTransform back = body.massFrame.inverse();
    auto joined = std::make_unique<btCompoundShape>(body.solids.size() > 4);
    for (const PlacedCollider* c : body.solids)
        joined->addChildShape(back * c->inBody, c->shape.get());
    return joined;
}

// Bullet multiplies motion by these factors: 0 for a frozen axis, 1 for a free one. With only x
// frozen that is 0, 1, 1.
btVector3 Free(uint8_t constraints, uint8_t x, uint8_t y, uint8_t z) {
    return {float(!(constraints & x)), float(!(constraints & y)), float(!(constraints & z))};
}

} // namespace

// That of its solid colliders together. Answers how it resists turning.
btVector3 Space::GiveShape(PlacedBody& b, float mass) {
    if (b.body.DetectsCollisions())
        for (PlacedCollider* c : b.colliders)
            if (!c->collider.IsTrigger() && c->shape) b.solids.push_back(c);
    Frame frame = FrameOf(b.solids, mass);
    if (b.body.hasOwnCenter_)
        frame.center.setOrigin(ToBullet(b.object().WorldScale() * b.body.ownCenter_));
    // A single solid without a centre of its own leaves b.shape empty, and Build then uses the
    // collider's shape directly.
    b.massFrame = frame.center;
    if (b.solids.empty())
        b.shape = std::make_unique<btSphereShape>(0.1f); // only falls, for nothing can meet it
    else if (b.solids.size() > 1 || b.body.hasOwnCenter_)
        b.shape = Joined(b);
    return frame.inertia;
}

void Space::Build(PlacedBody& b) {
    // Also saves the velocities of the old body, which the new one is given below, so rebuilding
    // does not stop it.
    Demolish(b);
    b.isWaiting = false;
    b.depth = 0;
    // Counts the bodies above this one in the hierarchy: 0 for one with none, 2 for one that has
    // two above it.
    for (const PlacedBody* above = &b; (above = BodyAbove(above->object().Parent()));) ++b.depth;
    if (b.body.IsKinematic()) {
        b.velocity = b.spin = {0, 0, 0};
        return;
    }

    // Bullet takes a mass of 0 for a body that never moves.
    const float mass = std::max(b.body.Mass(), 0.001f);
    const btVector3 inertia = GiveShape(b, mass);
    btRigidBody::btRigidBodyConstructionInfo info(
        mass, nullptr, b.shape ? b.shape.get() : b.solids[0]->shape.get(), inertia);
    // Bullet's transform is that of the centre of mass, not of the object.
    info.m_startWorldTransform = b.pose * b.massFrame;
    info.m_linearSleepingThreshold = 0.2f;
    info.m_angularSleepingThreshold = 0.3f;
    b.rigid = std::make_unique<btRigidBody>(info);
    b.rigid->setUserPointer(&b);
    b.rigid->setUserIndex(1);
    b.rigid->setCollisionFlags(b.rigid->getCollisionFlags() |
                               btCollisionObject::CF_CUSTOM_MATERIAL_CALLBACK);
    b.rigid->setLinearVelocity(b.velocity);
    b.rigid->setAngularVelocity(b.spin);
    int layers = 0;
    for (const PlacedCollider* c : b.solids) layers |= 1 << c->object().Layer();
    // Belongs to the layers of all its solids. Without any, the mask is 0 and it meets nothing.
    world_.addRigidBody(b.rigid.get(), layers, layers ? ~0 : 0);
    // Follows addRigidBody, which may set the world's gravity on the body; one without gravity
    // loses it here.
    Adjust(b);
}

// What can change while it moves.
void Space::Adjust(PlacedBody& b) {
    if (!b.rigid) return;
    const RigidBody& body = b.body;
    const uint8_t frozen = body.Constraints();
    btRigidBody& rigid = *b.rigid;
    rigid.setLinearFactor(Free(frozen, Freeze::PositionX, Freeze::PositionY, Freeze::PositionZ));
    rigid.setAngularFactor(Free(frozen, Freeze::RotationX, Freeze::RotationY, Freeze::RotationZ));
    // Bullet leaves (1 - damping) of the speed after a second, so this makes it exp(-drag): a drag
    // of 1 gives a damping of 0.632 and leaves 0.368.
    rigid.setDamping(1 - std::exp(-body.Drag()), 1 - std::exp(-body.AngularDrag()));
    rigid.setFlags(body.HasGravity() ? rigid.getFlags() & ~BT_DISABLE_WORLD_GRAVITY
                                     : rigid.getFlags() | BT_DISABLE_WORLD_GRAVITY);
    rigid.setGravity(body.HasGravity() ? world_.getGravity() : btVector3(0, 0, 0));
    const float size =
        body.IsFast() && !b.solids.empty() ? ThinnestOf(*rigid.getCollisionShape()) : 0;
    // A threshold of 0 turns the sweep off. For a fast body with half a thinnest side of 0.1, it
    // begins at 0.025 of movement in a step, with a sphere of radius 0.07.
    rigid.setCcdMotionThreshold(size / 4);
    rigid.setCcdSweptSphereRadius(size * 0.7f);
}

void Space::Demolish(PlacedBody& b) {
    b.solids.clear();
    joints_.Untie(b);
    if (!b.rigid) return;
    b.velocity = b.rigid->getLinearVelocity();
    b.spin = b.rigid->getAngularVelocity();
    // Must happen while the body is still in the world; sleeping neighbours that rested on it
    // would otherwise hang in the air.
    world_.WakeAround(*b.rigid);
    world_.removeRigidBody(b.rigid.get());
    // The rigid body points to the shape, so it goes first.
    b.rigid.reset();
    b.shape.reset();
}

void Space::SetGravity(const btVector3& gravity) {
    world_.setGravity(gravity);
    for (PlacedBody* body : bodies_) {
        Adjust(*body);
        // A sleeping body would not notice the new gravity.
        if (body->rigid) body->rigid->activate(true);
    }
}
