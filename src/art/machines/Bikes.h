// Motorbikes and the segway.
#pragma once
#include "art/shapes/Forms.h"

namespace art {

enum class BikeStyle { Town, Electric, Police };
Model Motorbike(BikeStyle style, Color paint);
Model Segway();

} // namespace art
