// A shop's own patience: whoever damages it has its clerks to deal with, once a day.
#pragma once

#include "kit/characters/Health.h"

class ShopDestroyTrigger : public ComponentOf<ShopDestroyTrigger, Health> {
public:
    std::vector<Ref<Object>> Clerk;

    static const std::vector<NamedCall> kCalls;
    void Damage(const Hit& hit) override; // the shop takes none

private:
    void MindAgain() { SetEnabled(true); }
};
