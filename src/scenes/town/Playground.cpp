#include "scenes/town/Fittings.h"

void FitPlayground(const TownSite&) {}
