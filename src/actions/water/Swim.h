// Is in water, from the knees up: wades where the ground is in reach, and swims where it is not.
#pragma once

#include "actions/BagAside.h"
#include "actions/Situation.h"
#include "kit/characters/abilities/Ability.h"

#include <optional>

class CharacterStatus;
class ParticleSystem;

class Swim : public ComponentOf<Swim, Ability>, public Situation {
public:
    enum class SwimID { None, Swim, End }; // None: wades; End: gets back onto the feet

    float m_SwimDepth = 0; // metres of water in which it swims, unless it is too short for them
    float m_MaxJumpInSpeed = 8; // metres a second
    int m_SplashEmitCount = 200;
    float m_TransitionGracePeriod = 0.3f; // seconds between two changes
    SwimID m_SwimID = SwimID::None;

    Swim();
    bool IsSwimming() const { return m_SwimID == SwimID::Swim; }
    float Surface() const { return surface_; }
    float Draught() const;   // how far the feet's place is below the surface while it floats
    void Drift(Vec3 wanted); // water yields slowly; in metres a second
    void StopSwim();

    std::optional<Layout> Buttons() const override { return Layout::Swim; }
    bool Offers(std::string_view button) const override;
    void ShowView(Cameras& cameras) override;

    void Created() override;
    void Frame() override;
    bool IsConcurrentAbility() const override { return true; }
    bool CanStartAbility() override;
    bool CanStartAbility(Ability& other) override;
    void AbilityWillStart(Ability& other) override;
    bool CanStopAbility() override;
    void AbilityStarted() override;
    void AbilityStopped() override;
    bool Move() override;
    bool CheckGround() override { return !IsSwimming(); }
    bool UpdateMovement() override;
    std::string_view GetDestinationState(AnimationLayer layer) override;
    float GetTransitionDuration() override { return 0.35f; }
    bool CanHaveItemEquipped() override { return !IsSwimming(); }
    bool CanUseIK(AnimationLayer) override { return !IsSwimming(); }

private:
    float Size() const;
    Vec3 Knees() const;
    std::optional<float> SurfaceHere() const;
    bool IsDeeperThan(float depth) const;
    bool IsDiving() const;
    bool IsAtWall() const;
    void JumpIn();
    void StartSwim();
    void Change(SwimID to);
    void Stroke();
    void MakeWaves();

    Ref<CharacterStatus> m_CharacterStatus;
    Ref<ParticleSystem> spray_, ripples_;
    BagAside bag_;
    std::string_view state_;
    float surface_ = 0;
    double m_TransitionTime = -1;
};

bool IsAfloat(const Object& who); // swims, and does not wade
