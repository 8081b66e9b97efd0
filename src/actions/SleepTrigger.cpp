#include "actions/SleepTrigger.h"

#include "actions/Sleep.h"
#include "actions/SleepObject.h"

void SleepTrigger::Created() {
    if (!m_SleepObject) m_SleepObject = object->Get<SleepObject>();
}

void SleepTrigger::Stays(Object& player) {
    auto* sleep = player.Get<Sleep>();
    if (sleep && m_SleepObject && !sleep->m_Active && !sleep->m_SleepEventObject)
        sleep->SetSleepObject(m_SleepObject.Get());
}

void SleepTrigger::Left(Object& player) {
    auto* sleep = player.Get<Sleep>();
    if (sleep && !sleep->m_Active && sleep->m_SleepEventObject == m_SleepObject)
        sleep->SetSleepObject(nullptr);
}
