// A pose that somebody keeps until told to stop. A character may have several, each with a name.
#pragma once

#include "actions/NamedStates.h"

class Generic : public ComponentOf<Generic, NamedStates> {
public:
    bool m_WaitForTransition = false;
    std::string GenericName; // by which the controller finds it

    void SetStateName(const std::string& StateName) { m_BaseStateName = GenericName = StateName; }
    const std::string& GetStateName() const { return m_BaseStateName; }
    void StopGenericAbility() { StopAbility(); }
    void StopGenericAbility(int id); // -1: whichever it is
    void StopGenericAbilityName(const std::string& gname);
    static const std::vector<NamedCall> kCalls;

    void AbilityStarted() override;
    void AbilityStopped() override;
    bool Move() override;
};
