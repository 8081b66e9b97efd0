// Puts a figure's feet on the ground as it is, and its hands where the game wants them: after its
// clips, before the picture.
//   ik.Reach(Limb::RightHand, {.Target = wheel});
//   ik.Release(Limb::RightHand);
#pragma once

#include "kit/characters/ik/Back.h"
#include "kit/characters/ik/Footing.h"

class Animator;

enum class Limb : uint8_t { LeftHand, RightHand, LeftFoot, RightFoot };

// Where a palm or a sole is to be. A limb points straight at what is too far away.
struct LimbGoal {
    Ref<Object> Target;            // none: Place and Turn are the world's
    Vec3 Place;                    // in the target
    std::optional<Quat> Turn = {}; // of the hand or foot in the target; none: as it comes
    Ref<Object> Bend;              // elbow or knee go towards it; none: as people hold them
    float Weight = 1;
};

class CharacterIK : public ComponentOf<CharacterIK> {
public:
    static constexpr int kOrder = 2010; // after all other late callbacks

    bool FootIKON = true;
    bool KeepsPose = false; // no limb looks for a hold; stairs lift the body as a whole
    // Whether what the character does leaves legs and arms to this component.
    bool UsesLowerBody = true, UsesUpperBody = true;
    float HandWeight = 1;          // of both hands, over the weights of their goals
    std::optional<float> TableTop; // hands that work on a table lie on it: its height in the world
    bool BackGoesAlong = false;    // where a hand would not reach its goal
    float Astride = 0;             // metres to each leg from the middle of what is between them

    // Takes so many seconds. Again at any time, for a goal that moves or changes.
    void Reach(Limb limb, const LimbGoal& goal, float seconds = 0.25f);
    void Release(Limb limb, float seconds = 0.25f);
    float WeightOf(Limb limb) const { return reaches_[size_t(limb)].weight; } // by now

    void LateFrame() override;
    void Disabled() override; // feet find the ground gently when it is on again
    void PosedNow() {         // has come into view, long after the late callbacks
        if (IsRunning()) LateFrame();
    }
    static inline const std::vector<NamedCall> kCalls = {{"PosedNow", &CharacterIK::PosedNow}};

private:
    struct Reaching {
        LimbGoal goal;
        LimbPose pose; // as of the last frame
        float weight = 0, rate = 0;
        bool isOn = false;
    };
    bool Bind(const Animator& animator); // false: not built like a person
    void Follow(Reaching& reach, float most);
    static void Aim(Reaching& reach);
    void LetGoOfGround();
    void Raise(float nearness);
    void PlaceFeet(float nearness);
    void BendBack(float nearness);
    void PlaceLimbs(float nearness);
    void RestOnTable(BentLimb& arm);
    void Straddle(float nearness);

    std::array<Reaching, 4> reaches_; // by limb
    BentBone hips_;
    std::array<BentLimb, 4> limbs_;
    Back back_;
    Footing footing_;
    float footWeight_ = 1, backWeight_ = 0;
    Gentle raised_;      // whoever keeps a pose
    Gentle astride_;     // metres to each leg
    float seconds_ = 0;  // since it ran last
    uint64_t frame_ = 0; // in which it ran last
};
