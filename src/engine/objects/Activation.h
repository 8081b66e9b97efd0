// Switches a tree of objects on or off. Callbacks may change or destroy any of it meanwhile.
#pragma once

#include "engine/objects/Object.h"

class Activation {
public:
    // Brings the tree below (and with) the object up to date with the flags above it.
    static void Refresh(Object& object) { RefreshAll({object}); }
    static void RefreshAll(const std::vector<Ref<Object>>& objects);
    static void Attached(Component& component); // to an object that may be active
    static void SwitchTo(Component& component, bool running);
    static void Finish(Object& object); // switches off, then tells everybody of the end
    static void Finish(Component& component);
    // Another number whenever any object has got or lost a component.
    static uint32_t Edition() { return edition_; }
    static void Renew() { ++edition_; }

private:
    static void Create(Component& component);
    static bool ShouldBeActive(const Object& object);

    static inline uint32_t edition_ = 0;
};
