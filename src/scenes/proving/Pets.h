// A cat and a dog that stroll about. Whoever asks them gets a dance.
#pragma once

#include "math/Vec.h"

class Object;

void AddPets(Object& to, Vec3 at);
