#include "scenes/town/Fittings.h"

void FitRides(const TownSite&) {}
