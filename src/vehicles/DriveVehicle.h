// Gets into the car beside somebody, drives it, and gets out where there is room.
#pragma once

#include "actions/Aboard.h"

class VehicleController;

class DriveVehicle : public ComponentOf<DriveVehicle, Aboard> {
public:
    Ref<VehicleController> m_VehicleController; // in reach, or being driven

    DriveVehicle();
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
    bool CanStartAbility(Ability& other) override { return other.IsConcurrentAbility(); }
    void AbilityStarted() override;
    void AbilityStopped() override;
    bool Move() override;
    std::string_view GetDestinationState(AnimationLayer layer) override;
    bool CanHaveItemEquipped() override { return false; }
    bool CanUseIK(AnimationLayer layer) override { return layer != AnimationLayer::Base; }

private:
    const Object* Point() const override;
    std::vector<StandingRoom::Places> Beside() const override;
    Hold HoldOn() const override;

    bool SuitsTheSeat() const;
    Object& Car() const;
    void TakeTheWheel(bool drives);
    void SwitchLamps(bool drives);
    void CallThePolice() const;
};
