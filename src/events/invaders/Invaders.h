// The invaders: saucers, birds, octopuses and robots, each with its size, speed and toy guns.
#pragma once

#include "engine/objects/Object.h"
#include "events/invaders/Waves.h"
#include "math/Bounds.h"

Object& AddInvader(Object& to, EnemyType type, Vec3 at);
Bounds ExtentOf(const Object& invader);
void LoseHeart(const std::vector<Ref<Object>>& invaders); // their boss is down: they vanish
