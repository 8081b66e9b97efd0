// Two skeletons, one of silver and one of gold, look for a coin in the waterway. They rise when the
// player first wades in, whatever the hour.
#pragma once

#include "core/Manager.h"
#include "events/kit/TimedEvent.h"

class SuiroGaikotuManager : public ManagerOf<SuiroGaikotuManager, TimedEvent> {
public:
    std::vector<Ref<Object>> HoneoTrms; // of the silver one, and of the gold one

protected:
    const Plan& ItsPlan() const override;
    bool MayBegin() const override { return !Clear; }
    Routine CharacterShow() override;
    void Won() override;
};
