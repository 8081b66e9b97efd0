// The invaders: saucers, birds, octopuses and robots, each with its size, speed and toy guns.
#pragma once

#include "engine/objects/Object.h"
#include "events/invaders/Waves.h"
#include "math/Bounds.h"

Object& AddInvader(Object& to, EnemyType type, Vec3 at);
Bounds ExtentOf(const Object& invader);
// Their bosses are down: the others vanish, as do their wrecks.
void LoseHeart(const std::vector<Ref<Object>>& invaders, const std::vector<Ref<Object>>& bosses);
