/*
 * Offers its bed to the player's Sleep while a place is free, and withdraws that offer when the
 * player leaves. A stretcher does so only while the player carries somebody limp.
 */
#include "actions/SleepTrigger.h"

#include "actions/Carry.h"
#include "actions/Sleep.h"
#include "actions/SleepObject.h"

void SleepTrigger::Created() {
    if (!m_SleepObject) m_SleepObject = object->Get<SleepObject>();
}

// Between two beds one lies down in the nearer one.
void SleepTrigger::Stays(Object& player) {
    auto* sleep = player.Get<Sleep>();
    const auto* carry = player.Get<Carry>();
    // Once the carried one is gone, an earlier offer is withdrawn although the player still stands
    // here.
    if (IsStretcher && !(carry && carry->IsSomebodyLimp())) return Left(player);
    if (!sleep || sleep->m_Active || !m_SleepObject || !m_SleepObject->CanSleep()) return;
    const auto away = [&](const SleepObject& bed) {
        return Distance(bed.object->Position(), player.Position());
    };
    const SleepObject* other = sleep->m_SleepEventObject.Get();
    // A bed 1.2 m away replaces one at 1.5 m; at equal distance the earlier offer stays, unless
    // that bed is full.
    if (!other || !other->CanSleep() || away(*m_SleepObject) < away(*other))
        sleep->SetSleepObject(m_SleepObject.Get());
}

void SleepTrigger::Left(Object& player) {
    auto* sleep = player.Get<Sleep>();
    if (sleep && !sleep->m_Active && sleep->m_SleepEventObject == m_SleepObject)
        sleep->SetSleepObject(nullptr);
}
