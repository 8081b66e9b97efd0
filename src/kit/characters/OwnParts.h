// What somebody wears and holds. Whoever hangs in their arms is below them, too, with things of
// their own.
//   if (const Kaban* bag = OwnPart<Kaban>(*girl)) ...
#pragma once

#include "kit/characters/CharacterController.h"

#include <algorithm>

template <class T> std::vector<T*> OwnParts(const Object& who, Among among = Among::All) {
    std::vector<T*> parts = who.GetAllBelow<T>(among);
    const auto* own = who.Get<CharacterController>();
    std::erase_if(parts, [&](const T* part) {
        return part->object->template GetAbove<CharacterController>(Among::All) != own;
    });
    return parts;
}

template <class T> T* OwnPart(const Object& who, Among among = Among::All) {
    const std::vector<T*> parts = OwnParts<T>(who, among);
    return parts.empty() ? nullptr : parts.front();
}
