// A long animal lies along the ground as that rises: level, its hooves would hover over the steps
// behind and sink into those ahead.
#pragma once

#include "engine/objects/Object.h"
#include "kit/characters/ik/Gentle.h"

class Animator;
class CharacterController;

class LongBody : public ComponentOf<LongBody> {
public:
    static constexpr int kOrder = 55; // before the back takes its riders along

    void Created() override;
    void LateFrame() override;

private:
    bool StandsOnAllFours() const;
    float RiseAt(float ahead) const;

    Ref<Animator> animator_;
    Ref<CharacterController> controller_;
    Ref<Object> frame_;            // above all bones; no clip moves it
    float ahead_ = 0, behind_ = 0; // metres to the feet
    Gentle front_, back_;          // metres from there to the ground
};
