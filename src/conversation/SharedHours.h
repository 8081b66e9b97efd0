// Notices whom the player spends time with: who eats beside them, shares a lesson or a club with
// them, or comes along. After a while it is something that the two have done together.
#pragma once

#include "core/Manager.h"

#include <map>

class CharacterStatus;

class SharedHours : public ManagerOf<SharedHours> {
public:
    void Started() override;

private:
    void Look();
    void Note(CharacterStatus& who);

    struct Spent {
        float seconds = 0;
        double last = 0; // second of the game
    };
    std::map<std::pair<int, const char*>, Spent> spent_; // with whom, and on what
};
