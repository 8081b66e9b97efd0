// How eyes, head and back come to look at something, and find back.
#pragma once

#include "kit/characters/ik/BentBone.h"
#include "kit/characters/ik/Gentle.h"
#include "kit/characters/ik/LookAtIK.h"

class Animator;
class Face;

class Gaze : public ComponentOf<Gaze> {
public:
    static constexpr int kOrder = 2000; // before hands, which go with the back

    void Follow(LookAtIK& look);

    void LateFrame() override;
    void PosedNow() { // has come into view, long after the late callbacks
        if (IsRunning()) LateFrame();
    }
    static inline const std::vector<NamedCall> kCalls = {{"PosedNow", &Gaze::PosedNow}};

private:
    // Degrees to the right and up, as seen from the root.
    struct Way {
        float side = 0, up = 0;
    };
    struct Interest {
        Way way;
        float share = 0; // 0: nothing to look at, or it is behind
    };

    void Bind(const LookChain& chain);
    Way WayOf(Vec3 inWorld) const;
    Interest Find() const;
    void TurnHead(const Interest& interest, float nearness);
    void TurnEyes(const Interest& interest);
    void Turn(std::vector<BentBone>& bones, float weight);

    Ref<LookAtIK> look_;
    Ref<Animator> animator_;
    Ref<Face> face_;
    LookChain chain_;
    std::vector<BentBone> spine_, neck_; // the neck ends with the head
    Gentle side_, up_;                   // where the head turns
    Gentle share_;                       // how much of that shows
    Vec2 eyes_;
};
