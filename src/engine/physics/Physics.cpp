/*
 * Passes the calls that run the simulation, and its settings, on to the one Space it owns. Pairs
 * that ignore each other are the exception: they are kept in a list in the collider, and Space is
 * only told to look again.
 */
#include "engine/physics/Physics.h"

#include "engine/physics/Space.h"

Physics::Physics() : space_(std::make_unique<Space>()) {}
// Defined here because the unique_ptr needs the complete Space to delete it, and the header only
// declares it.
Physics::~Physics() = default;

void Physics::ShowExact() { space_->ShowExact(); }
void Physics::Step(float seconds) { space_->Step(seconds); }
void Physics::Blend(float share) { space_->Blend(share); }
void Physics::TakeIn() { space_->TakeIn(); }

void Physics::IgnoreLayers(int a, int b, bool ignore) { space_->Ignore(a, b, ignore); }
bool Physics::Ignores(int a, int b) const { return space_->Rules().Ignores(a, b); }

bool Physics::Ignores(const Collider& a, const Collider& b) const {
    // An entry on either side is enough, as IgnorePair writes only to its first collider.
    return a.Ignores(b) || b.Ignores(a);
}

void Physics::IgnorePair(Collider& a, Collider& b, bool ignore) {
    if (a.Ignores(b) == ignore) return;
    // Taking b out also sweeps away references that have become empty.
    if (ignore)
        a.ignored_.emplace_back(b);
    else
        std::erase_if(a.ignored_,
                      [&](const Ref<Collider>& other) { return !other || other.id() == b.id(); });
    for (Collider* one : {&a, &b})
        if (one->placed_) space_->LookAgain(*one->placed_);
}

Vec3 Physics::Gravity() const { return FromBullet(space_->World().getGravity()); }
void Physics::SetGravity(Vec3 gravity) { space_->SetGravity(ToBullet(gravity)); }
