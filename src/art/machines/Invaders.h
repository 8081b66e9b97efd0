// What comes from the sky: seven shapes, many coats of paint. They look and fly along +z.
#pragma once
#include "art/shapes/Forms.h"

namespace art {

enum class Pilot { Alien, Bear, BaldHead, None };
Model Saucer(float radius, Color hull, Color dome, Pilot pilot);
Model BirdShip(Color coat, Color crest, bool fast);
Model DarkSphere(int kind); // 1..4: more rings and thorns each time
Model Octopus(Color skin, float size, bool crown = false);
Model OctopusPot(Color pot, Color skin); // octopuses come out of it
Model OctopusSphere();
Model PumpkinRobot(float size);
Model TyreRobot(Color hub);

} // namespace art
