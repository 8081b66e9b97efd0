// How a placed prop behaves: whether it falls, whether one bumps into it, and whether the view
// keeps clear of it. What cannot do that stays as it is.
#pragma once

class Object;

void GiveBody(Object& prop, bool canFall); // stands still at first; none without solid parts

bool CanFall(const Object& prop); // or wave, as cloth does
bool IsMovedByPhysics(const Object& prop);
void SetItemPropsPhysics(Object& prop, bool bl);

bool HasSolidParts(const Object& prop);
bool IsSolid(const Object& prop);
void SetItemPropsCollision(Object& prop, bool bl);

bool IsHitByCamera(const Object& prop);
void SetItemPropsHitCamera(Object& prop, bool bl);

void TellWalkers(const Object& prop); // it has moved, or is no longer in the way
