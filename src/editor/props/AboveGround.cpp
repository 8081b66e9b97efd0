#include "editor/props/AboveGround.h"

#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "kit/Layers.h"

namespace {

// Of what is solid. The centre of its mass may lie at its foot, right on the ground.
Bounds SolidSpaceOf(const Object& prop) {
    constexpr float kFar = 1e9f;
    Bounds space{Vec3{kFar}, Vec3{-kFar}};
    for (const Collider* part : prop.GetAllBelow<Collider>())
        if (!part->IsTrigger()) space = Joined(space, part->Bounds());
    return space;
}

} // namespace

void AboveGround::Step() {
    constexpr float kSlope = 0.5f;   // the least upward part of what it lies on
    constexpr float kPressed = 0.3f; // metres in a step, by what lies on it
    constexpr float kSunk = 0.05f;   // metres: so far it may have been pressed as a store kept it
    RigidBody& body = *Ref(object->Get<RigidBody>());
    if (body.IsKinematic() || body.IsSleeping()) return;
    const Bounds space = SolidSpaceOf(*object);
    Vec3 from = std::exchange(last_, space.Center());
    const float flies = Length(body.Velocity()) * Game::Instance().time.StepSeconds;
    const bool isPut = Distance(from, last_) > kPressed + 2 * flies; // by somebody, or a store
    if (isPut) from = last_ + Vec3{0, kSunk, 0};
    if (last_.y >= from.y) return;
    const auto ground = Game::Instance().physics.Linecast(
        from, last_, {.mask = Layer::kGround, .ignore = object.Get()});
    if (!ground || ground->normal.y < kSlope) return;
    const Vec3 lift{0, ground->point.y - space.lo.y, 0}, velocity = body.Velocity();
    object->SetPosition(body.Position() + lift);
    body.SetVelocity({velocity.x, 0, velocity.z});
    body.SetAngularVelocity(body.AngularVelocity() / 2);
    last_ += lift;
}
