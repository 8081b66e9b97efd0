/*
 * Takes the object from point to point at an even speed and turns it on the way. After the last
 * point it begins again or switches itself off, until MoveStart sends it off anew.
 */
#include "world/movers/ObjectMovePoint.h"

#include "engine/Game.h"

#include <algorithm>

void ObjectMovePoint::MoveStart() {
    pnum = 0;
    SetEnabled(true);
}

void ObjectMovePoint::Frame() {
    if (pnum >= std::ssize(MovePoints)) return SetEnabled(false);
    const Vec3 way = MovePoints[size_t(pnum)]->Position() - object->Position();
    const float left = Length(way), stride = speed * Game::Instance().time.Delta;
    // The share is capped at 1, so the object does not overshoot; a way of no length would divide
    // by zero.
    if (left > 0) object->SetPosition(object->Position() + way * std::min(stride / left, 1.f));
    if (left <= stride) return HeadForNext();
    if (LookAtNextPoint) TurnTo(way, stride);
}

void ObjectMovePoint::TurnTo(Vec3 way, float metres) {
    const Quat now = object->Rotation(), goal = Facing(way);
    const float left = Rad(AngleBetween(now, goal));
    // Metres over the radius give radians: 0.1 metres at a radius of 0.5 is 0.2, a fifth of the
    // turn if 1 is left.
    if (left > 0)
        object->SetRotation(Between(now, goal, std::min(metres / TurnRadius / left, 1.f)));
}

void ObjectMovePoint::HeadForNext() {
    if (++pnum < std::ssize(MovePoints)) return;
    if (Loop)
        pnum = 0;
    else
        SetEnabled(false);
}
