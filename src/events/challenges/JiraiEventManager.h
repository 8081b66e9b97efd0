// The vacant lot is full of prank bombs. Whoever has got rid of the last one is paid for it, and
// finds new ones there the next day.
#pragma once

#include "core/Manager.h"
#include "core/places/PlayerTrigger.h"

class JiraiEventManager : public ManagerOf<JiraiEventManager> {
public:
    std::vector<Ref<Object>> Jirais1;

    void CheckTrophy() const;
    bool IsCleared() const; // none is left of those that there were

    static const std::vector<NamedCall> kCalls;

private:
    void LayAnew();
};

// On each of them: it goes off under the player's feet, or when somebody hits it.
class JiraiEventCheck : public ComponentOf<JiraiEventCheck, PlayerTrigger> {
public:
    void Created() override;
    void Disabled() override;
    void Entered(Object& player) override;

private:
    void GoOff();
};
