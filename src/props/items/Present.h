// A gift on its way: the giver's clip tells when it changes hands. If that is cut short, the taker
// has it all the same.
#pragma once

#include "engine/objects/Object.h"
#include "props/PropType.h"

class Present : public ComponentOf<Present> {
public:
    static void HoldOut(Object& giver, Object& taker, PropType gift);

    void GiveEnd();
    void Frame() override;
    static const std::vector<NamedCall> kCalls;

private:
    Ref<Object> gift_, taker_, held_; // the last one: by the taker
    PropType type_ = PropType::None;
};
