// The flames of a jet pack, or those under a robot's feet.
#pragma once

#include "engine/objects/Object.h"

class ParticleSystem;

class JetPackFire : public ComponentOf<JetPackFire> {
public:
    enum State { state_OFF, state_ON, state_Weak, state_Strong };
    enum class JetType { Jet1, Foot };

    State state = state_OFF;
    JetType jetType = JetType::Jet1;

    void AnimeStart();
    void AnimeWeekLoop() { state = state_Weak; } // hovers
    void AnimeStrongLoop() { state = state_Strong; }
    void AnimeStop(); // dies down
    void BoostONOFF(bool on);

    void Created() override;
    void Frame() override;

private:
    void JetFireDissapear();

    struct Jet {
        Ref<Object> flame;
        Vec3 size;
    };
    std::vector<Jet> jets_;
    std::vector<Ref<ParticleSystem>> boosts_;
    float strength_ = 0; // 0 no flame, 1 as it is made
};
