/*
 * Creates the scene object that carries the robbers' manager, GoutouManager.
 */
#include "engine/objects/Scene.h"
#include "events/robbers/GoutouManager.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

void FitRobbers(const TownSite& site) { site.scene.Add("Robbers").Add<GoutouManager>(); }
