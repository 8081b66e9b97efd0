#include "scenes/town/Fittings.h"

void FitFiresAndSteam(const TownSite&) {}
