// A ring round somebody in which they notice the player coming. It measures instead of touching: in
// a full corridor everybody's rings would touch everybody.
#pragma once

#include "engine/objects/Object.h"

class CharacterAI_SubTrigger : public ComponentOf<CharacterAI_SubTrigger> {
public:
    enum class TriggerType { Small, Middle }; // shows what it thinks of the player; looks up

    TriggerType triggerType = TriggerType::Middle;

    void Created() override;

private:
    void Look();
    bool IsPlayerInside() const;

    bool isInside_ = false; // the last time it looked
};
