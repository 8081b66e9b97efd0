// What people say, over their heads.
#pragma once

#include "engine/objects/Object.h"

class Bubbles : public ComponentOf<Bubbles> {
public:
    // Seen while the player is within the distance. Without an anchor it is over the head.
    void ChatNewText(Object* /*chara*/, const std::string& /*mes*/, float /*offsetY*/ = 0.22f,
                     float /*distance*/ = 4, float /*ChatVisibleTime*/ = 5,
                     Object* /*Ctrm*/ = nullptr) {}
};
