// Whoever holds something for a moment puts aside what else is in that hand: the pencil waits, and
// the umbrella. A tool that comes into the hand later takes its place. Whoever sits down meanwhile,
// draws a toy weapon or needs both hands puts it aside for as long.
#pragma once

#include "engine/objects/Object.h"

class FullHand : public ComponentOf<FullHand> {
public:
    static void Hold(Object& who, Object& thing); // it is in the right hand, for as long as it is
    static bool IsFull(const Object& who);
    static bool HasTools(const Object& who);
    void Frame() override;
    void PutAway();
    static inline const std::vector<NamedCall> kCalls = {{"ClockJumped", &FullHand::PutAway}};

private:
    bool IsHeld() const;
    bool HasNewTool() const;

    Ref<Object> thing_;
    bool isTaken_ = false; // the arms have come to rest with it
};
