#include "scenes/town/Fittings.h"

void FitSwitches(const TownSite&) {}
