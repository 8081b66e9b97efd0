// A turret with somebody to blame, whose shots may look for their own targets.
#pragma once

#include "kit/characters/items/SimpleTurret.h"

class ToyTurret : public ComponentOf<ToyTurret, SimpleTurret> {
public:
    std::string SeekTag = "Enemy"; // whom seeking shots are after
    bool FriendlyFire = false;     // shots hurt the turret's own side, too

    void Created() override;

protected:
    void Fired(Projectile& shot) override;
};
