// Handles something in front of it: goes there if need be, reaches out, and ends with its state.
#pragma once

#include "kit/characters/abilities/Ability.h"

class ReachFor : public ComponentOf<ReachFor, Ability> {
public:
    std::string m_StateName;
    float m_HandleSeconds = 0.5f, m_StateSeconds = 1; // when it happens, and when it is over
    float Reach = 1.1f;                               // metres, of an adult

    ReachFor();
    bool CanStartAbility() override;
    void AbilityStarted() override;
    void InPosition() override;
    bool Move() override;
    bool CanStopAbility() override { return seconds_ >= m_StateSeconds; }
    std::string_view GetDestinationState(AnimationLayer layer) override;
    using Ability::CanStartAbility;

protected:
    virtual bool IsMeant(Object&) { return false; } // has such a thing on it?
    virtual void Handle(Object&) {}
    virtual bool GoesThere(Object&) { return false; } // by MoveToTarget; else it begins at once

private:
    Object* Find();

    Ref<Object> thing_;
    float seconds_ = 0;
    bool isInPosition_ = false, isDone_ = false;
};
