/*
 * Decides whether a prop may fall, is solid or is hit by the camera, and switches these. What
 * moves it is its RigidBody or, without one, the sway of its cloth. For a body, falling and being
 * solid depend on each other: switching physics on makes it solid, and switching collision off
 * stops its physics. Each calls the other in just that one direction, so the calls end.
 */
#include "editor/props/PropPhysics.h"

#include "editor/props/AboveGround.h"
#include "engine/navigation/NavigationBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "kit/Layers.h"
#include "kit/models/Opening.h"
#include "motion/sway/YureManager.h"
#include "world/breaking/HouseBreak.h"
#include "world/movers/CollisionChange.h"

namespace {

constexpr float kMass = 8; // kilograms: it can be pushed

// Seats and beds have shapes of their own, by which people find them.
bool IsForPeople(const Object& part) {
    return part.Layer() == Layer::Sit || part.Layer() == Layer::Sleep;
}

std::vector<Collider*> SolidParts(const Object& prop) {
    std::vector<Collider*> parts = prop.GetAllBelow<Collider>();
    std::erase_if(parts, [](const Collider* part) {
        return part->IsTrigger() || IsForPeople(*part->object);
    });
    return parts;
}

} // namespace

void GiveBody(Object& prop, bool canFall) {
    if (SolidParts(prop).empty()) return;
    prop.Add<RigidBody>([&](RigidBody& body) {
        body.SetMass(kMass);
        body.MakeScenery(); // or it would touch all the zones around itself
        // This constraint is also the mark by which CanFall recognises a prop that must stay put;
        // setting other constraints would change its answer.
        if (!canFall) body.SetConstraints(Freeze::Rotation);
    });
    if (!canFall) return;
    prop.Add<CollisionChange>();
    prop.Add<AboveGround>();
}

bool CanFall(const Object& prop) {
    const auto* body = prop.Get<RigidBody>();
    // A body has the first word; only without one does cloth count.
    return body ? body->Constraints() != Freeze::Rotation : prop.GetBelow<YureManager>() != nullptr;
}

bool IsMovedByPhysics(const Object& prop) {
    if (const auto* body = prop.Get<RigidBody>()) return !body->IsKinematic();
    const auto* cloth = prop.GetBelow<YureManager>();
    return cloth && cloth->IsEnabled();
}

void SetItemPropsPhysics(Object& prop, bool bl) {
    if (!CanFall(prop)) return;
    if (auto* body = prop.Get<RigidBody>()) {
        body->SetKinematic(!bl);
        TellWalkers(prop);
        // A body at rest may be asleep and would hang in the air until something touched it.
        if (bl) body->WakeUp();
        if (auto* watch = prop.Get<CollisionChange>(); watch && bl) watch->ChangeDetection(true);
        if (bl) SetItemPropsCollision(prop, true); // or it would fall through the ground
    } else {
        prop.GetBelow<YureManager>()->SetEnabled(bl);
    }
}

bool HasSolidParts(const Object& prop) {
    return prop.Get<RigidBody>() && !SolidParts(prop).empty();
}

// A door that somebody walks through just now is solid all the same.
bool IsSolid(const Object& prop) {
    // An Opening answers for the whole prop; the colliders are asked only where there is none.
    if (const auto* door = prop.GetBelow<Opening>()) return door->IsSolid();
    return std::ranges::any_of(SolidParts(prop), &Collider::IsEnabled);
}

void SetItemPropsCollision(Object& prop, bool bl) {
    for (Collider* part : SolidParts(prop)) part->SetEnabled(bl);
    if (auto* door = prop.GetBelow<Opening>()) door->SetSolid(bl);
    TellWalkers(prop);
    // A moving body without solid parts would drop through the ground. Making the prop solid again
    // doesn't set it moving again.
    if (!bl && prop.Get<RigidBody>()) SetItemPropsPhysics(prop, false);
}

bool IsHitByCamera(const Object& prop) { return prop.Layer() != Layer::LooseProp; }

void SetItemPropsHitCamera(Object& prop, bool bl) {
    if (!prop.Get<RigidBody>()) return;
    prop.ForEach([&](Object& part) {
        // Seats and beds keep their layer, or people could no longer find them. IsHitByCamera
        // reads its answer back from the layer of the prop itself.
        if (part.IsActive() && !IsForPeople(part))
            part.SetLayer(bl ? Layer::Prop : Layer::LooseProp);
    });
}

// To be called after a prop has changed its place, size or solidity, so that the ways people walk
// are worked out afresh. Without a NavigationBuilder there is nothing to refresh.
void TellWalkers(const Object& prop) {
    if (auto* house = prop.GetBelow<HouseBreak>(Among::All)) house->BeMoved();
    if (prop.Get<NavigationArea>() && NavigationBuilder::instance)
        NavigationBuilder::instance->RefreshSoon();
}
