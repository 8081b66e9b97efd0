// Who has the player's controls just now, or slows time down: windows, mostly.
#pragma once

#include "engine/objects/Component.h"

#include <algorithm>
#include <vector>

class Holds {
public:
    void Begin(Component& by, float speed, bool takesControls) {
        End(by);
        holds_.push_back({by, speed, takesControls});
    }
    void End(const Component& by) {
        std::erase_if(holds_, [&](const Hold& each) { return each.by.Get() == &by; });
    }
    bool ForgetGone() { // true if there were any
        return std::erase_if(holds_, [](const Hold& each) { return !each.by; });
    }

    bool TakeControls() const { return std::ranges::any_of(holds_, &Hold::takesControls); }
    float Speed() const { // of time: the slowest counts
        float speed = 1;
        for (const Hold& each : holds_) speed = std::min(speed, each.speed);
        return speed;
    }

private:
    struct Hold {
        Ref<Component> by;
        float speed;
        bool takesControls;
    };
    std::vector<Hold> holds_;
};
