/*
 * Hands colliders to the physics space when they are switched on, off or changed, and answers
 * where they are. Bounds and ClosestPoint make the space take in pending changes first, so that
 * shape and pose are current.
 */
#include "engine/physics/Collider.h"

#include "engine/Game.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Space.h"

void Collider::Enabled() { Game::Instance().physics.space_->Add(*this); }
void Collider::Disabled() { Game::Instance().physics.space_->Remove(*this); }
void Collider::Refresh() { Game::Instance().physics.space_->Renew(*this); }

void Collider::SetTrigger(bool trigger) {
    if (trigger == isTrigger_) return;
    isTrigger_ = trigger;
    Refresh();
}

RigidBody* Collider::Body() const {
    if (!placed_) return object->GetAbove<RigidBody>(Among::All);
    // While the collider waits to be taken in, its stored body may be out of date, so the space
    // looks for it afresh.
    const PlacedBody* body = placed_->isWaiting
                                 ? Game::Instance().physics.space_->BodyAbove(object.Get())
                                 : placed_->body;
    return body ? &body->body : nullptr;
}

bool Collider::Ignores(const Collider& other) const {
    // Only this side's list is searched; Filter::CanMeet asks both colliders, so one entry is
    // enough.
    return std::ranges::any_of(ignored_, [&](const auto& one) { return one.id() == other.id(); });
}

Bounds Collider::Bounds() const {
    Game::Instance().physics.space_->TakeIn();
    if (!placed_ || !placed_->shape) return {object->Position(), object->Position()};
    btVector3 lo, hi;
    placed_->shape->getAabb(placed_->Pose(), lo, hi);
    return {FromBullet(lo), FromBullet(hi)};
}

Vec3 Collider::ClosestPoint(Vec3 point) const {
    Game::Instance().physics.space_->TakeIn();
    if (!placed_ || !placed_->shape) return object->Position();
    return FromBullet(::ClosestPoint(*placed_->shape, placed_->Pose(), ToBullet(point)));
}
