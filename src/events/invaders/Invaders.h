// The invaders: saucers, birds, octopuses and robots, each with its size, speed and toy guns.
#pragma once

#include "events/invaders/Waves.h"

class Object;

Object& AddInvader(Object& to, EnemyType type, Vec3 at);
