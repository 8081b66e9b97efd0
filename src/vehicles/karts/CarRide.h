// Gets onto a go-kart, and off again.
#pragma once

#include "vehicles/Driver.h"
#include "vehicles/karts/PlayerCar.h"

// Fills in for karts what SeatedDriver asks of a vehicle: which one is meant, how it is taken and
// let go, and how one sits in it. A single reference carries the chosen kart from one call to the
// next.
class CarRide : public ComponentOf<CarRide, SeatedDriver> {
public:
    Ref<CarRideableObject> m_CarRideableObject; // in reach, or being driven

    CarRide();
    std::optional<int> CarSpeedInt() const override;

    using SeatedDriver::CanStartAbility;
    bool CanStartAbility() override;

private:
    Object* Vehicle() const override;
    void ForgetVehicle() override { m_CarRideableObject = nullptr; }
    void Take(bool drives) override;
    bool IsOfThePolice() const override { return false; }
    std::string_view SeatedState() const override { return "Drive.drive_sports"; }
    std::vector<StandingRoom::Places> Beside() const override;
};
