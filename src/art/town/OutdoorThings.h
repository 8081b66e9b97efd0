// Small things that stand about, each with its origin on the ground and its front towards +z.
#pragma once
#include "art/town/Structure.h"

namespace art {

// old town
Structure Torii(float width);
void PaperLantern(Mesh& m, Vec3 middle, float radius, Color paper);
// street furniture
Structure LampPost();
Structure Bench();
Structure VendingMachine(uint32_t seed);
Structure BusStop();
Structure TrafficLight(); // all dark
// Its lamps, lit; the heads for walkers look to the left and to the back.
enum class Signal { Green, Orange, Red, WalkLeft, WalkBack, WaitLeft, WaitBack };
Mesh Lit(Signal lamp);
Structure PostBox();
Structure StoneLantern();
Structure Azalea(uint32_t seed);                          // three clipped bushes
Structure Parasol(Color cloth, Color table);              // a round one
Structure Petals(uint32_t seed, float radius, int count); // on the ground

} // namespace art
