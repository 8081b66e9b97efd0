// Turns the plan's records of a building into a house one can walk through: outer walls, rooms,
// doors, windows, stairs and roofs. What stands in the rooms is drawn by furnish.cpp.
#pragma once
#include "art/town/Site.h"

namespace art::town {

struct Look {
    enum Roof { Flat, Gable, Hip, Barrel, None };
    enum Light { Strips, Lanterns, Globes, Pendants, PaperBalls, Spots, Unlit }; // on the ceilings
    enum Leaf { Slide, Turn, Automatic, Paper };
    Color outside = pal::kCream, frame = pal::kWhite, base = pal::kStone;
    Roof roof = Flat;
    Color tiles = pal::kRoofSlate;
    float rise = 0.42f, eaves = 0.6f, curl = 0; // rise as a share of half the depth
    Color inside = 0xfdf6e6, floor = 0xdcb483, ceiling = 0xfdfbf5, skirting = 0xb98a5e;
    Leaf leaf = Slide;
    float sill = 0.9f, head = 2.25f, window = 1.9f, gap = 0.9f; // windows; window 0: none
    Color dado = 0;     // panels on the lower part of the walls, inside
    Color band = 0;     // a coloured strip at each floor
    Color lower = 0;    // the ground floor, if it differs
    Color pilaster = 0; // upright strips between the windows
    Color curtain = 0;  // beside each window, inside
    Light light = Strips;
    Color shade = 0xffecc0; // of pendants, paper balls and spots
    float cord = 1.3f;      // how far those that hang do so, if people walk beneath
    Color checks = 0;       // every second tile of the floor
    bool shopFront = false; // wide panes beside the door, none elsewhere
    Color glass = 0x9fc8e0; // painted panes
};

class Frame {
public:
    Frame(Site& site, const House& house, const Look& look);
    void Build();
    void HangCurtains(); // when the rooms are furnished: they end above what stands there
    // A wall of another look for one room (floor, wall) may be set before build().
    std::map<std::string, std::pair<Color, Color>> colors;
    std::map<std::string, float> windowless; // rooms without windows
    std::multimap<std::string, int> blind; // single walls without: 0 south, 1 east, 2 north, 3 west

private:
    enum Kind : uint8_t { Doorway, Opening, Window };
    struct Hole {
        Kind kind;
        bool alongX; // the wall runs along x
        float lo, hi, y0, y1;
        float from, to; // planes that it cuts
        float mid;      // where pane or leaf stands
        float yaw;      // outwards
        std::string room;
        bool outer;
    };
    struct Space { // a room, a stairwell
        std::string id;
        Rect rect;
        float y0, y1;
        bool open = false; // a roof terrace
    };
    Site& site_;
    const House& house_;
    Look look_;
    std::vector<Space> spaces_;
    bool closed_ = false; // nobody gets in
    std::vector<Hole> holes_;
    std::vector<std::pair<Rect, std::pair<float, float>>>
        shafts_; // cut through floors: where, and between which heights

    void FindSpaces();
    void FindDoors();
    void FindWindows();
    bool Within(float x, float z, float y) const;
    int FloorOf(float y) const;
    void Panel(Mesh& m, bool alongX, float plane, float side, float lo, float hi, float y0,
               float y1, Color c, bool reveal, Color rim, std::span<const Hole> covers = {},
               float corner = 0); // so far from its ends the wall begins to darken
    float ThicknessOf(const Space& s, int side) const; // of a room's wall
    void WallBoxes(bool alongX, float from, float to, float lo, float hi, float y0, float y1);
    void FillStoreys();
    void Shell();
    void Roofs();
    void LeanTo(Carpenter& carpenter, Rect r, int wall, float y);
    bool Bare() const { return house_.kind == "hideout"; } // rooms without an outside
    void AddRoom(const Space& s);
    void KeepSunOut(const Space& s);
    void HangLamps(const Space& s, Mesh& m);
    void Floorboards(Mesh& m, Rect whole, const std::vector<Rect>& parts, float y, Color c);
    void AddWindow(const Hole& h);
    void HangCurtains(const Hole& h);
    void AddDoor(const Hole& h);
    void AddStairs(const Stairs& s);
    void Slabs();
    std::vector<Bounds> OpeningsOf(const Space& s) const;
    void Painted(); // windows of storeys without rooms, doors of closed houses
};

Mesh& Pane(Mesh& m, Color glass, Vec3 at); // the ink of a window that nobody sees through
Bounds BoundsOf(const Collider& c);
Rect StairHole(const Stairs& s);
inline constexpr float kLiftStops[] = {0.15f, 40.8f, 73.2f, 77}; // in the tower
Rect LiftHole(const Plan& plan);
std::vector<Rect> Without(std::vector<Rect> list, const Rect& hole);

} // namespace art::town
