/*
 * Furnishes the five rooms of the gang's hideout and models its mascot, a peach. The Add functions
 * shape the peach through GirthAt and OnPeach, so a change to its outline carries the headband and
 * face along. Peach joins the parts into one mesh, which Entrance flattens against a wall and
 * PeachOnPedestal stands in the middle of the hall. The table at the end ties the rooms to their
 * ids and colours.
 */
#include "art/town/premises/Premises.h"

namespace art::town {

namespace {

constexpr Color kPink = 0xc84a7a, kRose = 0xffd6e2, kMarble = 0xfff0f4;

// The gang's mascot, yellow below and pink at its tip, with a headband. It looks along z.
constexpr float kTall = 0.76f;
// Radius at height `up`, which runs from -1 at the bottom to 1 at the top. The last factor makes
// the upper half slimmer: 0.8 at the middle, about 0.66 at 0.5. The max keeps rounding at the ends
// from giving a negative root.
float GirthAt(float up) { return 0.8f * std::sqrt(std::max(0.f, 1 - up * up)) * (1 - 0.1f * up); }
// A point on the front of the skin, `lift` metres out along z. x must stay within the girth at
// that height, or the root has no real value.
Vec3 OnPeach(float up, float x, float lift) {
    const float girth = GirthAt(up);
    return {x, kTall * up, std::sqrt(girth * girth - x * x) + lift};
}

void AddFruit(Mesh& m) {
    constexpr int kRows = 20;
    std::vector<Ring> rings;
    for (int i = 0; i <= kRows; ++i) {
        // The cosine crowds the rings towards both ends, where the girth changes fastest.
        const float up = -std::cos(kPi * float(i) / kRows);
        // The eighth power leaves the body alone and draws out just the top: at up = 0.5 it is
        // 0.004, at 1 it lifts the tip by the full 0.16.
        const float tip = std::pow(std::max(up, 0.f), 8.f);
        // Yellow up to up = -0.75, then blending, and full pink from 0.5 on.
        const Color color = Mixed(0xffdc90, 0xfb94a4, std::clamp(0.6f + 0.8f * up, 0.f, 1.f));
        rings.push_back(
            FlatRing({0, kTall * up + 0.16f * tip, 0}, GirthAt(up), GirthAt(up), color));
    }
    m.Ink(0xffffff, Surface::Satin).Loft(rings, 28);
}

void AddHeadband(Mesh& m) {
    std::vector<Ring> band;
    // The outer rings lie 0.02 under the skin and the inner two 0.03 above it, so the band's edges
    // sink into the fruit and leave no gap.
    for (const auto& [up, out] :
         {std::pair{0.48f, -0.02f}, {0.5f, 0.03f}, {0.66f, 0.03f}, {0.68f, -0.02f}}) {
        const float girth = GirthAt(up) + out;
        band.push_back(FlatRing({0, kTall * up, 0}, girth, girth));
    }
    m.Ink(0xfdfbf5).Loft(band, 28);
    m.Ink(0xd8343a).Ball(OnPeach(0.58f, 0, 0.02f), {0.07f, 0.07f, 0.025f}, 12, 6);
    // At the back, level with the disc on the front, and half way up the band.
    const Vec3 knot{0, 0.58f * kTall, -GirthAt(0.58f) - 0.05f};
    m.Ink(0xfdfbf5).Ball(knot, {0.07f, 0.06f, 0.06f});
    for (const float side : kSides)
        m.Rod(knot, knot + Vec3{0.24f * side, -0.22f, -0.1f}, 0.02f, 0.06f, 6);
}

void AddSmile(Mesh& m) {
    for (const float side : kSides) {
        m.Ink(0x3a2430, Surface::Gloss)
            .Ball(OnPeach(0.14f, 0.24f * side, 0), {0.06f, 0.1f, 0.03f}, 12, 8);
        // The glint sits higher, a little inwards and 0.025 farther out, so the eye does not
        // swallow it.
        m.Ink(0xffffff).Ball(OnPeach(0.2f, 0.22f * side, 0.025f), {0.022f, 0.03f, 0.012f}, 8, 4);
        m.Ink(0xff8a9a).Ball(OnPeach(-0.1f, 0.42f * side, 0), {0.09f, 0.055f, 0.03f}, 12, 6);
    }
    std::vector<Vec3> mouth;
    // The limit lies past 0.13 so that rounding cannot drop the last point; the step gives eleven.
    for (float x = -0.13f; x < 0.14f; x += 0.026f)
        mouth.push_back(OnPeach(-0.16f + 7 * x * x, x, 0.005f));
    m.Ink(0x8a2a40).Tube(mouth, 0.018f);
}

void AddLeaves(Mesh& m) {
    // These angles leave the front, at 0, free for the face.
    for (const float yaw : {50.f, 130.f, 230.f, 310.f}) {
        Mesh leaf;
        leaf.Ink(pal::kLeaf, Surface::Satin).Ball({0, 0, 0.42f}, {0.24f, 0.04f, 0.45f}, 12, 6);
        leaf.Ink(pal::kDeepLeaf).Rod({0, 0.035f, 0}, {0, 0.035f, 0.8f}, 0.02f, 0.008f, 5);
        // Read from right to left: the leaf is tilted, pushed out and down to the fruit's base,
        // then turned to its place round it.
        m.Add(leaf, Turn(yaw) * Move({0, -0.68f, 0.3f}) * Euler({-28, 0, 0}));
    }
}

Mesh Peach() {
    Mesh m;
    AddFruit(m);
    AddHeadband(m);
    AddSmile(m);
    AddLeaves(m);
    return m;
}

void Entrance(In& in) {
    in.Fixture("Hideout door 1", "Scene/HideoutDoor", South, 6);
    // The peach goes straight into the mesh, so its place on the wall is entered by hand, before
    // Dress decorates the room.
    in.hung.push_back({North, 6}); // what one sees first
    // Squeezed to a fifth of its depth, so it stands out of the wall as a relief of about 0.16 m.
    in.m.Add(Peach(), in.OnWall(North, 6, 2.3f) * Mat4::Scaling({1, 1, 0.2f}));
    PutWords(in.m, "momo", Apply(in.OnWall(North, 6, 3.5f), {0, 0, 0.03f}), kFacing[North] + 180,
             0.8f);
    in.Plant(1, 15);
    in.Plant(11, 15);
    in.Plant(1, 1);
    Dress(in, {.wood = kMarble, .cloth = kPink, .gap = 4});
}

void PeachOnPedestal(In& in, float x, float z) {
    const auto at = [&](float up) { return in.At(x, z, up); };
    in.m.Ink(kMarble, Surface::Satin).Rod(at(0.01f), at(0.35f), 1.3f, 1.2f, 20);
    in.m.Rod(at(0.35f), at(1.1f), 0.55f, 0.45f, 16);
    // The fruit reaches 0.76 below its middle, so its base is at 1.08 and sinks 0.02 into the
    // pedestal's top.
    in.m.Add(Peach(), Move(at(1.84f)) * Turn(-90));
    in.Solid(x - 1.1f, z - 1.1f, x + 1.1f, z + 1.1f, 0, 2.4f);
}

void SofasRound(In& in, float x, float z) {
    for (const float yaw : {0.f, 90.f, 180.f, 270.f}) {
        // Negative distances put sofa and table behind the middle as seen along yaw, so a sofa
        // with that same yaw looks inwards across its table.
        const Vec3 sofa = Away({x, 0, z}, yaw, -4.2f), table = Away({x, 0, z}, yaw, -2.6f);
        in.Prop("Obj/SofaBLong", sofa.x, sofa.z, yaw, false, 0.02f);
        in.Prop("Obj/Obj_LowTableA", table.x, table.z, yaw, false, 0.02f);
    }
}

void Hall(In& in) {
    in.Rug(3.8f, 5, 22.8f, 25, kPink, kRose);
    for (const float x : {2.8f, 23.8f})
        for (const float z : {2.5f, 9.f, 21.f, 27.5f})
            in.Box(x - 0.35f, z - 0.35f, x + 0.35f, z + 0.35f, 0, in.High(), kMarble);
    PeachOnPedestal(in, 13.3f, 15);
    SofasRound(in, 13.3f, 15);
    for (int i = 0; i < 6; ++i) // panels
        if (const auto x = in.BareWallNear(South, 7.6f + 2.6f * float(i), 1.2f, 1.6f, 2.4f))
            in.Box(*x - 0.8f, 0.05f, *x + 0.8f, 0.1f, 1.2f, 3.6f, i % 2 ? 0xf0609a : 0xffe28a,
                   false);
    Dress(in, {.wood = kMarble, .cloth = kPink});
}

// Flames come from it, so stripes on both sides warn of it.
void HotGrate(In& in, float x) {
    // Grate, then bars on top from 0.012 up: the layers meet but do not share a top face, which
    // would flicker.
    in.Box(x - 0.4f, in.floor.z0, x + 0.4f, in.floor.z1, 0.002f, 0.012f, 0x2a2430, false);
    // The limit keeps the last bar, 0.2 deep, from running past the end wall.
    for (float z = 0.1f; z < in.floor.z1 - 0.2f; z += 0.4f) {
        in.Box(x - 0.3f, z, x + 0.3f, z + 0.2f, 0.012f, 0.018f, 0x6a5a60, false);
        for (const float side : {-0.55f, 0.55f})
            in.Box(x + side - 0.12f, z, x + side + 0.12f, z + 0.2f, 0.002f, 0.012f, 0xffc21a,
                   false);
    }
}

void Corridor(In& in) {
    for (const float x : {14.f, 17.5f}) HotGrate(in, x);
}

void BossRoom(In& in) {
    in.Rug(7, 12.2f, 15, 15.2f, 0x8a3a6a, 0xf59bbb);
    // A platform measured from the end wall; the sofa's height of 0.3 must match its top.
    in.Box(8.5f, in.floor.z1 - 2.4f, 13.5f, in.floor.z1 - 0.2f, 0, 0.3f, 0xd9a441);
    in.OnTop("Obj/SofaBLong", 11, 16.6f, 0.3f, 180);
    in.Fixture("Hideout door 2", "Scene/HideoutDoor", West, 3.8f);
    for (const float x : {1.f, 20.8f}) in.Plant(x, 16.8f);
    for (const float x : {5.f, 17.f}) in.Lounge(x, 9.3f, 90, kPink, kRose);
    for (const float x : {2.5f, 6.7f, 13.1f, 15.1f, 19.3f}) in.Picture(South, x, 1.5f, 1.4f, 1.1f);
    Dress(in, {.wood = kMarble, .cloth = kPink});
}

void Store(In& in) {
    constexpr Boxes kBoxes{
        .inRow = 6, .wide = 1.2f, .gap = 0.3f, .least = 0.7f, .most = 1.7f, .odd = 0xf59bbb};
    in.Tatami();
    in.Poster(Sign::Courage, West, 9, 1.3f, 1.7f);
    StoreBoxes(in, 1, 0.6f, kBoxes);
    in.Shelf(East, 1, 15, 0.5f, 2.2f, 4);
}

// The first two rooms leave out the colours and so take the defaults of Interior.
constexpr Interior kRooms[] = {
    {"momo_entry", Entrance},
    {"momo_hall", Hall},
    {"momo_corridor", Corridor, 0x6a5a66, 0xe0a89c},
    {"momo_boss", BossRoom, 0x8a3448, 0xf2d8a4},
    {"momo_store", Store, pal::kTatami, 0xf6ead2},
};

} // namespace

// Just the rooms; the house seen from the street is kGangHouse.
extern const Premises kGangHideout{"momo_inside", kRooms};

} // namespace art::town
