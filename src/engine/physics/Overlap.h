// Whether and where two shapes meet, without contacts or depths.
#pragma once

#include "engine/physics/Bullet.h"

bool Overlap(const btCollisionShape& a, const btTransform& atA, const btCollisionShape& b,
             const btTransform& atB);
btVector3 ClosestPoint(const btCollisionShape& shape, const btTransform& at,
                       const btVector3& point);
