#include "scenes/town/Fittings.h"

void FitWaters(const TownSite&) {}
