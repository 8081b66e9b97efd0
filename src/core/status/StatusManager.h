// The window about one person: who they are, how they fare, and what they think of the player.
#pragma once

#include "core/choices/QuestionOf.h"

class CharacterStatus;

class StatusManager : public QuestionOf<StatusManager> {
public:
    void ShowStatus(Object& gobj, const BoundCall<>& then = {}); // then: after it has closed

    // Also of who is not here. Those who can be played have the names that the player gave them.
    static std::string GetPlayerNameFromIDnum(int cnum);

private:
    void Build(ui::Canvas& canvas) override;

    Ref<CharacterStatus> shown_;
};
