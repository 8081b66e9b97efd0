/*
 * Furnishes the fire station's hall and builds its front. OldPump and Reel each return a mesh
 * standing on y = 0 round its own origin, which Hall then places with Stand. Front writes the
 * name, puts the tower on the roof and hangs two lamps over the drive; the hall and the front
 * share the engine red.
 */
#include "art/town/premises/Premises.h"
#include "art/town/rooms/Ornaments.h"

namespace art::town {

namespace {

constexpr Color kEngineRed = 0xd8402e, kIron = 0x3a3d48, kOldWood = 0xa8743f;

Mesh OldPump() { // worked by hand, from the time before engines
    constexpr float kHandles = 1.72f, kHub = 0.42f;
    Mesh m;
    m.Ink(kEngineRed, Surface::Gloss).RoundBox({-0.5f, 0.55f, -1.1f}, {0.5f, 1.05f, 1.1f}, 0.06f);
    m.Ink(pal::kGilt, Surface::Gloss);
    for (const float z : {-0.45f, 0.45f}) m.Rod({0, 1, z}, {0, 1.45f, z}, 0.17f, 0.15f, 14);
    m.Ball({0, 1.45f, 0}, {0.2f, 0.28f, 0.2f}, 14, 8);
    m.Rod({0.45f, 0.75f, 0.3f}, {0.72f, 0.75f, 0.3f}, 0.08f, 0.06f, 10);
    for (const float z : {-0.7f, 0.7f})
        for (const float side : kSides) {
            // The wheel's radius equals the height of its hub, 0.42, so the rim just touches the
            // ground. Change both together.
            m.Ink(kOldWood).Rod({side * 0.56f, kHub, z}, {side * 0.66f, kHub, z}, 0.42f, 0.42f, 18);
            m.Ink(pal::kGilt, Surface::Gloss)
                .Rod({side * 0.55f, kHub, z}, {side * 0.72f, kHub, z}, 0.09f, 0.06f, 10);
        }
    // The rocking beam, 3 m long; the post below carries it, and the cross bars at its ends are
    // the handles.
    m.Ink(kIron, Surface::Satin).Rod({0, kHandles, -1.5f}, {0, kHandles, 1.5f}, 0.04f, 0.04f, 8);
    m.Rod({0, 1.4f, 0}, {0, kHandles, 0}, 0.06f, 0.05f, 8);
    for (const float z : {-1.5f, 1.5f})
        m.Ink(kOldWood).Rod({-0.75f, kHandles, z}, {0.75f, kHandles, z}, 0.035f, 0.035f, 8);
    return m;
}

Mesh Reel() { // with its hose
    constexpr float kHub = 0.62f;
    Mesh m;
    m.Ink(0xe6d8b4).Rod({-0.28f, kHub, 0}, {0.28f, kHub, 0}, 0.38f, 0.38f, 18);
    m.Ink(kEngineRed, Surface::Gloss);
    for (const float side : kSides) {
        // Side discs of radius 0.5 round a hub at 0.62 clear the floor by 0.12; the splayed legs
        // carry the weight.
        m.Rod({side * 0.28f, kHub, 0}, {side * 0.33f, kHub, 0}, 0.5f, 0.5f, 20);
        for (const float foot : {-0.4f, 0.4f})
            m.Rod({side * 0.38f, kHub, 0}, {side * 0.38f, 0, foot}, 0.03f, 0.03f, 6);
    }
    m.Ink(pal::kGilt, Surface::Gloss)
        .Rod({0.1f, 0.3f, 0.4f}, {0.1f, 0.06f, 0.62f}, 0.04f, 0.025f, 8);
    return m;
}

void Hall(In& in) {
    in.wares = wares::Helmets;
    // Raised 1 mm from the floor, as two faces at the same height would flicker.
    for (const float x : {3.7f, 10.7f, 17.7f}) // between the engines
        in.Box(x - 0.08f, 0.7f, x + 0.08f, 14.7f, 0.001f, 0.012f, 0xf5c542, false);
    in.Shelf(North, 0.7f, 9.7f, 0.5f, 2, 4, kEngineRed);
    in.Prop("Obj/ChairBenchPark", 15.7f, 16.6f, 180);
    in.NameSeat("Fireman's seat");
    // The pole stands on the floor and reaches up to 5.86 m.
    in.m.Ink(pal::kSteel, Surface::Gloss) // they slide down it
        .Rod(in.At(20.2f, 14.7f), in.At(20.2f, 14.7f, 5.86f), 0.05f, 0.05f, 8);
    Band(in, 2.9f, 3.1f, pal::kOldRed);
    for (const float z : {2.7f, 6.1f, 12.7f}) StandAt(in, Lockers(5, 2, 0xe0584a), West, z);
    for (const float z : {3.7f, 7.7f}) StandAt(in, Lockers(4, 2, 0xd0d8e0), East, z);
    Hang(in, NoticeBoard(in.dice), North, 11.7f, 1.2f);
    in.Clock(North, 15.1f, 2.3f);
    in.Rug(13.3f, 13.9f, 18.1f, 17.1f, pal::kOldRed, 0xf0d8b0);
    in.Prop("Obj/Obj_LowTableA", 15.7f, 15.1f);
    Stand(in, OldPump(), 14.2f, 10.3f);
    for (const float z : {7.7f, 9.7f, 11.7f, 13.7f}) Stand(in, Reel(), 7.2f, z, 90);
    for (const float x : {12.7f, 15.7f}) in.Prop("Obj/SafetyCone", x, 8.1f);
}

void LookOut(Outside& out) { // a tower on the roof
    out.carpenter.Box({17.5f, 6.4f, 13}, {21.5f, 11.9f, 17}, 0xfdf6ee);
    out.carpenter.Box({17.2f, 11.9f, 12.7f}, {21.8f, 12.3f, 17.3f}, kEngineRed);
    // One block for the tower and its cap, up to 12.3 m. It keeps to the tower's walls and leaves
    // out the cap's overhang of 0.3 m.
    out.Solid({17.5f, 6.4f, 13}, {21.5f, 12.3f, 17});
}

// On an arm, it lights the front and the drive.
void DriveLamp(Outside& out, float x) {
    // The socket is 0.34 m above the bulb. The arm comes out of the wall to the socket, the stem
    // joins the two, and the shade widens from 0.1 there to 0.42 at the bulb.
    const Vec3 bulb{x, 5.4f, -2.2f}, socket = bulb + Vec3{0, 0.34f, 0};
    Mesh& m = out.m;
    m.Ink(kIron, Surface::Satin).Rod({x, 5.7f, 0}, socket, 0.04f, 0.04f, 6);
    m.Rod(bulb, socket, 0.04f, 0.04f, 6, false);
    m.Ink(kEngineRed, Surface::Gloss).Rod(bulb, socket, 0.42f, 0.1f, 10, false);
    m.Ink(pal::kLamp, Surface::Lamp).Ball(bulb, {0.26f, 0.14f, 0.26f}, 9, 4);
    // The light is placed below and a little ahead of the bulb, at 4.2 m up and z = -2.6, clear of
    // the shade.
    out.Lamp(bulb - Vec3{0, 1.2f, 0.4f}, pal::kLamp, 180, 17);
}

void Front(Outside& out) {
    out.Name(5.25f, 0.9f, 0.12f, Surface::Lamp);
    LookOut(out);
    for (const float x : {5.5f, 16.5f}) DriveLamp(out, x);
}

constexpr Interior kRooms[] = {{.id = "fire_in", .furnish = Hall, .blind = On(North)}};

} // namespace

extern const Premises kFireStation{"fire", kRooms, Front};

} // namespace art::town
