/*
 * Keeps Bullet's world in line with the game's colliders and rigid bodies. Adding or renewing one
 * only queues it; TakeIn later settles the colliders, then builds the bodies, then ties the
 * joints. A solid collider under a body that is not kinematic becomes part of that body, while
 * others get a resting object of their own. residents_ owns the placed records by object index,
 * and the components point to them through placed_. During a step Bullet calls Meet for pairs
 * whose boxes overlap, and triggers are tested apart from the rest.
 */
#include "engine/physics/Space.h"

extern btScalar gDbvtMargin; // Bullet's own, without a header

Space::Space() {
    // Whoever walks or drives is placed anew among all others after some steps, not after each.
    gDbvtMargin = 0.2f;
    tree_.setVelocityPrediction(0.4f);
    // Only active objects then have their boxes brought up to date in a step.
    world_.setForceUpdateAllAabbs(false);
    tree_.getOverlappingPairCache()->setOverlapFilterCallback(&filter_);
    dispatcher_.setNearCallback(&Space::Meet);
    SetGravity({0, -9.81f, 0});
}

Space::~Space() = default;

void Space::Add(Collider& collider) {
    Residents& here = residents_[collider.object.id().index];
    here.colliders.push_back(std::make_unique<PlacedCollider>(collider, ++lastNumber_));
    collider.placed_ = here.colliders.back().get();
    collider.placed_->slot = here.colliders.size() - 1;
    collider.object->Watch(Watcher::Physics);
    Wait(*collider.placed_);
}

void Space::Remove(Collider& collider) {
    PlacedCollider* placed = collider.placed_.Get();
    if (!placed) return;
    // Must come while the record still lives, since the body and restless_ hold bare pointers to
    // it.
    Unsettle(*placed);
    touches_.Forget(*placed);
    collider.placed_ = nullptr;
    const auto here = residents_.find(collider.object.id().index);
    auto& others = here->second.colliders;
    // The last record fills the gap, so slot stays its index: when slot 1 of 4 goes, the record
    // from slot 3 gets slot 1.
    others.back()->slot = placed->slot;
    std::swap(others[placed->slot], others.back());
    others.pop_back();
    if (others.empty() && !here->second.body) residents_.erase(here);
}

void Space::Renew(Collider& collider) {
    if (collider.placed_) Wait(*collider.placed_);
}

void Space::Add(RigidBody& body) {
    Residents& here = residents_[body.object.id().index];
    if (here.body) return; // one an object
    here.body = std::make_unique<PlacedBody>(body, ++lastNumber_);
    body.placed_ = here.body.get();
    body.object->Watch(Watcher::Physics);
    body.placed_->TakeWrites();
    body.placed_->isWritten = false;
    body.placed_->pose = body.placed_->stood = body.placed_->Wanted();
    body.placed_->velocity = ToBullet(body.velocity_);
    body.placed_->spin = ToBullet(body.angularVelocity_);
    bodies_.push_back(body.placed_.Get());
    Wait(*body.placed_);
    // Colliders settled earlier may belong to a body further up or to none, and must look for
    // theirs anew.
    WaitBelow(*body.placed_);
}

void Space::Remove(RigidBody& body) {
    PlacedBody* placed = body.placed_.Get();
    if (!placed) return;
    Demolish(*placed);
    // A copy, because Unsettle erases from this very list. Once settled again, each collider finds
    // the next body above or stands by itself.
    for (PlacedCollider* collider : std::vector(placed->colliders)) {
        Unsettle(*collider);
        Wait(*collider);
    }
    std::erase(bodies_, placed);
    std::erase(loose_, placed);
    body.placed_ = nullptr;
    const auto here = residents_.find(body.object.id().index);
    here->second.body.reset();
    if (here->second.colliders.empty()) residents_.erase(here);
}

void Space::Renew(RigidBody& body) {
    if (!body.placed_) return;
    body.placed_->before = body.placed_->now;
    Wait(*body.placed_);
    for (PlacedCollider* collider : body.placed_->colliders) Wait(*collider);
}

Space::Residents* Space::Find(const Object& object) {
    const auto found = residents_.find(object.id().index);
    return found == residents_.end() ? nullptr : &found->second;
}

// Starts at the object itself, so the nearest body wins.
PlacedBody* Space::BodyAbove(const Object* object) {
    for (; object; object = object->Parent())
        if (Residents* here = Find(*object); here && here->body) return here->body.get();
    return nullptr;
}

void Space::Wait(PlacedCollider& collider) {
    // The mark keeps a collider from being queued twice; Settle clears it.
    if (!std::exchange(collider.isWaiting, true)) waitingColliders_.emplace_back(collider.collider);
}

void Space::Wait(PlacedBody& body) {
    if (!std::exchange(body.isWaiting, true)) waitingBodies_.emplace_back(body.body);
}

void Space::WaitBelow(PlacedBody& body) {
    body.object().ForEach([&](Object& object) {
        if (Residents* here = Find(object))
            for (const auto& collider : here->colliders) Wait(*collider);
    });
}

void Space::TakeIn() {
    FollowMoved();
    // Colliders go before bodies, because settling one can queue its body. Each queue is emptied
    // before its loop, so whatever is queued meanwhile is kept, and components no longer placed
    // are passed over.
    for (const Ref<Collider>& collider : std::exchange(waitingColliders_, {}))
        if (collider && collider->placed_) Settle(*collider->placed_);
    world_.Tidy(0.25f);
    if (!waitingBodies_.empty()) {
        for (const Ref<RigidBody>& body : std::exchange(waitingBodies_, {}))
            if (body && body->placed_) Build(*body->placed_);
        std::ranges::stable_sort(bodies_, {}, &PlacedBody::depth);
        loose_.clear();
        std::ranges::copy_if(bodies_, std::back_inserter(loose_),
                             [](const PlacedBody* body) { return bool(body->rigid); });
    }
    joints_.Tie();
}

void Space::Settle(PlacedCollider& c) {
    // Without this a collider settled again would stand twice in its body's list.
    Unsettle(c);
    c.isWaiting = false;
    c.body = BodyAbove(&c.object());
    c.scale = c.object().WorldScale();
    c.middle = c.collider.Middle();
    const bool isPart = c.body && !c.body->body.IsKinematic() && !c.collider.IsTrigger();
    // As part of a moving body, a mesh gives its hull instead of its surface.
    c.shape = c.collider.MakeShape(c.scale, isPart);
    if (c.shape) c.shape->setUserPointer(&c);
    if (c.body) {
        c.inBody = c.InBody();
        c.body->colliders.push_back(&c);
        if (isPart) Wait(*c.body);
        // The body stands in the world for its parts; with collisions off, the collider stays out
        // altogether.
        if (isPart || !c.body->body.DetectsCollisions()) return;
    }
    if (c.shape) SettleOwn(c);
}

void Space::SettleOwn(PlacedCollider& c) {
    // With mass 0, Bullet treats it as something that no force moves.
    btRigidBody::btRigidBodyConstructionInfo info(0, nullptr, c.shape.get());
    info.m_startWorldTransform = c.Pose();
    c.own = std::make_unique<btRigidBody>(info);
    c.own->setUserPointer(&c);
    c.own->setUserIndex(0);
    c.own->setCollisionFlags(c.own->getCollisionFlags() |
                             (c.collider.IsTrigger()
                                  ? btCollisionObject::CF_NO_CONTACT_RESPONSE
                                  : btCollisionObject::CF_CUSTOM_MATERIAL_CALLBACK));
    // The layer is handed over as a bit: layer 3 becomes 8.
    world_.Place(*c.own, 1 << c.object().Layer());
    // Place puts it in asleep, so sleeping bodies nearby would not notice it by themselves.
    if (!bodies_.empty()) world_.WakeAround(*c.own);
    if (c.body || c.collider.IsTrigger()) Disturb(c);
}

void Space::Unsettle(PlacedCollider& c) {
    if (c.restless) std::erase(restless_, &c);
    c.restless = 0;
    // The world has to let go of the object before it is destroyed.
    if (c.own) world_.Take(*c.own);
    c.own.reset();
    if (!c.body) return;
    // A body that has this collider among its solids is taken down before the collider leaves, and
    // waits to be built without it.
    if (std::ranges::count(c.body->solids, &c)) {
        Demolish(*c.body);
        Wait(*c.body);
    }
    std::erase(c.body->colliders, &c);
    c.body = nullptr;
}

// For some steps it meets everything anew, also what sleeps.
void Space::Disturb(PlacedCollider& c) {
    // 0 means not in the list, so a second call only starts the count again.
    if (!c.restless) restless_.push_back(&c);
    c.restless = PlacedCollider::kTrail + 1;
    world_.Stir(*c.own);
}

void Space::Ignore(int layerA, int layerB, bool ignore) {
    if (filter_.Ignores(layerA, layerB) == ignore) return;
    filter_.Ignore(layerA, layerB, ignore);
    // Bullet asks the filter when it makes a pair, so pairs made earlier would outlast the change.
    for (PlacedBody* body : bodies_)
        for (PlacedCollider* collider : body->colliders) LookAgain(*collider);
}

void Space::LookAgain(PlacedCollider& c) {
    btRigidBody* object = c.own ? c.own.get() : c.body ? c.body->rigid.get() : nullptr;
    // A waiting collider will be settled anew anyway.
    if (!object || c.isWaiting) return;
    // Makes the proxy anew and drops its pairs, so that the filter is asked again.
    world_.refreshBroadphaseProxy(object);
    if (c.own)
        Disturb(c);
    else
        object->activate(true);
}

void Space::Meet(btBroadphasePair& pair, btCollisionDispatcher& dispatcher,
                 const btDispatcherInfo& info) {
    auto& a = *static_cast<btCollisionObject*>(pair.m_pProxy0->m_clientObject);
    auto& b = *static_cast<btCollisionObject*>(pair.m_pProxy1->m_clientObject);
    // A trigger needs no contacts, only a yes or no. If one of the two is a body it goes second,
    // as MeetTrigger takes the first for a collider's own object.
    if (IsTrigger(a) || IsTrigger(b))
        static_cast<Dispatcher&>(dispatcher)
            .space.MeetTrigger(IsBody(a) ? b : a, IsBody(a) ? a : b);
    else
        btCollisionDispatcher::defaultNearCallback(pair, dispatcher, info);
}

void Space::MeetTrigger(btCollisionObject& one, btCollisionObject& other) {
    PlacedCollider& a = ColliderOf(one);
    // If both sleep, neither has moved, and the costly test of the shapes is spared.
    const bool isStill = !one.isActive() && !other.isActive();
    const auto test = [&](PlacedCollider& b) {
        if (isStill)
            touches_.KeepTrigger(a, b);
        else if (filter_.CanMeet(a, b) && Overlap(*a.shape, a.Pose(), *b.shape, b.Pose()))
            touches_.AddTrigger(a, b);
    };
    if (!IsBody(other)) return test(ColliderOf(other));
    // Each solid is tested by itself, so a trigger may touch one part of a body and miss another.
    for (PlacedCollider* part : BodyOf(other).solids) test(*part);
}
