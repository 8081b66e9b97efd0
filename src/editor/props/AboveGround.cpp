#include "editor/props/AboveGround.h"

#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "kit/Layers.h"

void AboveGround::Step() {
    constexpr float kSlope = 0.5f; // the least upward part of what it lies on
    constexpr float kSlow = 0.5f;  // metres a second: farther than it flies, somebody has put it
    RigidBody& body = *Ref(object->Get<RigidBody>());
    if (body.IsKinematic() || body.IsSleeping()) return;
    const Vec3 from = std::exchange(last_, body.CenterOfMass());
    const float flies = (Length(body.Velocity()) + kSlow) * Game::Instance().time.StepSeconds;
    if (last_.y >= from.y || Distance(from, last_) > 2 * flies) return;
    const auto ground = Game::Instance().physics.Linecast(
        from, last_, {.mask = Layer::kGround, .ignore = object.Get()});
    if (!ground || ground->normal.y < kSlope) return;
    float lowest = last_.y;
    for (const Collider* part : object->GetAllBelow<Collider>())
        if (!part->IsTrigger()) lowest = std::min(lowest, part->Bounds().lo.y);
    const Vec3 lift{0, ground->point.y - lowest, 0}, velocity = body.Velocity();
    object->SetPosition(body.Position() + lift);
    body.SetVelocity({velocity.x, 0, velocity.z});
    body.SetAngularVelocity(body.AngularVelocity() / 2);
    last_ += lift;
}
