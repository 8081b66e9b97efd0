// The finished town: what the renderer, the physics, the navigation and the game take from it.
// Left-handed world, x right (east), y up, z forward (north), metres; yaw in degrees, 0 looks along
// +z, 90 along +x.
#pragma once
#include "art/shapes/Mesh.h"
#include "art/town/Contents.h"
#include "art/town/Rect.h"
#include "art/town/Volume.h"
#include "math/Bounds.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace art::town {

// Ground casts no shadow.
enum Material : uint8_t { Solid, Ground, Glass, Water, Trees, MaterialCount };

// One merged piece of the town. Mesh::lists holds what is drawn near, always and far.
struct Cell {
    enum Kind : uint8_t { Land, Shell, Inside } kind = Land;
    std::string building;  // of Shell and Inside
    int floor = 0;         // of Inside
    bool enclosed = false; // drawn only while the camera is inside its box
    float near = 90;       // metres from its box: up to there the near lists are drawn
    Vec3 lo{1e9f}, hi{-1e9f};
    Mesh mesh[MaterialCount];
};

// Steps: of stairs and low decks, for feet alone; bodies go on what is beneath.
enum class Layer : uint8_t { Ground, Wall, Water, Furniture, Trunk, Hedge, Steps };

struct Collider {
    enum Kind : uint8_t { Box, Ramp, Surface } kind = Box;
    Layer layer = Layer::Wall;
    Vec3 at{0}, half{0};
    float yaw = 0;        // Ramp: its top rises from -half.y at local -z to +half.y at local +z
    uint32_t surface = 0; // index into Town::surfaces
};
Bounds BoundsOf(const Collider& c);
struct SurfaceMesh {
    std::vector<Vec3> points;
    std::vector<uint32_t> triangles;
};

struct Node {
    std::string name;
    int parent = -1; // in Mover::nodes
    Vec3 at{0};      // in its parent; nodes[0] in the world
    float yaw = 0;
    int model = -1;                  // index into Town::models
    Vec3 slide{0};                   // how far it moves when open, along its own axes
    float turn = 0;                  // how far it turns when open, about its own y axis
    std::vector<Collider> colliders; // in its own space
};
struct Mover {
    enum Kind : uint8_t {
        SlidingDoor,
        TurningDoor,
        HouseDoor, // of a house that nobody can enter
        AutomaticDoor,
        Gate,
        LiftCar,
        ShaftDoor,
        Curtain,
        Stage,
        Switch
    } kind;
    std::string id, building;
    std::vector<Node> nodes;
    std::vector<float> stops; // LiftCar: heights
};
struct Model {
    std::string name;
    Mesh solid, glass;
};

struct Spot {
    std::string id; // a name of the plan, or the room's and a number
    Vec3 at{0};
    float yaw = 0;
    std::string room;
    float height = 0;    // of the seat or the bed above the floor
    std::string blanket; // its colour, as recipes write it; of beds alone
    bool isBath = false; // one lies in it
    std::string chair;   // that turns, by its path: it is not drawn with its room
};
struct Lamp {
    Vec3 at{0};
    Color color = 0xffe9b0;
    float candela = 100, reach = 10;
    bool inside = false;
};
struct RoomBox { // indoor light while the player is inside
    std::string id, building;
    Vec3 lo{0}, hi{0};
    bool isWooden = false;        // its floor
    std::vector<Bounds> openings; // doors, windows, stairs: all through which one sees out
};
struct SignPlace {
    std::string text, building;
    Vec3 at{0};
    float yaw = 0, width = 0, height = 0;
};
struct Street { // a straight piece of it, with its pavements; also of a path
    Vec3 from{0}, to{0};
    float width = 0;
    bool isForCars = false; // between two pavements; where one crosses it is for walkers again
};

struct Tree { // of the countryside: too many to be round each. Seen from near by, one is.
    Vec3 at{0};
    float yaw = 0, size = 1;
    int kind = 0; // index into Town::roundTrees
};
// Its uv lead to the trunk: see aside.glsl.
void AddTree(Mesh& wood, const Mesh& grown, const Tree& tree);

struct Town {
    std::vector<Cell> cells;
    std::vector<Collider> colliders;
    std::vector<SurfaceMesh> surfaces;
    std::vector<Model> models;
    std::vector<Mover> movers;
    std::vector<Spot> seats, beds, lecterns, boards, counters, points;
    std::vector<Spot> places; // of rides and other bodies
    std::vector<Spot> clocks; // the height is that of the dial
    std::vector<Spot> homes;  // doorsteps; the room is the building
    Contents contents;
    std::vector<Lamp> lamps;
    std::vector<std::vector<Vec3>> wires; // overhead, from pole to pole
    std::vector<RoomBox> rooms;
    std::vector<RoomBox> shafts; // of stairs and the lift, which are indoors, too
    std::vector<SignPlace> signs;
    std::vector<Volume> volumes;
    std::vector<Street> streets; // what comes later lies on what comes before
    std::vector<Street> roads;   // those for cars, without their pavements
    std::vector<Tree> trees;
    std::vector<Mesh> roundTrees;   // each encloses the plain one that stands in the cells
    std::vector<uint8_t> signSheet; // rgba, square, top row first; its first corner is white

    std::function<bool(Vec3)> isSoft;                             // the ground at somebody's feet
    std::function<std::optional<float>(float x, float z)> lawnAt; // its height, if there is one

    size_t Triangles() const;
};

struct Texts { // the contents of the files
    std::string plan, timetables, props, font;
};
Town Build(const Texts& texts, int threads = 0);
// A piece of it, without parks and landmarks, among hills. Plazas are paved and free of trees and
// posts.
Town BuildPiece(const Texts& texts, const Rect& area, std::vector<Rect> plazas = {});

} // namespace art::town
