// Tells the triggers around the player who comes and who goes.
#pragma once

#include "engine/objects/Object.h"

class PlayerTrigger;

class Visits : public ComponentOf<Visits> {
public:
    void Step() override;

private:
    struct Visit {
        Ref<PlayerTrigger> trigger;
        Ref<Object> player;
        bool operator==(const Visit&) const = default;
    };
    static std::vector<Visit> Now();
    bool MayDiffer(); // from what it was in the last step

    std::vector<Visit> visits_;
    Vec3 stoodAt_;
    int since_ = 0; // steps
};
