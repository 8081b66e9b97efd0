#include "scenes/town/Fittings.h"

void FitBackground(const TownSite&) {}
