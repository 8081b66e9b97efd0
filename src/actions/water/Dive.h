// Goes under from swimming, and then where the player looks. Who lets go drifts up again.
#pragma once

#include "actions/Situation.h"
#include "kit/characters/abilities/Ability.h"

class ParticleSystem;
class Swim;

// Depends on the Swim of the same object, which gives it the surface and the draught, moves the
// body and ends the dive by force when swimming ends.
class Dive : public ComponentOf<Dive, Ability>, public Situation {
public:
    Dive();

    std::optional<Layout> Buttons() const override { return Layout::Dive; }
    void ShowView(Cameras& cameras) override;

    void Created() override;
    // Swim must go on while this is active.
    bool IsConcurrentAbility() const override { return true; }
    bool CanStartAbility() override;
    bool CanStopAbility() override;
    void AbilityStarted() override;
    void AbilityStopped() override;
    bool UpdateMovement() override;
    std::string_view GetDestinationState(AnimationLayer layer) override;
    float GetTransitionDuration() override { return 0.45f; }
    using Ability::CanStartAbility;

private:
    bool IsPlunging() const;
    Vec3 WantedVelocity() const;

    Ref<Swim> swim_;
    Ref<ParticleSystem> bubbles_;
    // Seconds of the game. The plunge is counted from here, and until it is over, being at the
    // surface does not end the dive.
    double startedAt_ = 0;
};
