// Where there is no room for what somebody has in hand, or the hand holds on to something, it is
// put aside; but in the studio everything is seen. While it is in hand, the pencil or the
// chopsticks wait.
#pragma once

#include "engine/objects/Object.h"
#include "kit/characters/ik/CharacterIK.h"

class PutAside : public ComponentOf<PutAside> {
public:
    static void Begin(Object& who);

    void Frame() override;

private:
    bool HasRoom(Limb hand) const;
    void Look(Limb limb, const Object* hand, bool& isAside);

    bool isLeftAside_ = false, isRightAside_ = false;
};
