// A building from outside and everything needed to hang something on it. It is measured from its
// south-western corner: x to the east, z to the north; heights count from the ground there.
#pragma once
#include "art/town/frame/Frame.h"

namespace art::town {

struct Outside {
    Site& site;
    const House& inTown;
    const House house; // in its own metres
    const Look& look;
    Chance& dice;
    const Rect walls; // of its first part, the one with the door
    Structure work;   // takes what is drawn
    Mesh& m = work.solid;
    Carpenter carpenter{work};

    Outside(Site& site, const House& inTown, const Look& look, Chance& dice);
    void Finish() { site.Add(site.Shell(inTown), work, inTown.at, 0); }

    Vec3 At(Vec3 own) const { return inTown.at + own; } // in the town
    Rect Own(const Rect& world) const { return world.Moved(-inTown.at.x, -inTown.at.z); }
    void Solid(Vec3 lo, Vec3 hi, Layer layer = Layer::Wall) { site.Box(At(lo), At(hi), layer); }
    void Solid(const Rect& ground, float y0, float y1, Layer layer = Layer::Wall) {
        Solid({ground.x0, y0, ground.z0}, {ground.x1, y1, ground.z1}, layer);
    }
    void Post(Vec3 foot, float top, float radius, int sides, Color color); // round
    void Lamp(Vec3 at, Color c, float candela, float reach) {
        work.lamps.push_back({at, c, candela, reach});
    }
    void Place(const std::string& id, Vec3 at, float yaw = 0); // of a body that the game puts there
    void Sign(const char* id, Vec3 at, float yaw, float high, float depth = 0.05f,
              Surface surface = Surface::Ink);
    // The building's own sign over its first door, `out` metres before the wall.
    void Name(float up, float high, float out = 0.1f, Surface surface = Surface::Ink);
    float AboveDoor() const; // where there is room for it
    void DoorLamp();
    void Railing(Vec3 from, Vec3 to, Color color);
    void Terrace(const std::vector<Rect>& floor, Color color, Color rails); // on the roof
};

void PlainFront(Outside& out); // the building's name and a lamp over its door

} // namespace art::town
