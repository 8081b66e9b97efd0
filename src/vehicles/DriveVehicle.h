// Gets into the car beside somebody, drives it, and gets out where there is room.
#pragma once

#include "npc/Interruption.h"
#include "vehicles/Driver.h"

class VehicleController;

class DriveVehicle : public ComponentOf<DriveVehicle, SeatedDriver>, public Interrupter {
public:
    Ref<VehicleController> m_VehicleController; // in reach, or being driven

    // For everybody else: sits down at the wheel, and something else steers and uses the pedals.
    static DriveVehicle& SitAtWheel(Object& driver, Object& car);
    bool Keeps(const CharacterAI&) const override { return m_Active; }

    std::optional<int> CarSpeedInt() const override;
    bool Offers(std::string_view button) const override;

    bool CanStartAbility() override;
    bool CanStartAbility(Ability& other) override { return other.IsConcurrentAbility(); }
    bool Move() override;
    bool CanUseIK(AnimationLayer layer) override { return layer != AnimationLayer::Base; }

private:
    Object* Vehicle() const override;
    void ForgetVehicle() override { m_VehicleController = nullptr; }
    void Take(bool drives) override;
    bool IsOfThePolice() const override;
    std::string_view SeatedState() const override;
    std::vector<StandingRoom::Places> Beside() const override;

    Object& Car() const { return *Vehicle(); }
    void ThrowOutDriver();
    void Rob(Object& owner);
    void SwitchLamps(bool drives);

    bool isPlayersDrive_ = false; // to its end, also when somebody else is played by then
};
