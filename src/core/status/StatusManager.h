// The window about one person: who they are, how they fare, and what they think of the player.
#pragma once

#include "core/canvas/CanvasOf.h"

#include <functional>

class CharacterStatus;

class StatusManager : public CanvasOf<StatusManager> {
public:
    void ShowStatus(Object& gobj, std::function<void()> then = {}); // then: after it has closed

    // Also of who is not here. Those who can be played have the names that the player gave them.
    static std::string GetPlayerNameFromIDnum(int cnum);

    void Frame() override;

private:
    void Build(ui::Canvas& canvas) override;

    Ref<CharacterStatus> shown_;
    std::function<void()> then_;
};
