/*
 * Creates two separate scene objects, one for UFOManager and one for UFOMissionManager, and sets
 * no link between them.
 */
#include "engine/objects/Scene.h"
#include "events/invaders/UFOManager.h"
#include "events/invaders/UFOMissionManager.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

void FitInvaders(const TownSite& site) {
    site.scene.Add("Night saucer").Add<UFOManager>();
    site.scene.Add("Invasions").Add<UFOMissionManager>();
}
