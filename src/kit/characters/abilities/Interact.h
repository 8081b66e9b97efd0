// Uses an Interactable.
#pragma once

#include "kit/characters/abilities/ReachFor.h"

class Interact : public ComponentOf<Interact, ReachFor> {
public:
    bool MoveToObjectPoint = false; // else from where it stands

    Interact();

protected:
    bool IsMeant(Object& thing) override;
    void Handle(Object& thing) override;
    bool GoesThere(Object& thing) override;
};
