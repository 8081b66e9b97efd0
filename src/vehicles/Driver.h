// What all have in common who drive or ride something on wheels.
#pragma once

#include "actions/Aboard.h"

// The action button gets on and off; both hands are on the bar.
class Driver : public Aboard {
public:
    Driver();
    bool IsAway() const override { return true; }
    bool IsAtRest() const override { return false; }
    void PlayerLeaves() override { StopAbility(true); }

    bool ShouldIgnorePriority() const override { return true; } // also for who crouches
    using Ability::CanStartAbility;
    bool CanStartAbility(Ability&) override { return false; }
    bool CanHaveItemEquipped() override { return false; }
};

// Takes the driver's seat of a car or a motorbike.
class SeatedDriver : public Driver {
public:
    std::optional<Layout> Buttons() const override { return Layout::Car; }
    void ShowView(Cameras& cameras) override;
    bool Offers(std::string_view button) const override;
    SitObject* SeatsForCompanions() const override;
    void AbilityStarted() override;
    void AbilityStopped() override;
    bool Move() override;
    std::string_view GetDestinationState(AnimationLayer layer) override;

protected:
    virtual Object* Vehicle() const = 0; // in reach, or being driven
    virtual void ForgetVehicle() = 0;
    virtual void Take(bool drives) = 0; // control of it, or leave it
    virtual bool IsOfThePolice() const = 0;

    bool CanDrive() const;   // a vehicle, if there is one
    Object* Booster() const; // on the seats of small drivers
    const Object* Point() const override { return Seat(); }
    Hold HoldOn() const override;

private:
    Object* Seat() const;
    void LayBooster(bool isThere) const;
    bool SuitsTheSeat() const;
    void CallThePolice() const;
};
