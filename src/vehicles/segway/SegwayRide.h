// Steps onto a segway, and off again.
#pragma once

#include "actions/Aboard.h"

class SegwayController;

class SegwayRide : public ComponentOf<SegwayRide, Aboard> {
public:
    Ref<SegwayController> m_SegwayController; // in reach, or ridden

    SegwayRide();
    std::optional<Layout> Buttons() const override { return Layout::Segway; }
    bool IsAway() const override { return true; }
    bool IsAtRest() const override { return false; }
    void PlayerLeaves() override { StopAbility(true); }

    bool ShouldIgnorePriority() const override { return true; } // also for who crouches
    using Ability::CanStartAbility;
    bool CanStartAbility() override;
    bool CanStartAbility(Ability&) override { return false; } // both hands are on the bar
    void AbilityStarted() override;
    void AbilityStopped() override;
    std::string_view GetDestinationState(AnimationLayer layer) override;
    bool CanHaveItemEquipped() override { return false; }
    bool CanUseIK(AnimationLayer layer) override { return layer != AnimationLayer::Base; }

private:
    const Object* Point() const override;
    std::vector<StandingRoom::Places> Beside() const override;
    Hold HoldOn() const override;
    void HoldBar(bool on);

    double steppedOff_ = -1;
};
