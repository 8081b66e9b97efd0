// The one thing that the action button does just now: a spot's, or else an ability's.
#pragma once

#include "core/controls/ActionSpot.h"

class ActionPrompts : public ComponentOf<ActionPrompts> {
public:
    std::vector<Ref<Object>> HideUIsList; // marks over switches: clean pictures are without

    void Offer(ActionSpot& spot); // until it is out of reach
    std::string Label() const;    // a key of the texts; empty if there is nothing to do

    void Advance();

private:
    ActionSpot* ChosenSpot() const;

    std::vector<Ref<ActionSpot>> spots_; // the one entered last comes last
};
