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

    struct Shared {
        float seconds = 0; // since it last counted
        int day = -1;      // on which they last came closer by it
    };
    std::map<std::pair<int, const char*>, Shared> shared_; // with whom, and what
};
