// The shaft of a lift. Nobody is left in it: whoever neither rides nor waits in the open car stands
// before the nearest landing soon after.
#pragma once

#include "world/lift/EV.h"

class EVshaft : public ComponentOf<EVshaft> {
public:
    Ref<EV> ev;
    std::string Volume; // of the town's plan

    void Started() override;

private:
    void LetOut();
    bool IsLost(const Object& who) const;
    const EVdoor& NearestLanding(const Object& who) const;
};
