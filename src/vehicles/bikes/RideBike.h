// Rides the motorbike beside somebody, and gets off where there is room. Whoever takes one that
// lies on the ground picks it up.
#pragma once

#include "actions/Aboard.h"

class BikeControl;

class RideBike : public ComponentOf<RideBike, Aboard> {
public:
    Ref<BikeControl> m_BikeController; // in reach, or being ridden

    RideBike();
    std::optional<Layout> Buttons() const override { return Layout::Car; }
    std::optional<int> CarSpeedInt() const override;
    bool Offers(std::string_view button) const override;
    void ShowView(Cameras& cameras) override;
    bool IsAway() const override { return true; }
    bool IsAtRest() const override { return false; }
    SitObject* SeatsForCompanions() const override;
    void PlayerLeaves() override { StopAbility(true); }

    bool ShouldIgnorePriority() const override { return true; } // also for who crouches
    using Ability::CanStartAbility;
    bool CanStartAbility() override;
    bool CanStartAbility(Ability&) override { return false; } // both hands are on the bar
    void AbilityStarted() override;
    void AbilityStopped() override;
    bool Move() override;
    std::string_view GetDestinationState(AnimationLayer layer) override;
    bool CanHaveItemEquipped() override { return false; }

private:
    const Object* Point() const override;
    std::vector<StandingRoom::Places> Beside() const override;
    Hold HoldOn() const override;

    bool SuitsTheSeat() const;
    bool IsPoliceBike() const;
    void TakeTheBar(bool rides);
    void SwitchLamps(bool rides);
    void CallThePolice() const;
};
