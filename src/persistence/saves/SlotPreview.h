// What the player sees of a slot before choosing it.
#pragma once

#include "characters/CharacterRecord.h"

struct SlotPreview {
    enum class State { Empty, Saved, Unreadable };
    State state = State::Empty;
    std::vector<CharacterRecord> people; // the girl, then the boy
    int day = 0;                         // that have passed
};

inline SlotPreview PreviewOf(int /*slot*/) { return {}; }
