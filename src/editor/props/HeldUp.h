// Somebody holds up a thing that would hang through them or drag on the ground, also while they
// walk, greet and talk: with the right arm, which then leaves their gestures to the other.
// Where there is no room, or that hand holds on to something, it is put aside; but in the studio
// everything is seen.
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
    bool HasRoom() const;
    void ChooseStates();

    bool isUp_ = true; // else it is put aside
    Ref<Object> thing_;
    std::string pose_;
};

// In a car there is no room for what somebody has in hand, but in the studio everything is seen.
class PutAside : public ComponentOf<PutAside> {
public:
    static void Begin(Object& who);
    static bool HasRoom(const Object& who);

    void Frame() override;

private:
    bool isAside_ = false;
};
