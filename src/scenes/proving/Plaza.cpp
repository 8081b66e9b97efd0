/*
 * Builds an outdoor square out of meshes made in code, ready props and moving parts. The helpers
 * shape a mesh around its own origin, and AddPart hangs it as a solid child at its place. The lift
 * and the turntable also get a rider area from MakeCarrier. Measures depend on one another: kDeck
 * sets the stairs, the deck and the lift's travel, so change it there and not in single parts.
 */
#include "scenes/proving/Plaza.h"

#include "actions/SitObject.h"
#include "art/shapes/Palette.h"
#include "characters/People.h"
#include "engine/navigation/NavGround.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/MeshRenderer.h"
#include "kit/Layers.h"
#include "kit/characters/CharacterFootsteps.h"
#include "kit/services/Carrier.h"
#include "props/Props.h"
#include "scenes/Content.h"
#include "scenes/proving/BallCannon.h"
#include "scenes/proving/Platforms.h"
#include "scenes/proving/SwingingSack.h"
#include "world/water/Water.h"

using art::Mesh;
namespace pal = art::pal;

namespace {

constexpr float kDeck = 2.8f; // height of the lookout

// A flight of solid steps that rises along +x from the origin.
Mesh Steps(int count, float length, float width) {
    Mesh m;
    // With 16 steps over 4.8 metres, one rises 0.175 and goes 0.3 deep, and the last ends level
    // with the deck.
    const float rise = kDeck / float(count), run = length / float(count);
    for (int i = 0; i < count; ++i) {
        const float x = run * float(i), top = rise * float(i + 1);
        // A layer reaches from its own edge to the far end, so the layers together fill the
        // flight.
        m.Ink(i % 2 ? pal::kPaleWood : pal::kWood)
            .Box({x, top - rise, -width / 2}, {length, top, width / 2});
    }
    return m;
}

void AddRailing(Mesh& m, Vec3 a, Vec3 b) {
    const Vec3 up{0, 1, 0};
    // Counts gaps, not posts: 5.8 metres give 5 gaps and so 6 posts, 1.16 apart. At least one gap
    // keeps the division below from dividing by zero.
    const int posts = std::max(1, int(Distance(a, b) / 1.1f));
    m.Ink(pal::kWhite, Surface::Satin).Rod(a + up, b + up, 0.05f, 0.05f);
    m.Rod(a + up * 0.5f, b + up * 0.5f, 0.03f, 0.03f);
    for (int i = 0; i <= posts; ++i) {
        const Vec3 foot = Blend(a, b, float(i) / float(posts));
        m.Ink(pal::kMint, Surface::Satin).Rod(foot, foot + up * 1.05f, 0.055f, 0.055f);
    }
}

Mesh Deck(float half) {
    Mesh m;
    for (int i = 0; i < 6; ++i) { // planks
        const float x = -half + half * float(i) / 3;
        m.Ink(i % 2 ? pal::kWood : pal::kPaleWood)
            .Box({x, kDeck - 0.16f, -half}, {x + half / 3, kDeck, half});
    }
    // The legs end 0.1 below the surface, inside planks 0.16 thick, so their tops stay hidden.
    for (const float x : {-half + 0.2f, half - 0.2f})
        for (const float z : {-half + 0.2f, half - 0.2f})
            m.Ink(pal::kDarkWood).Rod({x, 0, z}, {x, kDeck - 0.1f, z}, 0.13f, 0.11f);
    // Two sides get a railing and share a corner; the other two stay open for the stairs and the
    // lift.
    AddRailing(m, {half - 0.1f, kDeck, -half + 0.1f}, {half - 0.1f, kDeck, half - 0.1f});
    AddRailing(m, {-half + 0.1f, kDeck, -half + 0.1f}, {half - 0.1f, kDeck, -half + 0.1f});
    return m;
}

Object& AddPart(Object& to, Content& content, const char* name, Vec3 at, Mesh mesh) {
    Object& part = to.AddChild(name, at);
    content.models.AddSolidMesh(part, std::move(mesh));
    return part;
}

// Whoever stands on it comes along.
void MakeCarrier(Object& platform, Vec3 size, float top) {
    Object& area = platform.AddChild("Riders");
    area.Add<BoxCollider>([&](BoxCollider& box) {
        // The area starts at the platform's surface and reaches 1.2 above it.
        box.Center = {0, top + 0.6f, 0};
        box.Size = {size.x, 1.2f, size.z};
        box.SetTrigger(true);
    });
    area.Add<Carrier>();
}

void AddLookout(Object& plaza, Content& content) {
    constexpr float half = 3;
    const Vec3 at{12, 0, -2};
    AddPart(plaza, content, "Lookout", at, Deck(half)).tag = CharacterFootsteps::kWood;
    // Starts 4.8 before the deck's edge, the length of the flight, so that the top step meets the
    // planks.
    AddPart(plaza, content, "Stairs", at + Vec3{-half - 4.8f, 0, -1}, Steps(16, 4.8f, 2.2f)).tag =
        CharacterFootsteps::kWood;

    constexpr float size = 1.1f;
    Mesh block; // it rises out of the ground, and nobody gets below it
    block.Ink(pal::kRoofTeal, Surface::Satin).Box({-size, 0, -size}, {size, 0.1f, size});
    // As deep as the deck is high: with the lift up at 2.7, the column still ends 0.1 below the
    // ground.
    block.Ink(pal::kCream, Surface::Satin).Box({-size, -kDeck, -size}, {size, 0, size});
    Object& lift = AddPart(plaza, content, "Lift", at + Vec3{0, 0.01f, half + size + 0.05f}, block);
    Lift& mover = lift.Add<Lift>();
    // The block's top is 0.1 above its origin, so at 2.7 it is flush with the deck at 2.8. Low
    // equals the height it is placed at, so it starts without a jolt.
    mover.Low = 0.01f, mover.High = kDeck - 0.1f;
    lift.Add<NavSurface>().Area = kNavBlocked;
    MakeCarrier(lift, {2 * size, 0, 2 * size}, 0.1f);
}

void AddTurntable(Object& plaza, Content& content) {
    constexpr float radius = 2.2f, height = 0.14f;
    Mesh disc;
    // Twelve slices of 30 degrees close the circle, and an even number lets the two colours
    // alternate across the seam.
    for (int i = 0; i < 12; ++i) { // slices, so that one sees it turn
        const float a = Rad(30 * float(i)), b = Rad(30 * float(i + 1));
        const Vec3 from{radius * std::cos(a), height, radius * std::sin(a)},
            to{radius * std::cos(b), height, radius * std::sin(b)};
        disc.Ink(i % 2 ? pal::kBlossomDeep : pal::kCream, Surface::Satin);
        disc.Fan(std::array{Vec3{0, height, 0}, to, from});
        disc.Quad(from, to, to - Vec3{0, height, 0}, from - Vec3{0, height, 0});
    }
    Object& table = AddPart(plaza, content, "Turntable", {-10, 0, 5}, disc);
    table.Add<Turntable>();
    table.Add<NavSurface>().Area = NavSurface::kLeftOut;
    MakeCarrier(table, {2 * radius, 0, 2 * radius}, height);
    // The figure and the bench are added to the table and not to the plaza, so they turn with it.
    AddFigure(table, content.cast.At(34).objectName, {0, height, 0.9f});
    if (const Ref<Object> bench = AddProp(table, "Obj/ChairBenchPark", {0, height, -0.7f}, 180))
        for (SitObject* seat : bench->GetAllBelow<SitObject>(Among::All))
            seat->ParentSet = seat->MoveInstant = true;
}

void AddBasin(Object& plaza, Content& content) {
    constexpr float x = 3.4f, z = 2.2f, rim = 0.45f, level = 0.34f;
    Mesh wall;
    // Two long walls span the full width and two short ones fit between them. The short ones
    // overlap the long by 0.01 to leave no gap, and are 2 millimetres lower so that their tops do
    // not flicker in one plane.
    for (const auto& [lo, hi] : {std::pair{Vec3{-x, 0, z - 0.3f}, Vec3{x, rim, z}},
                                 {{-x, 0, -z}, {x, rim, -z + 0.3f}},
                                 {{-x, 0, -z + 0.29f}, {-x + 0.3f, rim - 0.002f, z - 0.29f}},
                                 {{x - 0.3f, 0, -z + 0.29f}, {x, rim - 0.002f, z - 0.29f}}})
        wall.Ink(pal::kStone, Surface::Satin).RoundBox(lo, hi, 0.05f);
    wall.Ink(0x8fd8ea).Box({-x + 0.2f, 0, -z + 0.2f}, {x - 0.2f, 0.03f, z - 0.2f});
    Object& basin = AddPart(plaza, content, "Basin", {-7, 0, -7}, wall);

    Mesh water;
    // The sheet reaches 0.1 into the walls, so no slit shows at the edge.
    water.Ink(pal::kWater, Surface::Gloss)
        .Quad({x - 0.2f, level, -z + 0.2f}, {-x + 0.2f, level, -z + 0.2f},
              {-x + 0.2f, level, z - 0.2f}, {x - 0.2f, level, z - 0.2f});
    Object& surface = basin.AddChild("Water");
    content.models.AddMesh(surface, std::move(water), Look::Water);
    surface.SetLayer(Layer::Water);
    surface.Add<BoxCollider>([&](BoxCollider& box) {
        box.Center = {0, level / 2, 0};
        // Just the space between the walls, which are 0.3 thick on either side, from the ground up
        // to the water level.
        box.Size = {2 * x - 0.6f, level, 2 * z - 0.6f};
        box.SetTrigger(true);
    });
    surface.Add<Water>([&](Water& shallow) {
        shallow.DontSwim = true;
        shallow.FogHeight = level;
    });
}

void AddCrates(Object& plaza, Content& content) {
    constexpr Color colors[] = {pal::kRoofRed, pal::kRoofBlue, pal::kGold, pal::kRoofTeal};
    for (int i = 0; i < 4; ++i) {
        // Sizes alternate between 0.7 and 0.8. The mesh is built around its centre, so the crate
        // is placed half its size above the ground and its collider needs no offset.
        const float size = 0.7f + 0.1f * float(i % 2), half = size / 2;
        Mesh box;
        box.Ink(pal::kPaleWood).RoundBox(Vec3{-half}, Vec3{half}, 0.03f);
        box.Ink(colors[i], Surface::Satin)
            .Box({-half - 0.004f, -0.07f, -half - 0.004f}, {half + 0.004f, 0.07f, half + 0.004f});
        Object& crate =
            plaza.AddChild("Crate", {1.6f * float(i), half, 7}, {0, 12.f * float(i), 0});
        // A rigid body moves the crate, so its mesh must not count as static.
        content.models.AddMesh(crate, std::move(box)).IsStatic = false;
        crate.SetLayer(Layer::LooseProp);
        crate.Add<BoxCollider>().Size = Vec3{size};
        crate.Add<RigidBody>().SetMass(12);
    }
}

void AddProps(Object& plaza) {
    constexpr struct {
        const char* path;
        Vec3 at;
        float yaw;
    } props[] = {{"Obj/ChairBenchPark", {-15, 0, -1}, 90}, {"Obj/ChairBenchPark", {-15, 0, 2}, 90},
                 {"Obj/ChairBenchPark", {1, 0, -9}, 0},    {"Obj/ChairBenchPark", {4, 0, -9}, 0},
                 {"Obj/PlantVaseStandA", {-1, 0, -9}, 0},  {"Obj/PlantVaseStandA", {6, 0, -9}, 0},
                 {"Obj/SafetyCone", {-1, 0, 8.6f}, 0},     {"Obj/SafetyCone", {7, 0, 8.6f}, 0},
                 {"Obj/OutsideLight", {-13, 0, -9}, 180},  {"Obj/OutsideLight", {3, 0, -9.5f}, 180},
                 {"Obj/OutsideLight", {-5, 0, 9.5f}, 0},   {"Obj/OutsideLight", {15, 0, 6}, 90}};
    for (const auto& each : props) AddProp(plaza, each.path, each.at, each.yaw);
}

} // namespace

void AddPlaza(Object& plaza, Content& content) {
    AddLookout(plaza, content);
    AddTurntable(plaza, content);
    AddBasin(plaza, content);
    AddCrates(plaza, content);
    AddBallCannon(plaza, content, {16, 0, 9}, {8.6f, 0, 9});
    AddSwingingSack(plaza, content, {0.3f, 0, -5.4f});
    AddProps(plaza);
}
