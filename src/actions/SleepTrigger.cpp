#include "actions/SleepTrigger.h"

#include "actions/PlayersAbility.h"
#include "actions/Sleep.h"
#include "actions/SleepObject.h"

void SleepTrigger::Created() {
    if (!m_SleepObject) m_SleepObject = object->Get<SleepObject>();
}

void SleepTrigger::TriggerStay(Collider& other) {
    auto* sleep = PlayersAbility<Sleep>(other);
    if (sleep && m_SleepObject && !sleep->m_Active && !sleep->m_SleepEventObject)
        sleep->SetSleepObject(m_SleepObject.Get());
}

void SleepTrigger::TriggerExit(Collider& other) {
    auto* sleep = PlayersAbility<Sleep>(other);
    if (sleep && !sleep->m_Active && sleep->m_SleepEventObject == m_SleepObject)
        sleep->SetSleepObject(nullptr);
}
