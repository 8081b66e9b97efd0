// For lessons that need more than a desk.
#include "art/town/premises/school/School.h"

namespace art::town::school {

namespace {

constexpr float kMiddle = 4.73f; // of most blackboards

// One for each row of pupils, who sit on stools.
struct Workbench {
    // Benches gets these by position, so the order of body, top, sink and equip matters to its
    // callers.
    Color body, top, sink;
    void (*equip)(In& in, float x, float z); // beside each sink
};
// Sinks, taps, flasks and pots are all placed from this height.
constexpr float kBenchTop = 0.69f;

void Stool(Mesh& m, Color seat) {
    m.Ink(pal::kWood, Surface::Satin).Rod({0, 0, 0}, {0, 0.44f, 0}, 0.13f, 0.13f, 8, false);
    // The seat ends at 0.5, the height that the science and cooking rooms give to SeatPupils.
    m.Ink(seat).Rod({0, 0.44f, 0}, {0, 0.5f, 0}, 0.18f, 0.18f, 10);
}

void Sink(In& in, float x, float z, Color color) {
    // No hole is cut: the sink is a glossy slab that rises 6 mm out of the bench top.
    in.Box(x - 0.2f, z - 0.26f, x + 0.2f, z + 0.26f, kBenchTop - 0.01f, kBenchTop + 0.006f, color,
           false, Surface::Gloss);
    // On the side away from the pupils, who sit at the larger x.
    const Vec3 tap = in.At(x - 0.3f, z, kBenchTop);
    in.m.Ink(pal::kSteel, Surface::Gloss).Rod(tap, tap + Vec3{0, 0.25f, 0}, 0.018f, 0.018f, 6);
}

void Bench(In& in, float x, const Workbench& bench) {
    constexpr float kSouth = 1.13f, kNorth = 7.93f, kUnder = kBenchTop - 0.05f;
    // The closed body fills only the half away from the pupils. The other half has just the two
    // end panels.
    in.Box(x - 0.36f, kSouth, x - 0.04f, kNorth, 0, kUnder, bench.body, false);
    for (const float z : {kSouth, kNorth - 0.06f}) // there is room for knees between them
        in.Box(x - 0.04f, z, x + 0.36f, z + 0.06f, 0, kUnder, bench.body, false);
    // One solid for the whole bench, the room for knees included, so nobody walks in under the
    // top.
    in.Solid(x - 0.36f, kSouth, x + 0.36f, kNorth, 0, kUnder);
    in.Box(x - 0.4f, kSouth - 0.05f, x + 0.4f, kNorth + 0.05f, kUnder, kBenchTop, bench.top, false,
           Surface::Satin);
    // The bench ends at 7.93, so what is placed beside the second sink has less than 1.5 m to
    // spare. Flask uses 1 and ColdPot 1.1 of it.
    for (const float z : {2.43f, 6.43f}) {
        Sink(in, x, z, bench.sink);
        bench.equip(in, x, z);
    }
}

void Benches(In& in, const Workbench& bench) {
    const SeatGrid seats = SeatsOf(in);
    // TableBefore keeps the benches at the same distance from the pupils as long tables elsewhere.
    for (int row = 0; row < seats.rows; ++row) Bench(in, TableBefore(seats, row), bench);
}

void Flask(In& in, float x, float z) {
    const Vec3 foot = in.At(x, z + 1, kBenchTop);
    in.m.Ink(in.dice.Pick({0x7fd0eau, 0xf07a9au, 0x9adf7au}))
        .Rod(foot, foot + Vec3{0, 0.18f, 0}, 0.07f, 0.025f, 10);
}

void ColdPot(In& in, float x, float z) { // it steams only in lessons
    // Adds just the solid part of the pot to the room's own mesh.
    in.m.Add(in.site.cupboard.Get("Obj/KitchenNabe").solid, Move(in.At(x, z + 1.1f, kBenchTop)));
}

void Computer(Mesh& m) {
    m.Ink(0x2c3145, Surface::Satin).Box({-0.26f, 0.80f, 0.62f}, {0.26f, 1.14f, 0.65f});
    // The screen is 3 mm before its case and turned to -z, towards the pupil. Stand and keyboard
    // rest at 0.69, the top of the desk drawn by ComputerDesk.
    m.Ink(0x7fc4f0, Surface::Lamp)
        .Quad({0.24f, 0.82f, 0.617f}, {-0.24f, 0.82f, 0.617f}, {-0.24f, 1.12f, 0.617f},
              {0.24f, 1.12f, 0.617f});
    m.Ink(0x2c3145).Box({-0.04f, 0.69f, 0.62f}, {0.04f, 0.80f, 0.66f});
    m.Ink(pal::kWhite).Box({-0.2f, 0.69f, 0.34f}, {0.2f, 0.705f, 0.48f});
}

void ComputerDesk(Mesh& m, int) {
    m.Ink(0xe6eaf0, Surface::Satin).Box({-0.5f, 0.66f, 0.2f}, {0.5f, 0.69f, 0.78f});
    for (const float x : {-0.47f, 0.47f})
        m.Box({x - 0.02f, 0, 0.24f}, {x + 0.02f, 0.66f, 0.74f}, kNoTop);
    Computer(m);
    m.Ink(pal::kIron).Rod({0, 0, -0.02f}, {0, 0.4f, -0.02f}, 0.03f, 0.03f, 6, false);
    m.Ink(0x3f6fc0, Surface::Satin).Box({-0.21f, 0.4f, -0.22f}, {0.21f, 0.46f, 0.18f});
    m.Box({-0.2f, 0.55f, -0.26f}, {0.2f, 0.92f, -0.21f});
}

void Easel(Mesh& m, int pupil) { // and the stool before it
    constexpr Color kPaints[] = {0xf59bbb, 0x7fc8f0, 0xffd76a, 0x9adf7a, 0xf2803a};
    m.Ink(pal::kWood).Rod({0, 0, 0}, {0, 0.42f, 0}, 0.14f, 0.12f, 8, false);
    m.Rod({0, 0.42f, 0}, {0, 0.46f, 0}, 0.18f, 0.18f, 10);
    // The two front legs lean together, from 0.25 off the middle to 0.075, and the third comes
    // from behind to meet them near the top.
    for (const float x : {-0.25f, 0.25f})
        m.Rod({x, 0, 0.6f}, {x * 0.3f, 1.5f, 0.72f}, 0.018f, 0.015f, 5);
    m.Rod({0, 0, 0.98f}, {0, 1.45f, 0.74f}, 0.018f, 0.015f, 5);
    m.Box({-0.3f, 0.72f, 0.6f}, {0.3f, 0.75f, 0.68f});
    m.Ink(pal::kWhite).Box({-0.28f, 0.75f, 0.63f}, {0.28f, 1.2f, 0.655f});
    m.Ink(kPaints[pupil % 5]).Box({-0.2f, 0.82f, 0.622f}, {0.05f, 1.08f, 0.632f});
    // Two further on among five colours never gives the first one again: pupil 4 has 4 and 1. This
    // patch lies 4 mm before the other, since they overlap.
    m.Ink(kPaints[(pupil + 2) % 5]).Box({-0.02f, 0.9f, 0.618f}, {0.2f, 1.14f, 0.63f});
}

void RedChair(Mesh& m, int) {
    m.Ink(pal::kVelvet, Surface::Satin).Box({-0.2f, 0.41f, -0.2f}, {0.2f, 0.46f, 0.2f});
    m.Box({-0.19f, 0.6f, -0.2f}, {0.19f, 0.82f, -0.17f});
    MetalLegs(m, 0.82f);
}

void WritingTable(Mesh& m, int) { // low, with a cushion
    m.Ink(0x5a6fa0, Surface::Satin).Box({-0.27f, 0.004f, -0.27f}, {0.27f, 0.06f, 0.27f});
    m.Ink(pal::kDarkWood, Surface::Satin).Box({-0.42f, 0.28f, 0.3f}, {0.42f, 0.32f, 0.68f});
    for (const float x : {-0.38f, 0.38f})
        m.Box({x - 0.02f, 0, 0.34f}, {x + 0.02f, 0.28f, 0.64f}, kNoTop);
    // The paper starts 1 mm over the table top at 0.32.
    m.Ink(pal::kWhite).Box({-0.12f, 0.321f, 0.34f}, {0.12f, 0.326f, 0.62f});
}

} // namespace

void ScienceRoom(In& in) {
    in.wares = wares::Medicine;
    NameOverDoor(in, in.room.id);
    // draw is a plain function pointer, so the lambda cannot capture anything and has the colour
    // written into it. No solid is given, as the benches bring their own.
    SeatPupils(in, {[](Mesh& m, int) { Stool(m, 0x5a8fa0); }, 0.5f});
    Benches(in, {0xd8e0e0, 0x3f4a54, 0x8fa8b4, Flask});
    Blackboard(in, kMiddle, Sign::BoardScience);
    in.Shelf(East, 0.83f, 5.83f, 0.4f, 1.7f, 4, 0xb8c8c8);
    in.Poster(Sign::Posters, South, in.floor.x1 - 2, 1.4f, 0.9f);
}

void CookingRoom(In& in) {
    in.wares = wares::Crockery;
    NameOverDoor(in, in.room.id);
    SeatPupils(in, {[](Mesh& m, int) { Stool(m, 0xf2a35a); }, 0.5f});
    Benches(in, {0xf6f0e4, 0xe2bd8a, 0xb8c4cc, ColdPot});
    Blackboard(in, kMiddle, Sign::BoardCooking);
    in.Shelf(East, 0.83f, 5.83f, 0.4f, 1.7f, 4, pal::kWhite);
    in.Prop("Obj/RefrigeratorA", in.floor.x1 - 0.45f, 6.93f, 90);
}

void ComputerRoom(In& in) {
    NameOverDoor(in, in.room.id);
    // The desk's block is centred 0.52 ahead and 0.27 deep to either side, from 0.25 to 0.79, and
    // 0.8 high.
    SeatPupils(in, {ComputerDesk, 0.46f, {0.5f, 0.4f, 0.27f}, 0.52f});
    Blackboard(in, kMiddle, Sign::BoardComputer);
}

void ArtRoom(In& in) {
    in.wares = wares::Paints;
    NameOverDoor(in, in.room.id);
    // The block stands for the easel alone, from 0.56 to 0.88 ahead and 1.2 high, up to the top of
    // the canvas.
    SeatPupils(in, {Easel, 0.46f, {0.3f, 0.6f, 0.16f}, 0.72f});
    Blackboard(in, kMiddle, Sign::BoardArt);
    in.Shelf(East, 0.83f, 6.83f, 0.42f, 1.3f, 3);
}

void MusicRoom(In& in) {
    in.wares = wares::Records;
    NameOverDoor(in, in.room.id);
    SeatPupils(in, {RedChair, 0.46f, kChair});
    Stand(in, GrandPiano(), 1.5f, 2.03f);
    in.Stool(1.5f, 3.25f, 180, 0.4f, 0x2a2a34, "piano");
    // Further along than kMiddle: the board is 5 m wide and so begins at 3.73, past the piano and
    // its stool.
    Blackboard(in, 6.23f, Sign::BoardMusic);
    in.Shelf(East, 0.83f, 4.83f, 0.4f, 1.2f, 3);
}

void CalligraphyRoom(In& in) {
    NameOverDoor(in, in.room.id);
    in.Tatami();
    // Twice 0.16 is 0.32, the height of the low table, so the solid ends with its top.
    SeatPupils(in, {WritingTable, 0.06f, {0.42f, 0.16f, 0.2f}, 0.49f});
    Brushwork(in, 1.63f, 1.3f, 1.2f, 1.1f);
    Blackboard(in, kMiddle, Sign::BoardBrush);
}

} // namespace art::town::school
