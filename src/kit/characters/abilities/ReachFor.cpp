/*
 * Runs the sequence that reaching for things has in common: find, approach, handle, finish.
 * CanStartAbility remembers what Find chose; AbilityStarted lets GoesThere begin a walk or calls
 * InPosition at once; from then on Move counts the seconds until Handle. Derived classes say what
 * is meant, what is done and whether to walk.
 */
#include "kit/characters/abilities/ReachFor.h"

#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "kit/characters/CharacterController.h"

ReachFor::ReachFor() {
    m_InputName = "Action";
    m_StartType = AbilityStartType::ButtonDown;
    m_StopType = AbilityStopType::Automatic;
}

// The nearest one, of those in front.
Object* ReachFor::Find() {
    const float size = object->WorldScale().y, reach = Reach * size;
    const Vec3 middle = object->Position() + object->Forward() * (reach / 2);
    Object* nearest = nullptr;
    float least = reach;
    // With a Reach of 1.1 at size 1, the centre is 0.55 ahead and 0.55 up, and the radius 1.1.
    for (Collider* collider : Game::Instance().physics.OverlapSphere(
             middle + Vec3{0, reach / 2, 0}, reach, {.triggers = true, .ignore = object.Get()})) {
        // The collider may sit on a part of the thing, so its parents are asked in turn.
        Object* thing = collider->object.Get();
        while (thing && !IsMeant(*thing)) thing = thing->Parent();
        if (!thing) continue;
        const Vec3 way = thing->Position() - middle;
        // Height does not count, and a thing whose own position is too far off is left out even if
        // its collider touches the sphere.
        const float far = Length(Level(way));
        if (far < least) nearest = thing, least = far;
    }
    return nearest;
}

bool ReachFor::CanStartAbility() {
    if (!m_Controller || !m_Controller->m_Grounded) return false;
    thing_ = Find();
    return bool(thing_);
}

void ReachFor::AbilityStarted() {
    seconds_ = 0;
    isDone_ = isInPosition_ = false;
    m_Controller->StopMovement();
    if (!thing_) thing_ = Find(); // started without asking
    // If GoesThere agrees, InPosition comes later, at the end of the walk. With nothing found the
    // gesture still plays, but Handle is not called.
    if (!thing_ || !GoesThere(*thing_)) InPosition();
    Ability::AbilityStarted();
}

void ReachFor::InPosition() {
    isInPosition_ = true;
    ShowState();
}

bool ReachFor::Move() {
    // On the way the controller does the moving. The clock stands still, so CanStopAbility cannot
    // end it early.
    if (!isInPosition_) return true;
    seconds_ += Game::Instance().time.StepSeconds;
    if (!isDone_ && seconds_ >= m_HandleSeconds) {
        isDone_ = true;
        if (thing_) Handle(*thing_);
    }
    return false;
}

std::string_view ReachFor::GetDestinationState(AnimationLayer layer) {
    const bool isOfBody = layer <= AnimationLayer::RightArm;
    return isInPosition_ && isOfBody ? std::string_view(m_StateName) : std::string_view();
}
