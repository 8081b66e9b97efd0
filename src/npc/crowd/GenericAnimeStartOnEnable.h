// On the looks of somebody who is always at the same thing: they begin as the player first sees
// them.
#pragma once

#include "engine/objects/Object.h"

class GenericAnimeStartOnEnable : public ComponentOf<GenericAnimeStartOnEnable> {
public:
    std::string BaseAnimeName, UpperAnimeName; // states; an empty one leaves the layer to others

    void Seen() override;
};
