// Lets somebody of the background walk a route while they are seen, and wait for the player to
// pass. Needs an ObjectMovePoint and a BoneScriptAnimation beside it.
#pragma once

#include "engine/objects/Object.h"

class BoneScriptAnimation;
class ObjectMovePoint;

class Stroller : public ComponentOf<Stroller> {
public:
    void Created() override;
    void Frame() override;

private:
    bool IsPlayerInTheWay() const;

    Ref<ObjectMovePoint> route_;
    Ref<BoneScriptAnimation> legs_;
};
