#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

void FitSegwayCourse(const TownSite& /*site*/) {}
