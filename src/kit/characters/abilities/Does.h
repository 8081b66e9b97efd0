// Whether one of somebody's abilities is active: if (Does<Fly>(player)) ...
#pragma once

#include "engine/objects/Object.h"

template <class T> bool Does(const Object& who) {
    const auto* ability = who.Get<T>();
    return ability && ability->m_Active;
}
