// Rides the motorbike beside somebody, and gets off where there is room. Whoever takes one that
// lies on the ground picks it up.
#pragma once

#include "vehicles/Driver.h"

class BikeControl;

class RideBike : public ComponentOf<RideBike, SeatedDriver> {
public:
    Ref<BikeControl> m_BikeController; // in reach, or being ridden

    RideBike();
    std::optional<int> CarSpeedInt() const override;
    bool Offers(std::string_view button) const override;

    using Driver::CanStartAbility;
    bool CanStartAbility() override;

private:
    Object* Vehicle() const override;
    void ForgetVehicle() override { m_BikeController = nullptr; }
    void Take(bool rides) override;
    bool IsOfThePolice() const override;
    std::string_view SeatedState() const override;
    std::vector<StandingRoom::Places> Beside() const override;

    void SwitchLamps(bool rides);
};
