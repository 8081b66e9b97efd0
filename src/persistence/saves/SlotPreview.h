// What the player sees of a slot before choosing it.
#pragma once

#include "characters/CharacterRecord.h"
#include "core/start/LoadGameManager.h"

struct SlotPreview {
    enum class State { Empty, Saved, Unreadable };
    State state = State::Empty;
    std::vector<CharacterRecord> people; // the girl, then the boy, as far as they can be read
    int day = 0;                         // that have passed
    int played = LoadGameManager::kGirl; // as it was saved
    std::string why;                     // it is unreadable, in the player's language
};

SlotPreview PreviewOf(int slot);
