// Takes its object from point to point.
#pragma once

#include "engine/objects/Object.h"

class ObjectMovePoint : public ComponentOf<ObjectMovePoint> {
public:
    std::vector<Ref<Object>> MovePoints;
    int pnum = 0;      // the one that it is heading for
    float speed = 1;   // metres a second
    bool Loop = false; // otherwise it switches itself off at the last
    bool LookAtNextPoint = false;
    float TurnRadius = 20; // metres, of the curve in which it comes to look there

    void MoveStart(); // from the first point

    void Frame() override;

private:
    void TurnTo(Vec3 way, float metres);
    void HeadForNext();
};
