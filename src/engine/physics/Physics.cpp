#include "engine/physics/Physics.h"

void Physics::Step(float) {}
void Physics::Blend(float) {}
