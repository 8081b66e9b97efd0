// Beside a gun: while the player aims, the view goes far ahead, and one looks through a tube.
#pragma once

#include "engine/objects/Object.h"

class Scope : public ComponentOf<Scope> {
public:
    void Created() override { tube_ = nullptr; } // a copy has its own
    void Frame() override;
    void Disabled() override { Show(false); } // put away

private:
    bool IsLookedThrough() const;
    void Show(bool on);

    Ref<Object> tube_; // on the screen
};
