#include "scenes/town/Fittings.h"

void FitAreas(const TownSite&) {}
