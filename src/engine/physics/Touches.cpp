/*
 * Turns what met in one physics step into enter, stay and exit calls on components. BeginStep
 * makes the last list of touches the former one, the adders fill a new one, and Tell sorts that,
 * walks both side by side and then calls the handlers. The lists hold plain pointers, so a
 * collider has to pass through Forget before it goes. The events hold references instead, which
 * are tested again before use.
 */
#include "engine/physics/Touches.h"

#include "engine/objects/Activation.h"
#include "engine/objects/World.h"

namespace {

template <class F> void ForListeners(Object& object, bool ComponentClass::*what, F tell) {
    const bool isTrigger = what == &ComponentClass::feelsTriggers;
    if (!(isTrigger ? object.FeelsTriggers() : object.FeelsCollisions())) return;
    // Gathered before the first call, since a handler may add or remove components and upset a
    // loop over Components(). One that has gone meanwhile leaves its reference empty and is passed
    // over.
    std::vector<Ref<Component>> listeners;
    for (const auto& component : object.Components())
        if (component->Class().*what) listeners.emplace_back(*component);
    for (const Ref<Component>& component : listeners)
        if (component) tell(*component);
}

Object& WhoCollides(const Collider& collider) {
    const RigidBody* body = collider.Body();
    return body ? *body->object : *collider.object;
}

bool HearsOfStays(PlacedCollider& c) {
    return c.audience.HearsOfStays(c.collider) ||
           (c.body && c.body->audience.HearsOfStays(c.body->body));
}

bool IsRealContact(const btManifoldPoint& point) { // there are some before anything touches
    // A positive distance is a gap. One of 0.02 counts if the solver has pushed there, and not
    // otherwise.
    return point.getDistance() < 0.01f || point.getAppliedImpulse() > 0;
}

btVector3 VelocityOf(const PlacedCollider& collider, const btVector3& point) {
    // Bullet wants the point as an offset from the centre of mass, in world axes. A collider with
    // neither a body of its own nor one above it counts as still.
    if (collider.own)
        return collider.own->getVelocityInLocalPoint(point -
                                                     collider.own->getWorldTransform().getOrigin());
    return collider.body ? collider.body->VelocityAt(point) : btVector3(0, 0, 0);
}

} // namespace

void Touches::BeginStep() {
    std::swap(now_, former_);
    now_.clear();
}

void Touches::AddTrigger(PlacedCollider& a, PlacedCollider& b) {
    a.hasTouched = b.hasTouched = true;
    now_.push_back({PairOf(a.number, b.number), true, &a, &b});
}

void Touches::KeepTrigger(const PlacedCollider& a, const PlacedCollider& b) {
    // The order looks at pair and kind alone, so the pointers can be null here. The search needs
    // former_ sorted, as Compare has left it. The old entry is copied whole, and with its unheard
    // mark Note can drop a lasting touch at once.
    const Touch wanted{PairOf(a.number, b.number), true, nullptr, nullptr};
    const auto known = std::ranges::lower_bound(former_, wanted, std::less());
    if (known != former_.end() && !(wanted < *known)) now_.push_back(*known);
}

void Touches::AddContacts(btDispatcher& dispatcher) {
    for (int i = 0; i < dispatcher.getNumManifolds(); ++i) {
        const btPersistentManifold& manifold = *dispatcher.getManifoldByIndexInternal(i);
        for (int k = 0; k < manifold.getNumContacts(); ++k) {
            const btManifoldPoint& point = manifold.getContactPoint(k);
            if (!IsRealContact(point)) continue;
            PlacedCollider& a = ColliderOf(*manifold.getBody0(), point.m_index0);
            PlacedCollider& b = ColliderOf(*manifold.getBody1(), point.m_index1);
            a.hasTouched = b.hasTouched = true;
            now_.push_back({PairOf(a.SideNumber(), b.SideNumber()), false, &a, &b, &manifold});
            // One real point is enough, and its colliders stand for the whole manifold.
            // NoteContacts reads the other points later.
            break;
        }
    }
}

void Touches::Forget(PlacedCollider& collider) {
    // Without the flag there is no entry to look for. Erasing keeps the rest in order, which
    // KeepTrigger and Compare need.
    if (!std::exchange(collider.hasTouched, false)) return;
    for (auto* list : {&now_, &former_})
        std::erase_if(*list, [&](const Touch& t) { return t.a == &collider || t.b == &collider; });
}

void Touches::Tell() {
    // The events are complete before the first handler runs, so no handler can take a placed
    // collider away while Compare still reads it.
    Compare();
    for (size_t i = 0; i < events_.size(); ++i) {
        const Event event = events_[i];
        // An earlier handler may have switched off one of them.
        const auto isThere = [&] {
            return event.a && event.b && event.a->IsRunning() && event.b->IsRunning();
        };
        // Both sides get the event, each as its own side. The test is repeated between them,
        // because the first handler may have ended either collider; no exit is told then, either.
        for (const bool swapped : {false, true}) {
            if (!isThere()) break;
            if (!(swapped ? event.isForB : event.isForA)) continue;
            Collider& own = swapped ? *event.b : *event.a;
            Collider& other = swapped ? *event.a : *event.b;
            if (event.isTrigger)
                TellTrigger(event, own, other);
            else
                TellCollision(event, own, other, swapped ? -1.f : 1.f);
        }
    }
}

void Touches::Compare() {
    events_.clear();
    contacts_.clear();
    // former_ was sorted here a step ago. Former pairs 3, 5, 8 and new ones 5, 5, 9 give an exit
    // for 3, one stay for both entries of 5, an exit for 8 and an enter for 9.
    std::stable_sort(now_.begin(), now_.end());
    Touch* old = former_.data();
    const Touch* const oldEnd = old + former_.size();
    const auto skip = [](Touch* from, const Touch* end) {
        Touch* at = from;
        while (at != end && !(*from < *at)) ++at;
        return at;
    };
    const Touch* const end = now_.data() + now_.size();
    for (Touch* at = now_.data(); at != end;) {
        // An exit passes an empty range, so its manifold, which Bullet may have freed since, is
        // not read.
        for (; old != oldEnd && *old < *at; old = skip(old, oldEnd)) Note(Phase::Exit, old, old);
        const bool isKnown = old != oldEnd && !(*at < *old);
        Touch* const next = skip(at, end);
        Note(isKnown ? Phase::Stay : Phase::Enter, at, next);
        if (isKnown) old = skip(old, oldEnd);
        at = next;
    }
    for (; old != oldEnd; old = skip(old, oldEnd)) Note(Phase::Exit, old, old);
}

void Touches::Note(Phase phase, Touch* first, const Touch* last) {
    if (phase == Phase::Stay && first->unheard == Activation::Edition()) return;
    const bool isForA = phase != Phase::Stay || HearsOfStays(*first->a),
               isForB = phase != Phase::Stay || HearsOfStays(*first->b);
    if (!isForA && !isForB) {
        first->unheard = Activation::Edition();
        return;
    }
    Collider &a = first->a->collider, &b = first->b->collider;
    // Has to agree with TellTrigger and TellCollision: a trigger is heard on the collider's object
    // and on that of its body, a collision just on the one WhoCollides gives.
    const auto isWanted = [&](const Collider& collider) {
        const Object& one = WhoCollides(collider);
        return first->isTrigger ? one.FeelsTriggers() || collider.object->FeelsTriggers()
                                : one.FeelsCollisions();
    };
    if (!isWanted(a) && !isWanted(b)) return;
    Event event{phase, first->isTrigger, a, b, {0, 0, 0}, contacts_.size()};
    event.isForA = isForA;
    event.isForB = isForB;
    // Several colliders of one body may meet the same other one, either way round.
    for (const Touch* touch = first; touch != last; ++touch)
        if (touch->manifold)
            NoteContacts(*touch->manifold,
                         touch->a->SideNumber() == first->a->SideNumber() ? 1.f : -1.f);
    event.count = contacts_.size() - event.first;
    if (event.count) {
        const btVector3 at = ToBullet(contacts_[event.first].point);
        event.velocity = VelocityOf(*first->b, at) - VelocityOf(*first->a, at);
    }
    events_.push_back(event);
}

void Touches::NoteContacts(const btPersistentManifold& manifold, float side) {
    for (int k = 0; k < manifold.getNumContacts(); ++k) {
        const btManifoldPoint& point = manifold.getContactPoint(k);
        // Bullet's normal points from its second body to its first. The side turns it round where
        // this manifold has the two in the other order than the first touch.
        if (IsRealContact(point))
            contacts_.push_back({FromBullet(point.getPositionWorldOnB()),
                                 FromBullet(point.m_normalWorldOnB) * side,
                                 point.getAppliedImpulse()});
    }
}

void Touches::TellTrigger(const Event& event, Collider& own, Collider& other) const {
    static constexpr struct {
        const char* name;
        void (Component::*call)(Collider&);
    } kCalls[] = {{"TriggerEnter", &Component::TriggerEnter},
                  {"TriggerStay", &Component::TriggerStay},
                  {"TriggerExit", &Component::TriggerExit}};
    // The phase is the index, so the rows must stay in the order of Phase.
    const auto& [name, call] = kCalls[size_t(event.phase)];
    // Taken before the calls, because own may be gone after the first handler.
    const Ref<Object> first = own.object, second = WhoCollides(own);
    const Ref<Collider> touched = other;
    const auto tell = [&, call = call, name = name](Component& component) {
        if (touched) World::Guarded(component, name, [&] { (component.*call)(*touched); });
    };
    ForListeners(*first, &ComponentClass::feelsTriggers, tell);
    if (second && !(first == second)) ForListeners(*second, &ComponentClass::feelsTriggers, tell);
}

void Touches::TellCollision(const Event& event, Collider& own, Collider& other, float side) {
    static constexpr struct {
        const char* name;
        void (Component::*call)(const Collision&);
    } kCalls[] = {{"CollisionEnter", &Component::CollisionEnter},
                  {"CollisionStay", &Component::CollisionStay},
                  {"CollisionExit", &Component::CollisionExit}};
    const auto& [name, call] = kCalls[size_t(event.phase)];
    // A copy, for the normals are turned to this side while the other side still needs contacts_
    // as a sees them.
    std::vector<Contact> contacts(contacts_.begin() + std::ptrdiff_t(event.first),
                                  contacts_.begin() + std::ptrdiff_t(event.first + event.count));
    Collision collision{own, other, other.Body()};
    for (Contact& contact : contacts) {
        contact.normal *= side;
        collision.impulse += contact.impulse;
    }
    if (!contacts.empty()) {
        collision.point = contacts[0].point;
        collision.normal = contacts[0].normal;
    }
    collision.relativeVelocity = FromBullet(event.velocity) * side;
    collision.contacts = contacts;
    const Ref<Collider> first = own, second = other;
    ForListeners(WhoCollides(own), &ComponentClass::feelsCollisions,
                 [&, call = call, name = name](Component& component) {
                     // The collision refers to both colliders, so no further listener is called
                     // once one of them is gone.
                     if (!first || !second) return;
                     World::Guarded(component, name, [&] { (component.*call)(collision); });
                 });
}
