#include "engine/objects/Scene.h"
#include "engine/physics/RigidBody.h"
#include "scenes/Props.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"
#include "world/movers/AnimeRotate.h"

namespace {

void AddSwingShip(Object& park, const TownSite& site) {
    Object& ship = *AddProp(park, "Scene/SwingShip", site.Place("Ride swing").Position());
    ship.name = "Scene/SwingShip";
    Object& swing = *ship.Below("Swing");
    swing.Add<RigidBody>().SetKinematic(true);
    swing.Add<AnimeRotate>([](AnimeRotate& turn) {
        turn.KaitenJiku = 0;
        turn.reverse = turn.ReverseSoft = true;
        turn.RotateV = 45;
        turn.speed = 0.3f;
    });
}

} // namespace

void FitRides(const TownSite& site) { AddSwingShip(site.scene.Add("Attractions"), site); }
