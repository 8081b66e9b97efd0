// Who fights the player just now. A fight has music of its own.
#pragma once

#include "core/Manager.h"

class Battles : public ManagerOf<Battles> {
public:
    int BattleCnt = 0;

    void Started() override;

private:
    void Count();
};
