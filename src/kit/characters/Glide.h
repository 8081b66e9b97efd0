// Softens what the game does at once: a figure that is put onto a seat, into a bed or off a horse
// is there for the game, and its looks follow.
//   Glide::Begin(*object, 0.5f); // then put it somewhere else
#pragma once

#include "engine/objects/Object.h"

class Glide : public ComponentOf<Glide> {
public:
    static constexpr int kOrder = 50; // before the camera, which may hold on to a bone

    // By its "center", above all bones. Whoever has none is there at once.
    static void Begin(Object& figure, float seconds);
    // Puts the looks beside the figure itself, for this frame and until the next call; a glide goes
    // on meanwhile.
    static void Offset(Object& figure, Vec3 place, Quat turn);
    // Ends it, but for a bone: it stays where one sees it now.
    void LeaveThere(Object& bone);

    void LateFrame() override;
    void Disabled() override; // it is there

private:
    Ref<Object> center_;
    Vec3 from_; // in the figure, once it has been put there
    Quat fromTurn_;
    bool isPlaced_ = false;
    float time_ = 0, seconds_ = 0;
};
