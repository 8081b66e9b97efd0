// Whoever holds something for a moment puts the tools of their work aside: the pencil waits, and
// the chopsticks.
#pragma once

#include "engine/objects/Object.h"

class FullHand : public ComponentOf<FullHand> {
public:
    static void Hold(Object& who, Object& thing); // it is in the right hand, for as long as it is
    static bool HasTools(const Object& who);
    void Frame() override;

private:
    Ref<Object> thing_;
};
