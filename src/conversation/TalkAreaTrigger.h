// In front of somebody who is hard to face, such as behind a counter: whoever stands here can talk
// to them.
#pragma once

#include "engine/objects/Object.h"

class TalkAreaTrigger : public ComponentOf<TalkAreaTrigger> {
public:
    Ref<Object> TCharacter;

    void TriggerEnter(Collider& other) override;
    void TriggerExit(Collider& other) override;
};
