// A room for girls or for boys alone. Anybody else is shown out in a friendly way, and whoever the
// player brings along by the hand waits outside.
#pragma once

#include "core/places/PlayerTrigger.h"

class ReservedRoom : public ComponentOf<ReservedRoom, PlayerTrigger> {
public:
    int Sex = 0;      // as the sign says
    Ref<Object> Door; // in front of it

    void Entered(Object& player) override;

private:
    bool IsFor(const Object& who) const;
};
