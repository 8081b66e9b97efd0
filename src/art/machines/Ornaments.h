// Small things of the town. What turns by itself is the node "Turn".
#pragma once
#include "art/shapes/Model.h"

namespace art {

Model Pinwheel();    // turns about z
Model WeatherVane(); // on its own pole
Model Frog();
Model DoorSeal(const char* words, float width); // hangs before a door, faces +z

// Light itself, to be added to what is behind it. It fades to black.
Mesh LighthouseBeams(float length); // along z, both ways
Mesh Halo(float radius);            // faces +z

} // namespace art
