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

    std::map<std::pair<int, const char*>, float> spent_; // seconds: with whom, and on what
};
