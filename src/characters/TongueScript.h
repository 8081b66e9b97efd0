// A tongue that somebody puts out.
#pragma once

#include "engine/objects/Object.h"

#include <array>

class TongueScript : public ComponentOf<TongueScript> {
public:
    enum PoseType : int { Down, DownPhysics, UpDown, LeftRight, Up, Left, Right, UpDownSpeed2 };

    PoseType typenum = Down;
    Ref<Object> bone1, bone2, bone3, bone4; // from the root to the tip

    void ChangePose(int ptype); // some have no pose of their own, and change nothing
    void Reset();
    void PoseDownInvoke();

    void Created() override { ChangePose(typenum); }

private:
    std::array<Object*, 4> Bones() const;
    bool Bend(PoseType type); // false: there is no such pose
};
