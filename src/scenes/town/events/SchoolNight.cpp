#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

void FitSchoolNight(const TownSite& /*site*/) {}
