// The kit: small things that stand about. Each is one solid and one glass mesh, origin on the
// ground, front towards +z.
#pragma once
#include "art/shapes/Mesh.h"

namespace art {

struct Building {
    Mesh solid, glass;
    struct Lamp {
        Vec3 at;
        Color color;
        float candela, reach;
    };
    std::vector<Lamp> lamps; // lit in the evening
    std::vector<Vec3> roof;  // what one lands on: four corners a face, in the order of Mesh::Quad
    void Add(const Building& b, const Mat4& at);
};

// old town
Building Torii(float width = 4.2f);
void PaperLantern(Mesh& m, Vec3 middle, float radius, Color paper);
// street furniture
Building LampPost();
Building Bench();
Building VendingMachine(uint32_t seed);
Building BusStop();
Building TrafficLight(); // all dark
// Its lamps, lit; the heads for walkers look to the left and to the back.
enum class Signal { Green, Orange, Red, WalkLeft, WalkBack, WaitLeft, WaitBack };
Mesh Lit(Signal lamp);
Building PostBox();
Building StoneLantern();
Building Azalea(uint32_t seed);                          // three clipped bushes
Building Parasol(Color a, Color b);                      // with a round table
Building Petals(uint32_t seed, float radius, int count); // on the ground

} // namespace art
