/*
 * Keeps a list of holds on one body and, at each change, works out the body's state from the whole
 * list instead of undoing single changes. Take and LetGo edit the list and call Apply, which joins
 * the switches of the holds that are left and passes them to the parent, the rigid body, the
 * parts, the agent and the collision pairs in turn. The steps for parent, rigid body and parts
 * remember what they found at the first hold, and give it back once no hold asks for theirs.
 */
#include "kit/characters/HeldBody.h"

#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "kit/characters/AnimatorMonitor.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/abilities/Fall.h"
#include "kit/characters/ik/CharacterIK.h"

void HeldBody::Take(Object& body, Component& by, const Hold& hold) {
    auto* held = body.Get<HeldBody>();
    if (!held) held = &body.Add<HeldBody>();
    // A second Take by the same component replaces its first one and moves it to the end, so that
    // its parent counts as the newest.
    std::erase_if(held->holds_, [&](const Taken& each) { return each.by == &by; });
    Taken taken{by, hold.off, hold.parent, hold.parent != nullptr, hold.through, {}};
    taken.also.assign(hold.also.begin(), hold.also.end());
    held->holds_.push_back(std::move(taken));
    held->Apply();
}

void HeldBody::LetGo(Object& body, Component& by) {
    auto* held = body.Get<HeldBody>();
    // Letting go without a hold changes nothing, so it may be called twice.
    if (held && std::erase_if(held->holds_, [&](const Taken& each) { return each.by == &by; }))
        held->Apply();
}

Object* HeldBody::OwnParent(const Object& body) {
    const auto* held = body.Get<HeldBody>();
    return held && held->isMoved_ ? held->parent_.Get() : body.Parent();
}

// One shared bit is enough. A hold that only hangs the body on a parent has no bits and does not
// count here, even with the default mask.
bool HeldBody::IsHeld(const Object& body, uint32_t off) {
    const auto* held = body.Get<HeldBody>();
    return held && held->Off() & off;
}

// Nobody holds a copy, which stays where it was put.
void HeldBody::Created() {
    // isMoved_ is cleared before Apply, so that ApplyToParent does not send the copy to the old
    // parent. isBodyHeld_ stays as it is: a copy of a held body still has to go through StandUp.
    holds_.clear();
    isMoved_ = false;
    Apply();
}

void HeldBody::Disabled() {
    // Only a parent that is ending sends the body back. If the body alone is switched off, it goes
    // on hanging there.
    if (isMoved_ && object->Parent() && object->Parent()->IsEnding()) ComeOff();
}

void HeldBody::ComeOff() {
    object->SetParent(parent_.Get());
    object->Call("CameOff");
}

uint32_t HeldBody::Off() const {
    uint32_t off = 0;
    // A switch stays off until the last hold that names it is gone. Weight | Limbs (17) and Weight
    // | Shape (9) make 25; without the first, 9 is left: the limbs come back, the gravity doesn't.
    for (const Taken& each : holds_) off |= each.off;
    return off;
}

void HeldBody::Apply() {
    // A holder that ended without letting go loses its hold here, at the next change.
    std::erase_if(holds_, [](const Taken& each) { return !each.by; });
    const uint32_t off = Off();
    ApplyToParent();
    ApplyToBody(off);
    ApplyToParts(off);
    ApplyToAgent(off & Hold::Steps);
    ApplyToTouch();
}

void HeldBody::ApplyToParent() {
    // The newest hold whose parent still exists wins; if that one goes, the body moves to the
    // parent of the hold before it.
    const auto newest = std::find_if(holds_.rbegin(), holds_.rend(), [](const Taken& each) {
        return each.hasParent && each.parent;
    });
    if (newest == holds_.rend()) {
        // If somebody else has meanwhile put the body elsewhere, it stays there and no "CameOff"
        // is sent.
        if (std::exchange(isMoved_, false) && object->Parent() == on_.Get()) ComeOff();
        return;
    }
    // Noted only at the first move: with a second holder the current parent is already that of the
    // first.
    if (!std::exchange(isMoved_, true)) parent_ = object->Parent();
    on_ = newest->parent;
    if (object->Parent() != on_.Get()) object->SetParent(on_.Get());
}

void HeldBody::ApplyToBody(uint32_t off) {
    auto* body = object->Get<RigidBody>();
    if (!body) return;
    constexpr uint32_t kOfBody = Hold::Weight | Hold::Freedom | Hold::Physics;
    const bool isHeld = off & kOfBody;
    // Read only when the first such hold comes; later the body may be kinematic because of a hold.
    if (isHeld && !isBodyHeld_) wasKinematic_ = body->IsKinematic();
    if (!isHeld && isBodyHeld_) StandUp();
    isBodyHeld_ = isHeld;
    if (!isHeld) return;
    body->SetGravity(!(off & Hold::Weight));
    body->SetConstraints(off & Hold::Freedom ? Freeze::All : Freeze::Rotation);
    body->SetKinematic(off & Hold::Physics || wasKinematic_);
}

// A body with a controller is never left kinematic, whatever it was before. Of its angles only the
// heading stays, so that somebody who lay is upright again.
void HeldBody::StandUp() {
    auto* body = object->Get<RigidBody>();
    const bool hasController = object->Get<CharacterController>();
    body->SetKinematic(wasKinematic_ && !hasController);
    body->SetGravity(true);
    body->SetConstraints(Freeze::Rotation);
    if (!body->IsKinematic()) body->SetVelocity({});
    object->SetAngles({0, object->Angles().y, 0});
}

std::vector<Component*> HeldBody::PartsOff(uint32_t off) const {
    std::vector<Component*> parts;
    const auto add = [&](uint32_t bit, Component* part) {
        if (off & bit && part) parts.push_back(part);
    };
    auto* controller = object->Get<CharacterController>();
    add(Hold::Limbs, object->Get<CharacterIK>());
    add(Hold::Falling, object->Get<Fall>());
    add(Hold::Control, controller);
    add(Hold::Choice, object->Get<AnimatorMonitor>());
    add(Hold::Clips, object->GetBelow<Animator>(Among::All));
    add(Hold::Navigation, object->Get<NavAgent>());
    if (controller) {
        add(Hold::Shape, controller->m_CapsuleCollider.Get());
        for (const Ref<Collider>& linked : controller->m_LinkedColliders)
            add(Hold::Shape, linked.Get());
    }
    for (const Taken& each : holds_)
        for (const Ref<Component>& part : each.also)
            if (part) parts.push_back(part.Get());
    return parts;
}

void HeldBody::ApplyToParts(uint32_t off) {
    const std::vector<Component*> parts = PartsOff(off);
    const std::vector<Switched> before = std::exchange(switched_, {});
    // Parts that stay off keep their old record, since asking them again would find them off.
    // Those that no hold names any more come back on only if they were on before.
    for (const Switched& each : before) {
        if (!each.component) continue;
        if (std::ranges::find(parts, each.component.Get()) != parts.end())
            switched_.push_back(each);
        else if (each.wasOn)
            each.component->SetEnabled(true);
    }
    for (Component* part : parts) {
        // The same part may be listed twice, by a bit and by a hold's own list. The second time it
        // is already off and must not be recorded so.
        if (std::ranges::find(switched_, part, &Switched::component) == switched_.end())
            switched_.push_back({*part, part->IsEnabled()});
        part->SetEnabled(false);
    }
}

// Afterwards it walks on as fast as it came.
void HeldBody::ApplyToAgent(bool isCarried) {
    auto* agent = object->Get<NavAgent>();
    // Goes on only when the state changes, so that a further hold does not touch the agent or the
    // velocity.
    if (!agent || std::exchange(isCarried_, isCarried) == isCarried) return;
    agent->MovesObject = agent->TurnsObject = isCarried;
    auto* controller = object->Get<CharacterController>();
    if (!isCarried && controller && controller->IsEnabled())
        controller->SetVelocity(agent->HasPath() ? agent->Velocity() : Vec3{});
}

// A thing may have several who pass through it: each of them ends its own pairs alone.
void HeldBody::ApplyToTouch() {
    Physics& physics = Game::Instance().physics;
    const std::vector<Pair> before = std::exchange(passing_, {});
    for (const Taken& each : holds_)
        if (each.through)
            for (Collider* own : object->GetAllBelow<Collider>(Among::All))
                for (Collider* thing : each.through->GetAllBelow<Collider>())
                    passing_.emplace_back(own, thing);
    const auto ignore = [&](const std::vector<Pair>& pairs, bool on) {
        for (const auto& [own, thing] : pairs)
            if (own && thing) physics.IgnorePair(*own, *thing, on);
    };
    // The old pairs end before the new ones begin, so that a pair in both lists is ignored
    // afterwards.
    ignore(before, false);
    ignore(passing_, true);
}
