// The segway waits where its course begins.
#include "props/Props.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"
#include "vehicles/segway/SegwayController.h"

void FitSegway(const TownSite& site) {
    SegwayController::AddTo(*AddProp(site.town, "Scene/Segway", {30, 0, 218}, -90));
}
