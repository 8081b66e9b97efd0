// Where children play nobody fights: the player's weapon is put away, and a line says why. The
// controls do not offer blows there.
#pragma once

#include "core/places/PlayerTrigger.h"

class PeacefulPlace : public ComponentOf<PeacefulPlace, PlayerTrigger> {
public:
    void Entered(Object&) override { isTold_ = false; }
    void Stays(Object& player) override;

private:
    bool isTold_ = false; // once a visit
};
