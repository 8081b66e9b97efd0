// Steps onto a segway, and off again.
#pragma once

#include "vehicles/Driver.h"

// Declares the player's side of a segway ride, built on Driver. The segway is chosen while the
// ability checks whether it can start, and stays in m_SegwayController for the ride.
class SegwayController;

class SegwayRide : public ComponentOf<SegwayRide, Driver> {
public:
    Ref<SegwayController> m_SegwayController; // in reach, or ridden

    SegwayRide();
    std::optional<Layout> Buttons() const override { return Layout::Segway; }

    using Driver::CanStartAbility;
    bool CanStartAbility() override;
    void AbilityStarted() override;
    void AbilityStopped() override;
    std::string_view GetDestinationState(AnimationLayer layer) override;
    // Hands can reach for the bar through the upper layers, while the base layer stays as
    // animated.
    bool CanUseIK(AnimationLayer layer) override { return layer != AnimationLayer::Base; }

private:
    const Object* Point() const override;
    std::vector<StandingRoom::Places> Beside() const override;
    Hold HoldOn() const override;
    void PutBagDown() override {} // who stands can wear it
    void HoldBar(bool on);

    double steppedOff_ = -1;
};
