// Animals. The four-legged ones share bones and gaits; the game finds mesh and rig by the names
// they have here.
#pragma once
#include "art/shapes/Forms.h"

namespace art {

enum class Beast { Cat, Dog, Horse, Cow, Pig, Lamb };
Model BuildBeast(Beast kind, Color coat, Color mark);
Model Chicken();
Model Swan();
Model Fish(Color back, Color belly);
Model Blowfish();
Model Anglerfish();
Model Moth();
Model ScrubBrush();

} // namespace art
