// At night a saucer hums over the rooftops, and its light wanders through the streets. It minds
// nobody until it is hit.
#pragma once

#include "core/Manager.h"
#include "events/kit/TimedEvent.h"

class UFOManager : public ManagerOf<UFOManager, TimedEvent> {
public:
    void Frame() override;

protected:
    const Plan& ItsPlan() const override;
    Routine CharacterShow() override;
    bool CharacterHide() override;
    void Won() override;

private:
    void EndFight();
};
