#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

void FitHeroShow(const TownSite& /*site*/) {}
