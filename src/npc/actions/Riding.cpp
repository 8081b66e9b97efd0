// On the horses of the riding club.
#include "events/riding/RidingClubManager.h"
#include "npc/CharacterAI.h"
#include "npc/actions/Steps.h"
#include "vehicles/horses/Ride.h"
#include "vehicles/horses/RideableObject.h"

namespace {

// Where there is no club, and for whoever rides already.
bool HasNoNeed(const Ride* ride) {
    return !ride || ride->m_Active || !RidingClubManager::Instance();
}

// None as long as all are ridden.
RideableObject* FreeHorseFor(Ride& ride) {
    const Ref<RideableObject>& given = ride.m_RideableEventObject;
    if (!given || given->isRiding)
        ride.SetRideableObject(RidingClubManager::Instance()->SearchHorse());
    return ride.m_RideableEventObject.Get();
}

} // namespace

// What it wants there is queued, and waits until it has arrived.
Then SearchHorse(CharacterAI& ai) {
    auto* ride = ai.object->Get<Ride>();
    if (HasNoNeed(ride)) return Then::GoOn;
    const RideableObject* horse = FreeHorseFor(*ride);
    if (!horse) return Then::Stay;
    ai.isActionMode = ActionMode::None;
    ai.SetRoute(*horse->object);
    ai.Patrol = true;
    ai.ChangeMoveMode(MoveMode::Goto);
    return Then::Stay;
}

Then RideHorse(CharacterAI& ai) {
    auto* ride = ai.object->Get<Ride>();
    if (HasNoNeed(ride)) return Then::GoOn;
    if (FreeHorseFor(*ride)) ride->StartAbility();
    return ride->m_Active ? Then::GoOn : Then::Stay;
}

void Dismount(CharacterAI& ai, bool atOnce) {
    auto* ride = ai.object->Get<Ride>();
    if (ride && ride->m_Active) ride->StopAbility(atOnce);
}
