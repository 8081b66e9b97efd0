// Small things that keep moving. What turns is the node "Turn".
#pragma once
#include "art/shapes/Model.h"

namespace art {

Model Pinwheel();    // turns about z
Model WeatherVane(); // on its own pole
Model Frog();

// Light itself, to be added to what is behind it. It fades to black.
Mesh LighthouseBeams(float length); // along z, both ways
Mesh Halo(float radius);            // faces +z

} // namespace art
