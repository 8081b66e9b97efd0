// Lets a figure look at somebody: first the eyes, then the head, a little the back. What is behind
// it, it leaves alone.
//   look.Target = friend;
//   look.SetEnabled(true);
#pragma once

#include "engine/objects/Object.h"

#include <optional>

class Gaze;

// What turns. Weights may be set without one.
struct LookChain {
    std::vector<Ref<Object>> Spine;
    Ref<Object> Neck; // takes part in the head's turn; may be missing
    Ref<Object> Head;
    std::vector<Ref<Object>> Eyes; // where it looks from
    Ref<Object> Root;              // ahead is where this faces

    static LookChain Of(Object& person, bool withSpine = false);
    bool operator==(const LookChain&) const = default;
};

class LookAtIK : public ComponentOf<LookAtIK> {
public:
    LookChain Chain;
    Ref<Object> Target;
    std::optional<Vec3> Point; // in the world, for one without a target

    float Weight = 1; // of all
    float BodyWeight = 0, HeadWeight = 0.7f;
    float EyesWeight = 0.05f; // as lively as most people's; 0: they rest

    std::optional<Vec3> Aim() const; // none: nothing to look at

    void Enabled() override; // wakes the gaze, which also finds back when this is switched off

private:
    Ref<Gaze> gaze_;
};
