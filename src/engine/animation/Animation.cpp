#include "engine/animation/Animation.h"

void Animation::Advance(float) {}
