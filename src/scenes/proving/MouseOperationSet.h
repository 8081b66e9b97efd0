// Puts two marks where the player points while the button is held: one on the ground that a figure
// is to go to, one on whatever it is to look at. As the mouse turns the view, the middle of the
// picture points.
#pragma once

#include "engine/objects/Object.h"

class MouseOperationSet : public ComponentOf<MouseOperationSet> {
public:
    Ref<Object> MoveTargetObj, EyeTargetObj; // what is below them is seen meanwhile
    std::string MoveTargetTag = "Ground", ExcludeTag = "Player";

    void Frame() override { MouseHitPos(); }

private:
    void MouseHitPos();
    void Show(bool isSeen) const;
};
