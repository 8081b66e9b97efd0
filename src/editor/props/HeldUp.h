// Somebody holds up a thing that would hang through them or drag on the ground, also while they
// walk, greet and talk: with the right arm, which then leaves their gestures to the other.
//   HeldUp::Begin(*girl, *umbrella, "kasa Umbrella"); // until it is taken away
#pragma once

#include "kit/characters/ItemStates.h"

class HeldUp : public ComponentOf<HeldUp, ItemStates> {
public:
    static void Begin(Object& who, Object& thing, std::string_view pose);

    std::string_view StateFor(AnimationLayer layer) override;
    void Frame() override;
    void Destroyed() override;

private:
    void ChooseStates();

    bool isUp_ = true; // else it is put aside
    Ref<Object> thing_;
    std::string pose_;
};
