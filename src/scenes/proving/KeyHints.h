// Which keys lead the figure: on its feet, and while it sits or lies.
#pragma once

#include "engine/objects/Object.h"

class KeyHints : public ComponentOf<KeyHints> {
public:
    void Created() override;
    void Frame() override;
};
