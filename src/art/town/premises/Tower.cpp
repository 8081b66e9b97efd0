/*
 * Furnishes three floors of a tower, its front and its roof, with a lift running through the
 * whole. The plan's thing "lift" is the one source for the shaft's place: the walls on the floors,
 * the hole in the roof terrace, the moving car with its doors and the little house on the roof are
 * derived from it. Two systems of coordinates meet here: the lift is built in the town's metres,
 * most other things in those of the room or house, and Own and At lead from one to the other.
 */
#include "art/town/premises/PaintedWalls.h"
#include "art/town/premises/Premises.h"
#include "art/town/rooms/Ornaments.h"

namespace art::town {

namespace {

constexpr Color kNavy = 0x3f5a8f, kSky = 0x5a8fd0, kMist = 0xdfe8f6, kTeal = 0x5fb0b8,
                kFoam = 0xe8f6f4, kAmber = 0xd9a441, kCream = 0xfff0d0;

// The shaft of the lift, open towards the south, where the game puts a door. Like all of the lift,
// it stands where the plan says, in the town's metres.
void LiftWalls(Site& site, Mesh& m, float foot, float high) {
    // kDoor is half the width of the opening, which is thus 1.36 wide.
    constexpr float kThick = 0.12f, kDoor = 0.68f, kDoorHigh = 2.1f;
    const Rect q = site.plan.FindThing("lift").rect;
    const float x = q.Middle().x, front = q.z0 + kThick;
    // Draws the piece and makes the same box solid, so the two cannot drift apart. The pieces end
    // at one height and differ in where they begin.
    const auto wall = [&](const Rect& r, float from) {
        const Vec3 lo{r.x0, from, r.z0}, hi{r.x1, foot + high, r.z1};
        m.Box(lo, hi, kNoBottom);
        site.Box(lo, hi);
    };
    wall({q.x0, q.z0, x - kDoor, front}, foot);
    wall({x + kDoor, q.z0, q.x1, front}, foot);
    // The lintel begins 2.1 over the foot, so high has to be more than that.
    wall({x - kDoor, q.z0, x + kDoor, front}, foot + kDoorHigh);
    wall({q.x0, front, q.x0 + kThick, q.z1}, foot);
    wall({q.x1 - kThick, front, q.x1, q.z1}, foot);
    wall({q.x0 + kThick, q.z1 - kThick, q.x1 - kThick, q.z1}, foot);
}

void Landing(In& in, float high) { // alike on all floors
    // Has to come first, as LiftWalls sets no colour of its own and draws with the ink it finds.
    in.m.Ink(0xe9dfd0);
    LiftWalls(in.site, in.m, in.room.y0, high);
    // LiftWalls used the rectangle as the plan has it; the rug and the urns need it in the room's
    // own coordinates.
    const Rect lift = in.Own(in.site.plan.FindThing("lift").rect);
    const float x = lift.Middle().x, z = lift.z0;
    Beams(in, 4, kMist, true);
    in.Rug(x - 1.3f, z - 3.4f, x + 1.3f, z - 0.2f, kNavy, 0x8fb0dc);
    for (const float aside : {-2.1f, 2.1f}) Stand(in, FlowerUrn(in.dice), x + aside, z + 0.3f);
}

void PlantsByWindows(In& in, std::initializer_list<float> places) {
    for (const float x : places)
        for (const float z : {0.69f, 25.99f}) in.Plant(x, z);
}

void Lobby(In& in) {
    in.Counter(1.34f, 13.69f, 2.14f, 19.69f, pal::kWhite, kNavy, "Tower reception", 90);
    in.Rug(8.34f, 2.69f, 14.34f, 12.69f, kSky, kMist);
    in.Lounge(3.84f, 5.19f, 0, kNavy, kMist);
    in.Lounge(18.84f, 5.19f, 0, kNavy, kMist);
    in.Lounge(18.84f, 14.19f, 90, kTeal, kFoam);
    PlantsByWindows(in, {0.74f, 14.84f, 21.84f});
    Landing(in, in.High());
    for (const float x : {7.34f, 15.34f})
        for (const float z : {8.99f, 16.69f})
            Stand(in, Column(in.High(), pal::kWhite, kNavy), x, z);
    in.Words("tower", 11.14f, 17.63f, 3, 180, 0.26f, 0.04f, Surface::Lamp);
    for (const float x : {5.34f, 17.34f}) Stand(in, Lockers(10, 4, pal::kSteel), x, 22.69f, 180);
    Stand(in, Aquarium(in.dice), 18.84f, 9.69f);
    Stand(in, Planter(4, in.dice), 3.84f, 10.19f);
    in.m.Add(Chandelier(), Move(in.At(11.34f, 8.19f, in.High())));
}

void Wardrobes(In& in) { // on both sides of the wall between two flats
    for (const float z : {1.69f, 3.09f, 5.69f}) {
        // Both rows keep 0.32 from the wall that Flats builds from 11.04 to 11.14, and face away
        // from it.
        Stand(in, Wardrobe(0xd8c8b0), 10.72f, z, -90);
        Stand(in, Wardrobe(0x9fc4e0), 11.46f, z, 90);
    }
}

void Flats(In& in) {
    // Own is needed as LiftHole answers in the town's coordinates, while the room's rugs are kept
    // in its own.
    in.rugs.push_back(in.Own(LiftHole(in.site.plan))); // so that no rug and no table comes there
    for (const float x : {3.34f, 7.34f, 17.34f, 20.74f}) in.Bed(x, 1.69f, 0);
    in.Prop("Obj/Obj_DiningSet4", 4.84f, 9.69f);
    in.Prop("Obj/SofaBLong", 19.34f, 10.69f, -90);
    in.Against("Obj/Kitchen", West, 18.69f);
    in.Against("Obj/RefrigeratorA", West, 21.09f);
    in.Box(11.04f, 0.09f, 11.14f, 7.69f, 0, 2.6f, 0xf2ead8); // between the flats
    Landing(in, in.High());
    // Centred between the beds of either flat: (3.34 + 7.34) / 2 = 5.34 and (17.34 + 20.74) / 2 =
    // 19.04.
    for (const float x : {5.34f, 19.04f}) in.Rug(x - 3.2f, 0.59f, x + 3.2f, 4.69f, kAmber, kCream);
    Wardrobes(in);
    for (const float x : {4.34f, 18.34f}) Stand(in, Planter(5, in.dice), x, 6.69f);
    in.Lounge(18.34f, 22.19f, 0, kTeal, kFoam);
    in.Prop("Obj/IslandKitchen", 3.34f, 19.19f, 90);
    Stand(in, Aquarium(in.dice), 6.84f, 14.19f);
    Dress(in, {.wood = 0xd8c8b0, .cloth = kSky, .hasTables = true});
}

void ComputerDesk(In& in) {
    in.Box(18.74f, 16.99f, 19.94f, 17.44f, 0.66f, 0.7f, pal::kWhite, false, Surface::Satin);
    in.Solid(18.74f, 17.01f, 19.94f, 17.44f, 0, 0.7f);
    for (const float x : {18.84f, 19.84f})
        in.Box(x - 0.03f, 17.09f, x + 0.03f, 17.39f, 0, 0.66f, pal::kSteel, false);
    in.Box(19.04f, 17.04f, 19.64f, 17.08f, 0.78f, 1.12f, 0x2c3145, false);
    in.Box(19.07f, 17.08f, 19.61f, 17.086f, 0.8f, 1.1f, 0x7fc4f0, false, Surface::Lamp);
    in.Chair(19.34f, 17.69f, 180, 0xf07a9a);
    // Gives no position, so it has to follow directly on the chair it is meant for.
    in.NameSeat("Zeruv_Chair");
}

void SkyBar(In& in) {
    in.Counter(1.34f, 19.69f, 2.04f, 25.69f, kNavy, pal::kWhite, "Sky bar", 90);
    in.Shelf(West, 19.69f, 25.69f, 0.34f, 1.6f, 4, kNavy);
    for (const float z : {20.49f, 22.29f, 24.09f}) in.Stool(2.74f, z, -90, 0.62f, kSky);
}

void Telescope(In& in, float x, float z) { // looks east
    // The end at +x is higher, 1.4 against 1.25, so the tube points a little upwards.
    in.m.Ink(0xe8ecf2, Surface::Gloss)
        .Rod(in.At(x - 0.1f, z, 1.25f), in.At(x + 0.5f, z, 1.4f), 0.09f, 0.12f, 10);
    in.m.Ink(pal::kSteel).Rod(in.At(x, z), in.At(x, z, 1.25f), 0.05f, 0.04f, 7);
}

void TopLounge(In& in) {
    ComputerDesk(in);
    for (const float x : {2.34f, 6.34f})
        for (const float z : {2.69f, 6.69f, 10.69f})
            in.Table(x, z, 0.45f, pal::kWhite, 2, 90, kSky);
    SkyBar(in);
    in.Lounge(14.84f, 4.69f, 0, kNavy, kMist);
    in.Lounge(9.84f, 11.29f, 90, kTeal, kFoam);
    in.Lounge(7.34f, 23.69f, 0, 0x8f6ac0, 0xeee4f8);
    in.Lounge(17.84f, 23.29f, 90, kAmber, kCream);
    PlantsByWindows(in, {0.74f, 11.34f, 21.84f});
    for (const float z : {5.69f, 19.69f}) Telescope(in, 21.84f, z);
    Landing(in, 3.3f);
    Stand(in, GrandPiano(), 15.84f, 9.29f, 200);
}

void RoofGarden(Outside& out) {
    const float y = out.house.roof;
    // A fixed seed keeps the garden the same on every build. The six planters draw from it in
    // turn, so their order counts too.
    Chance dice(21);
    // Cuts the lift's hole out of the terrace, which would otherwise lie across the shaft.
    out.Terrace(Without({out.walls}, out.Own(LiftHole(out.site.plan))), 0xd4d2cc, pal::kSteel);
    for (const float x : {3.59f, 19.59f})
        for (const float z : {4.94f, 10.94f, 16.94f}) {
            out.m.Add(Planter(4, dice), Move({x, y, z}));
            out.Solid({x - 2, y, z - 0.3f}, {x + 2, y + 0.8f, z + 0.3f}, Layer::Furniture);
            // Goes straight to the site, past the house's own frame, hence out.At for the place.
            out.site.Prop(out.site.Shell(out.inTown), "Obj/ChairBenchPark",
                          out.At({x, y, z - 0.75f}), 180, "tower_roof");
        }
}

// Blue strips up its corners, and a crown of light.
void Strips(Outside& out) {
    const float top = out.house.roof;
    for (const Side side : kAllWalls) {
        const auto [wide, frame] = WallTowards(out, side);
        const Local wall(out.m, frame);
        // wide is half the wall. A strip is 0.68 broad with its middle 0.35 from the corner, which
        // leaves 0.01 at the edge.
        for (const float x : {0.35f - wide, wide - 0.35f})
            out.carpenter.Box({x - 0.34f, 4.6f, 0}, {x + 0.34f, top + 0.3f, 0.22f}, 0x6f9fd8,
                              Surface::Matt, kNoBack);
        out.carpenter.Box({-wide, top - 0.25f, 0}, {wide, top - 0.05f, 0.16f}, 0xffe9b0,
                          Surface::Lamp, kNoBack);
    }
}

void Mast(Outside& out) {
    const Vec3 foot{3.59f, out.house.roof, 23.94f}, tip = foot + Vec3{0, 9, 0};
    out.m.Ink(pal::kSteel, Surface::Satin).Rod(foot, tip, 0.09f, 0.03f, 6);
    out.m.Ink(0xff4a3a, Surface::Lamp).Ball(tip, Vec3{0.16f}, 8, 5);
}

void Canopy(Outside& out) {
    const Vec3 lo{7.09f, 3.6f, -2.6f}, hi{16.09f, 3.85f, 0};
    out.carpenter.Box(lo, hi, pal::kWhite);
    out.Solid(lo, hi);
    for (const float x : {7.59f, 15.59f}) out.Post({x, 0, -2.3f}, 3.6f, 0.16f, 10, pal::kWhite);
    for (const float x : {9.09f, 14.09f}) {
        out.carpenter.Box({x - 0.9f, 3.56f, -1.5f}, {x + 0.9f, 3.61f, -1.1f}, pal::kLamp,
                          Surface::Lamp, kNoTop);
        out.Lamp({x, 2.3f, -1.3f}, pal::kLamp, 50, 11);
    }
    out.Sign("tower", {11.59f, 3.87f, -2.5f}, 180, 0.72f, 0.07f);
}

constexpr float kLiftHouse = 2.7f; // its height, on the roof

// Where the game puts its car and its doors.
void Lift(Outside& out) {
    const std::string& id = out.house.id;
    const Thing& lift = out.site.plan.FindThing("lift");
    const Rect& q = lift.rect;
    const Vec2 middle = q.Middle();
    // Must hold at least one level, since stops[0] is where the shaft begins and the car starts.
    const std::vector<float>& stops = lift.levels;
    Town& town = out.site.out;
    // The shaft runs on to the top of the walls that LiftHouse builds, so both use kLiftHouse.
    town.shafts.push_back(
        {"lift", id, {q.x0, stops[0], q.z0}, {q.x1, out.inTown.roof + kLiftHouse, q.z1}});
    Node car{"Shaft", -1, {middle.x, stops[0], middle.y}, 180};
    town.movers.push_back({Mover::LiftCar, "TowerLift", id, {car}, stops});
    // One door for each stop, in the shaft's front wall at q.z0. The number in its name is the
    // stop's index and starts at 0.
    for (size_t i = 0; i < stops.size(); ++i) {
        Node door{"Landing", -1, {middle.x, stops[i], q.z0}, 180};
        town.movers.push_back(
            {Mover::ShaftDoor, "TowerLift door " + std::to_string(i), id, {door}, {}});
    }
}

void LiftHouse(Outside& out) {
    // The walls go into the town's shell and take the roof's height from inTown; the slab over
    // them is drawn in the house's own coordinates, with house.roof. Mixing the two would pull
    // them apart.
    Mesh& m = out.site.Shell(out.inTown).mesh[Solid];
    LiftWalls(out.site, m.Ink(0xdfe6ee), out.inTown.roof, kLiftHouse);
    const Rect q = out.Own(out.site.plan.FindThing("lift").rect);
    const float top = out.house.roof + kLiftHouse;
    out.carpenter.Box({q.x0 - 0.2f, top, q.z0 - 0.5f}, {q.x1 + 0.2f, top + 0.2f, q.z1 + 0.2f},
                      pal::kWhite);
}

void Front(Outside& out) {
    Strips(out);
    Canopy(out);
    RoofGarden(out);
    Mast(out);
    Lift(out);
    LiftHouse(out);
}

constexpr Interior kRooms[] = {
    {"tower_lobby", Lobby}, {"tower_11", Flats}, {"tower_20", TopLounge}};

} // namespace

extern const Premises kTower{"tower", kRooms, Front};

} // namespace art::town
