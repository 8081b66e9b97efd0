// In front of somebody who is hard to face, such as behind a counter: whoever stands here can talk
// to them.
#pragma once

#include "core/places/PlayerTrigger.h"

class TalkAreaTrigger : public ComponentOf<TalkAreaTrigger, PlayerTrigger> {
public:
    Ref<Object> TCharacter;

    static void AddTo(Object& keeper); // as deep as a counter

    void Entered(Object& player) override;
    void Left(Object& player) override;
};
