// Buildings that fall apart. "Whole" is made of exactly the bodies that wait hidden under "Pieces",
// so the change does not show. Their fronts look along -z, as those of all houses that can be
// placed.
#pragma once
#include "art/shapes/Forms.h"

namespace art {

Model BreakShop();
Model BreakOffice();
Model BreakHouse();
Model BreakSilos();
Model BreakCampFire();

} // namespace art
