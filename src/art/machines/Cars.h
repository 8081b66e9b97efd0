// Cars, vans and trucks from one builder: a curved shell with doors that open, a cabin with seats,
// wheels apart.
#pragma once
#include "art/shapes/Forms.h"

namespace art {

struct CarKind { // metres; z runs forward, 0 is the middle
    float length, width, height;
    float floor, belt, hood,
        boot; // heights: sill, foot of the windows, front of the bonnet, back of the boot
    float cowl, brow, crest,
        rear;                 // z: foot and top of the windscreen, top and foot of the rear window
    float front, back, wheel; // axles; radius
    float doorA, post, doorC; // z: front edge of the front door, the post, back edge of the rear
                              // door (= post: two doors)
    std::vector<float> rows;  // z of the seats' hips, the driver's first
    float pan = 0.60f;        // height of the seats
    bool boxy = false;        // upright walls
    float lean = 9;           // degrees by which the driver's seat leans back
};
struct CarLook {
    Color paint = 0xfdfbf5, lower = 0, roof = 0, trim = 0x3a3e4c,
          bumper = 0xe4e7ec; // lower: the sides' second colour; 0: like the paint, also later
    bool roundLamps = true, chrome = false;
    const char* plate = "ひ 20-25";
};
extern const CarKind kCompact, kSedan, kSuv, kMinivan, kKeiTruck, kVan, kEngine, kSports;

Model Car(const CarKind& k, const CarLook& look);
float FloorOf(const CarKind& k); // of the cabin, where shoes rest

// Fittings
void CarSeat(Mesh& m, Vec3 pan, float wide, float lean, Color cloth);
// On a booster, to reach the wheel and see over the dashboard. All of it leans back by the tilt.
void SmallDriversSeat(Model& v, const char* name, Vec3 seat, Vec3 raised, float tilt = 0);
void Siren(Model& m, Vec3 at, float width, int lamps = 4, Color first = 0xff3b30,
           Color second = 0xff3b30);
void ObstacleSensor(Model& m, float nose); // what a car of the town's traffic needs
void WheelHouse(Mesh& m, float x, float z, float wide, float radius,
                float wheel);                                // a dark arch down to 10 cm
Mesh Tyre(float radius, float width, Color hub, int spokes); // axle along x, its face to +x

// Ready ones
Model SportsCar();
Model KeiTruck(Color paint);
Model Ambulance();
Model FireEngine();
Model PoliceCar(bool pursuit);
Model RaceCar(int type); // 0..4
Model GoKart();

} // namespace art
