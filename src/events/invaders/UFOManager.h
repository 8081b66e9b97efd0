// At night a saucer hums over the rooftops, from one quarter to another, and its light wanders
// through the streets. It minds nobody until it is hit.
#pragma once

#include "core/Manager.h"
#include "events/invaders/Waves.h"
#include "events/kit/TimedEvent.h"

#include <array>

class UFOManager : public ManagerOf<UFOManager, TimedEvent> {
public:
    void Frame() override;

protected:
    const Plan& ItsPlan() const override;
    Routine CharacterShow() override;
    bool CharacterHide() override;
    void Won() override;

private:
    Vec3 DrawWay(); // where it begins
    void EndFight();

    std::vector<Vec3> way_; // from there
    std::array<Waves, 2> waves_;
};
