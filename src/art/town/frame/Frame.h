// Turns the plan's records of a building into a house one can walk through: outer walls, rooms,
// doors, windows, stairs and roofs. The folder frame/ draws them, a file each.
#pragma once
#include "art/town/Site.h"
#include "art/town/frame/Look.h"

namespace art::town {

class Frame {
public:
    struct Paint {
        Color floor, walls;
    };
    struct Space { // between walls
        enum Kind : uint8_t { Indoors, Stairwell, Terrace } kind;
        std::string id; // the room's in the plan
        Rect rect;
        float y0, y1;
    };
    struct Shaft { // of stairs or a lift, cut through floors
        Rect rect;
        float y0, y1;
    };
    struct Hole {                                              // in a wall
        enum Kind : uint8_t { Doorway, Passage, Window } kind; // a passage has no door
        bool alongX;                                           // the wall runs along x
        float lo, hi, y0, y1;
        float from, to; // planes that it cuts
        float mid;      // where pane or leaf stands
        float yaw;      // outwards
        std::string room;
        bool isOuter;
    };

    Frame(Site& site, const House& house, const Look& look, std::span<const Interior> rooms)
        : site(site), house(house), look(look), rooms(rooms) {}
    void Build();
    void HangCurtains(); // when the rooms are furnished: they end above what stands there

    Site& site;
    const House& house;
    const Look look;
    const std::span<const Interior> rooms;
    std::vector<Space> spaces; // these are found in the plan
    std::vector<Shaft> shafts;
    std::vector<Hole> holes;

    bool IsClosed() const { return spaces.empty(); } // nobody gets in
    bool HasOutside() const { return house.kind != "hideout"; }
    bool Has(float x, float z, float y) const; // within its outer walls
    Paint PaintOf(const Space& room) const;
    Mesh& Shell() const { return site.Shell(house).mesh[Solid]; }
    Mesh& Inside(const Space& room) const {
        return site.Inside(house, house.FloorAt(room.y0), room.rect).mesh[Solid];
    }
    Mesh& Inside(const Hole& h) const {
        const float x = h.alongX ? (h.lo + h.hi) / 2 : h.mid;
        return site.Inside(house, house.FloorAt(h.y0), x).mesh[Solid];
    }

private:
    void RaiseWalls();
    void Enclose(); // something must keep the sun out, too
    void Fit(const Hole& h);
    void TellRooms(); // to the game, which knows by them who is indoors
    std::vector<Bounds> OpeningsOf(const Space& room) const;
};

inline void FaceUp(Mesh& m, const Rect& r, float y) { // seen from above
    m.Quad({r.x0, y, r.z1}, {r.x1, y, r.z1}, {r.x1, y, r.z0}, {r.x0, y, r.z0});
}
inline void FaceDown(Mesh& m, const Rect& r, float y) { // seen from below
    m.Quad({r.x0, y, r.z0}, {r.x1, y, r.z0}, {r.x1, y, r.z1}, {r.x0, y, r.z1});
}
Mesh& Pane(Mesh& m, Color glass, Vec3 at); // the ink of a window that nobody sees through
Rect StairHole(const Stairs& s);           // the part of its place that is open to the floor above
Rect LiftHole(const Plan& plan);

} // namespace art::town
