// How our vectors and Bullet's turn into each other. For the .cpp files of this folder only.
#pragma once

#include "math/Rotation.h"

#include <btBulletDynamicsCommon.h>

inline btVector3 ToBullet(Vec3 v) { return {v.x, v.y, v.z}; }
inline btQuaternion ToBullet(Quat q) { return {q.x, q.y, q.z, q.w}; }
inline btTransform ToBullet(Vec3 position, Quat rotation) {
    return btTransform(ToBullet(rotation), ToBullet(position));
}
inline Vec3 FromBullet(const btVector3& v) { return {v.x(), v.y(), v.z()}; }
inline Quat FromBullet(const btQuaternion& q) { return {{q.x(), q.y(), q.z()}, q.w()}; }
inline btTransform Unturned(const btVector3& position) {
    return btTransform(btQuaternion::getIdentity(), position);
}
