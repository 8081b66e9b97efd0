#include "engine/render/Visibility.h"

void Visibility::Advance(float) {}
