// What one sees and hears of a blow.
#pragma once

#include "math/Vec.h"

#include <string_view>

void ShowBlow(Vec3 at, std::string_view sound);
