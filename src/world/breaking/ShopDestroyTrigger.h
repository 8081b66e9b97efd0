// A shop's own patience: whoever damages it has its clerks to deal with, once.
#pragma once

#include "kit/characters/Health.h"

class ShopDestroyTrigger : public ComponentOf<ShopDestroyTrigger, Health> {
public:
    std::vector<Ref<Object>> Clerk;

    void Damage(const Hit& hit) override; // the shop takes none
};
