// The played character looks at whoever is nearest, if the player wants that.
#pragma once

#include "engine/objects/Object.h"

class LookAtIK;

class LookAtNearCharacter : public ComponentOf<LookAtNearCharacter> {
public:
    void Frame() override;

private:
    bool IsWanted() const;
    void LookAround();

    Ref<LookAtIK> look_; // while it is ours
};
