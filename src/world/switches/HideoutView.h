// On a trigger round the gang's hideout: while the view is inside, its music plays and its things
// are there. From outside they would hang in the sky, so a cloud is in their place.
#pragma once

#include "engine/objects/Object.h"

class HideoutView : public ComponentOf<HideoutView> {
public:
    Ref<Object> Inside, Outside;

    void TriggerEnter(Collider& other) override { Note(other, true); }
    void TriggerExit(Collider& other) override { Note(other, false); }

private:
    void Note(const Collider& other, bool isInside) const;
};
