// Gets onto a horse, rides it, and gets off again. The player finds one ahead, everybody else is
// given one:
//   ride.SetRideableObject(&horse);
//   ride.StartAbility();
#pragma once

#include "actions/Aboard.h"
#include "actions/SizePoints.h"

class RideableObject;

class Ride : public ComponentOf<Ride, Aboard> {
public:
    enum class RideID { None, Mount, Ride, Dismount };

    RideID m_RideID = RideID::None;
    Ref<RideableObject> m_RideableObject, m_RideableEventObject; // in use, and given by a caller
    float m_MountDistance = 1.6f;                                // metres

    void SetRideableObject(RideableObject* horse);
    CharacterHeightTypeID GetHeight() const;

    bool IsOnTheWay() const override { return m_Active && m_RideID != RideID::Ride; }
    void ShowView(Cameras& cameras) override;
    bool IsAway() const override { return true; }
    bool IsAtRest() const override { return false; }
    SitObject* SeatsForCompanions() const override;
    void PlayerLeaves() override;

    Ride();
    void Created() override;
    using Ability::CanStartAbility;
    bool CanStartAbility() override;
    void AbilityStarted() override;
    void InPosition() override;
    bool ShouldProceedWithStop() override;
    void AbilityStopped() override;
    bool Move() override;
    void Frame() override;
    std::string_view GetDestinationState(AnimationLayer layer) override;
    float GetTransitionDuration() override { return 0.25f; }
    bool CanUseIK(AnimationLayer layer) override { return layer != AnimationLayer::Base; }

private:
    const Object* Point() const override;
    std::string_view SeatedState() const override;
    Spot SpotNow() const override;
    std::vector<StandingRoom::Places> Beside() const override;
    Vec3 WhereTo() const override;
    Hold HoldOn() const override;

    RideableObject* HorseAhead() const;
    bool ChooseSide(); // false: there is no room to climb
    Vec3 Foot() const; // of the side
    void Climb();      // up or down there
    void Mounted();
    void Settle();
    void GetOff();
    void Dismounted();

    bool isLeft_ = true, isClimbing_ = false;
    double climbsSince_ = 0;
};
