#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

void FitCookingLesson(const TownSite& /*site*/) {}
