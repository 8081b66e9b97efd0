// The kinds of ground that are dearer or cheaper to walk on than others.
#pragma once

#include "engine/navigation/NavGeometry.h"

constexpr NavArea kNavWater = 2, kNavStreet = 3, kNavCarriageway = 4;
