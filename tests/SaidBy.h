// What somebody's speech bubble says just now; or nothing.
#pragma once

#include "core/SystemManager.h"
#include "core/messages/Bubbles.h"

inline std::string SaidBy(const Object& who) {
    for (const ChatHP_UI& bubble : System().bubbles->chatUI)
        if (!bubble.IsFree() && bubble.m_Character.Get() == &who) return bubble.ChatText;
    return "";
}
