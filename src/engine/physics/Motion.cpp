// What moves whom: the game moves objects, and physics moves bodies and with them their objects.
#include "engine/Game.h"
#include "engine/Log.h"
#include "engine/objects/World.h"
#include "engine/physics/Regrouped.h"
#include "engine/physics/Space.h"
#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"

namespace {

// Whatever the game moves by hand pushes and carries up to this speed, in metres a second. Beyond
// it, it has been placed somewhere else, and must not hit like a bullet.
constexpr float kFastestPush = 10;

bool IsNear(const btTransform& a, const btTransform& b) {
    const btMatrix3x3 turn = a.getBasis() - b.getBasis();
    return a.getOrigin().distance2(b.getOrigin()) < 4e-6f && turn[0].length2() < 1e-6f &&
           turn[1].length2() < 1e-6f && turn[2].length2() < 1e-6f;
}

} // namespace

void Space::FollowMoved() {
    if (!isBlended_)
        for (const Ref<Object>& object : std::exchange(postponed_, {}))
            if (object) Follow(*object);
    Game::Instance().world.TakeMoved(Watcher::Physics, [&](Object& object) { Follow(object); });
    // Bullet minds the order, which must not depend on who has asked what in between.
    std::ranges::sort(moved_, {}, &PlacedBody::number);
    for (PlacedBody* body : moved_) Follow(*body);
    std::ranges::sort(movers_, {}, &PlacedCollider::number);
    for (PlacedCollider* collider : movers_) Move(*collider);
    moved_.clear();
    movers_.clear();
    rides_.clear();
}

void Space::Follow(Object& object) {
    Residents* here = Find(object);
    if (!here) return;
    // What is shown smoothly only seems to move whatever is below it, and what has moved since the
    // last step has the speed of the whole way: the next step looks at both again.
    if (isBlended_ && !here->isPostponed) postponed_.emplace_back(object);
    here->isPostponed = isBlended_;
    if (here->body) {
        here->body->TakeWrites();
        if (!isBlended_ || here->body->isWritten) moved_.push_back(here->body.get());
    }
    for (const auto& collider : here->colliders) Follow(*collider);
}

void Space::Follow(PlacedCollider& c) {
    if (c.isWaiting) return;
    if (!(c.object().WorldScale() == c.scale)) return Wait(c);
    if (c.body) {
        if (&c.object() == &c.body->object()) return; // it goes with its body
        const btTransform inBody = c.InBody();
        if (inBody == c.inBody) return;
        c.inBody = inBody;
        if (!c.own) return MovePart(c);
    }
    movers_.push_back(&c);
}

void Space::MovePart(PlacedCollider& c) {
    PlacedBody& body = *c.body;
    if (!body.IsCompound()) return Wait(body);
    const auto part = std::ranges::find(body.solids, &c) - body.solids.begin();
    if (part == std::ssize(body.solids)) return;
    static_cast<btCompoundShape&>(*body.shape)
        .updateChildTransform(int(part), body.massFrame.inverse() * c.inBody);
    body.rigid->activate(true);
}

void Space::Follow(PlacedBody& b) {
    const bool isWritten = std::exchange(b.isWritten, false);
    const btTransform to = b.Wanted();
    if (to == b.stood || !std::isfinite(to.getOrigin().length2())) return;
    if (b.rigid) isWritten ? Place(b, to) : Carry(b, to);
    b.pose = b.stood = to;
    for (PlacedCollider* collider : b.colliders) movers_.push_back(collider);
}

void Space::Place(PlacedBody& b, const btTransform& to) {
    if (to.getOrigin().distance2(b.pose.getOrigin()) > 1e-4f) world_.WakeAround(*b.rigid);
    b.rigid->setWorldTransform(to * b.massFrame);
    b.rigid->setInterpolationWorldTransform(b.rigid->getWorldTransform());
    b.rigid->activate(true);
    world_.updateSingleAabb(b.rigid.get());
}

// Below an object that moves, it keeps its place there.
void Space::Carry(PlacedBody& b, const btTransform& to) {
    rides_.push_back({b.stood, to});
    const btMatrix3x3 turn = to.getBasis() * b.stood.getBasis().transpose();
    b.rigid->setLinearVelocity(turn * b.rigid->getLinearVelocity());
    b.rigid->setAngularVelocity(turn * b.rigid->getAngularVelocity());
    Place(b, to);
}

void Space::Move(PlacedCollider& c) {
    if (!c.own) return;
    const btTransform to = c.Pose();
    const btTransform from = c.own->getInterpolationWorldTransform(); // as the last step left it
    if (from == to && c.own->getWorldTransform() == to) return;
    const float most = kFastestPush * stepSeconds_;
    const bool isPushed = c.body && c.body->isPushed;
    const bool isPlaced = (!isPushed && from.getOrigin().distance2(to.getOrigin()) > most * most) ||
                          RidesAlong(from, to);
    if (isPlaced) world_.WakeAround(*c.own);
    c.own->setCollisionFlags((c.own->getCollisionFlags() & ~btCollisionObject::CF_STATIC_OBJECT) |
                             btCollisionObject::CF_KINEMATIC_OBJECT);
    c.own->setWorldTransform(to);
    // The difference of the two is the speed with which it pushes.
    if (isPlaced) c.own->setInterpolationWorldTransform(to);
    if (isPlaced || isPushed || c.collider.IsTrigger())
        c.trail.clear();
    else if (c.trail.empty())
        c.trail.assign(PlacedCollider::kTrail, from);
    world_.updateSingleAabb(c.own.get());
    Disturb(c);
}

// The game moves things once a frame, so that some steps see none of its moves and some see two.
// What stands on a lift would hop if its speed were not that of several steps.
void Space::SmoothSpeeds() {
    for (PlacedCollider* c : restless_) {
        if (c->trail.empty()) continue;
        const btTransform now = c->own->getWorldTransform(), old = c->trail.front();
        const float share = 1.f / PlacedCollider::kTrail;
        c->own->setInterpolationWorldTransform(
            btTransform(now.getRotation().slerp(old.getRotation(), share),
                        now.getOrigin().lerp(old.getOrigin(), share)));
        std::ranges::rotate(c->trail, c->trail.begin() + 1);
        c->trail.back() = now;
    }
}

// A deck must not push its riders, who are moved with it.
bool Space::RidesAlong(const btTransform& from, const btTransform& to) const {
    return std::ranges::any_of(
        rides_, [&](const Ride& ride) { return IsNear(ride.to * ride.from.inverse() * from, to); });
}

void Space::Step(float seconds) {
    ShowExact();
    stepSeconds_ = seconds;
    moving_.clear();
    MoveToTargets(seconds);
    TakeIn();
    for (const Ref<RigidBody>& body : pushed_)
        if (body && body->placed_) body->placed_->isPushed = false;
    joints_.Follow();
    joints_.Strain(seconds);
    SmoothSpeeds();
    HoldFrozen();
    touches_.BeginStep();
    world_.stepSimulation(seconds, 0);
    touches_.AddContacts(dispatcher_);
    WriteBack();
    CalmDown();
    if (++steps_ % 64 == 0) Regroup(tree_.m_sets[btDbvtBroadphase::DYNAMIC_SET].m_root);
    world_.TidyOn();
    tree_.m_fixedleft = 0; // or Bullet would go on to rearrange what rests, for the worse
    touches_.Tell();
}

void Space::MoveToTargets(float seconds) {
    for (const Ref<RigidBody>& body : std::exchange(pushed_, std::exchange(aimed_, {})))
        if (body && body->placed_ && body->IsKinematic())
            body->placed_->velocity = body->placed_->spin = {0, 0, 0};
    std::erase_if(pushed_, [](const auto& body) { return !body || !body->placed_; });
    // Those above others first.
    std::ranges::sort(pushed_, {}, [](const Ref<RigidBody>& body) {
        return std::pair{body->placed_->depth, body->placed_->number};
    });
    for (const Ref<RigidBody>& body : pushed_) MoveToTarget(*body->placed_, seconds);
}

void Space::MoveToTarget(PlacedBody& b, float seconds) {
    if (!b.body.IsKinematic() || (!b.targetPosition && !b.targetRotation)) return;
    b.TakeWrites();
    const LocalPose before = b.now;
    const Vec3 from = b.object().Position();
    b.object().SetPose(b.targetPosition.value_or(from),
                       b.targetRotation.value_or(b.object().Rotation()));
    b.velocity = ToBullet((b.object().Position() - from) / seconds);
    b.TakeWrites();
    b.before = before;
    b.isWritten = false;
    b.isPushed = true;
    b.targetPosition.reset();
    b.targetRotation.reset();
    moving_.emplace_back(b.body);
}

// Bullet only holds back what its own forces would do to frozen axes.
void Space::HoldFrozen() {
    for (PlacedBody* b : loose_) {
        if (!b->rigid || !b->rigid->isActive()) continue;
        StopNonsense(*b);
        if (b->body.Constraints()) {
            b->rigid->setLinearVelocity(b->rigid->getLinearVelocity() *
                                        b->rigid->getLinearFactor());
            b->rigid->setAngularVelocity(b->rigid->getAngularVelocity() *
                                         b->rigid->getAngularFactor());
        }
        b->velocity = b->rigid->getLinearVelocity();
        b->spin = b->rigid->getAngularVelocity();
    }
}

// One number that is none would spread to all that it touches.
void Space::StopNonsense(PlacedBody& b) {
    btRigidBody& rigid = *b.rigid;
    if (std::isfinite((rigid.getLinearVelocity() + rigid.getAngularVelocity() +
                       rigid.getTotalForce() + rigid.getTotalTorque())
                          .length2()))
        return;
    LogErrorOnce("speed" + std::to_string(b.number), b.object().name + " has no sensible speed");
    rigid.setLinearVelocity({0, 0, 0});
    rigid.setAngularVelocity({0, 0, 0});
    rigid.clearForces();
}

void Space::WriteBack() {
    for (PlacedBody* b : loose_)
        // A body below another that moves stays where physics has it.
        if (b->rigid && (b->rigid->isActive() || (b->depth && !(b->Wanted() == b->stood))))
            WriteBack(*b);
}

void Space::WriteBack(PlacedBody& b) {
    btTransform center = b.rigid->getWorldTransform();
    const bool isUpright = (b.body.Constraints() & Freeze::Rotation) == Freeze::Rotation;
    if (isUpright) { // without the rounding of many steps
        center.setBasis(b.pose.getBasis() * b.massFrame.getBasis());
        b.rigid->setWorldTransform(center);
    }
    const btTransform pose = center * b.massFrame.inverse();
    if (pose == b.pose && !b.depth) return;
    b.pose = pose;
    const LocalPose before = b.now;
    const Vec3 position = FromBullet(pose.getOrigin());
    if (isUpright && !b.depth)
        b.object().SetPosition(position);
    else
        b.object().SetPose(position, FromBullet(pose.getRotation()));
    b.TakeWrites();
    b.before = before;
    b.isWritten = false;
    b.stood = b.Wanted();
    moving_.emplace_back(b.body);
    for (PlacedCollider* collider : b.colliders) Move(*collider);
}

void Space::CalmDown() {
    std::erase_if(restless_, [&](PlacedCollider* c) {
        if (--c->restless > 0) return false;
        c->trail.clear();
        c->own->setCollisionFlags(
            (c->own->getCollisionFlags() | btCollisionObject::CF_STATIC_OBJECT) &
            ~btCollisionObject::CF_KINEMATIC_OBJECT);
        world_.Rest(*c->own);
        return true;
    });
}

void Space::ShowExact() {
    if (!std::exchange(isBlended_, false)) return;
    for (const Ref<RigidBody>& body : moving_)
        if (body && body->placed_) {
            body->placed_->TakeWrites();
            body->placed_->Show(body->placed_->now);
        }
}

// From afar nobody sees whether bodies glide from step to step.
void Space::Blend(float share) {
    constexpr float kFar = 150; // metres
    const Camera* camera = Game::Instance().visibility.Main();
    for (const Ref<RigidBody>& body : moving_) {
        if (!body || !body->placed_) continue;
        PlacedBody& b = *body->placed_;
        if (camera && Distance(camera->object->Position(), FromBullet(b.pose.getOrigin())) > kFar)
            continue;
        b.TakeWrites();
        b.Show(b.Between(share));
        isBlended_ = true;
    }
}

btTransform Space::ExactPose(PlacedBody& b) const {
    b.TakeWrites();
    return isBlended_ && !b.isWritten ? b.pose : b.Wanted();
}
