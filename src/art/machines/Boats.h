// What floats.
#pragma once
#include "art/shapes/Forms.h"

namespace art {

Model SwanBoat();
Model FishingBoat(Color paint);
Model RowingBoat();

} // namespace art
