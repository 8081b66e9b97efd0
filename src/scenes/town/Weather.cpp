#include "scenes/town/Fittings.h"

void FitWeather(const TownSite&) {}
