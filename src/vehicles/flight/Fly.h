// Flies where the player looks: with a jet pack, or on a broom in a witch's or wizard's clothes.
// Who flies down to a floor or a roof lands on it.
#pragma once

#include "actions/Situation.h"
#include "kit/characters/abilities/Ability.h"
#include "kit/characters/ik/Gentle.h"
#include "vehicles/flight/FlightGear.h"

class Fly : public ComponentOf<Fly, Ability>, public Situation {
public:
    static constexpr int kOrder = 60; // once a glide has placed the body, before the camera

    float BoostBai = 1, BoostY = 0; // a burst's speed: times as fast, and metres a step upwards
    bool Flied = false;             // knows how to rise

    Fly();
    void Boost(bool on);

    void ShowView(Cameras& cameras) override;
    void PlayerLeaves() override; // nobody hangs in the air without a pilot

    void Created() override;
    bool ShouldIgnorePriority() const override { return true; } // also out of a fall
    using Ability::CanStartAbility;
    bool CanStartAbility(Ability& other) override;
    void AbilityStarted() override;
    void AbilityStopped() override;
    bool Move() override;
    bool CheckGround() override { return false; }
    bool UpdateMovement() override;
    bool UpdateRotation() override;
    std::string_view GetDestinationState(AnimationLayer layer) override;
    float GetTransitionDuration() override { return 0.35f; }
    bool CanUseIK(AnimationLayer layer) override { return layer != AnimationLayer::Base; }
    void Frame() override;
    void LateFrame() override;

private:
    bool Holds(std::string_view button) const;
    float Size() const;
    void FadeBoost();
    Vec3 WantedVelocity() const;
    Vec3 WithinWorld(Vec3 velocity) const;
    Vec3 PastWalls(Vec3 velocity) const;
    std::optional<float> HeightOverGround() const;
    std::optional<float> SpaceToRise() const; // none: no ceiling is near
    void Turn(float seconds);
    void LeanIntoCurve(float seconds);
    bool IsBeforeWall() const;

    FlightGear gear_;
    double startedAt_ = 0;
    bool wasHeld_ = false; // the button of bursts
    float turning_ = 0;    // degrees a second, to the right
    bool isLow_ = false, isLeaning_ = false;
    Gentle side_, ahead_; // how far the body leans, in degrees
};
