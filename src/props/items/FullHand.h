// Whoever holds something for a moment puts aside what else is in that hand: the pencil waits, and
// the umbrella.
#pragma once

#include "engine/objects/Object.h"

class FullHand : public ComponentOf<FullHand> {
public:
    static void Hold(Object& who, Object& thing); // it is in the right hand, for as long as it is
    static bool IsFull(const Object& who);
    static bool HasTools(const Object& who);
    void Frame() override;

private:
    Ref<Object> thing_;
};
