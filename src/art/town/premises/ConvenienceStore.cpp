/*
 * Furnishes a convenience store with its shop and store room, and dresses the street side. Shop
 * sets the wares, then places racks, fridges, counter and signs; StoreRoom changes the wares to
 * parcels for its own shelf. The front measures sign, bins and lamps from the first entrance, so
 * the house needs one, and it sets them against the wall at high x.
 */
#include "art/town/premises/Premises.h"

namespace art::town {

namespace {

constexpr Color kGreen = 0x2fa866, kOrange = 0xffb52e;

void Fridges(In& in) { // along the whole north wall
    const float wall = in.floor.z1;
    for (int i = 0; i < 5; ++i) {
        // Fridges are 1.4 wide and 1.42 apart, leaving a gap of 0.02. The five cover x from 0.05
        // to 7.13, and the sign sits 0.01 before each front so that the surfaces do not coincide.
        const float x = 0.75f + 1.42f * float(i);
        in.Box(x - 0.7f, wall - 0.62f, x + 0.7f, wall - 0.01f, 0, 2.2f, pal::kSteel);
        PutSign(in.m, Sign::Drinks, in.At(x, wall - 0.63f, 0.2f), 180, 1.5f, 0, Surface::Lamp);
    }
}

void SteamedBuns(In& in) { // they stay warm on the counter
    in.GlassBox(2.06f, 0.9f, 2.56f, 1.7f, 0.99f, 1.4f);
    // A glowing lid that starts at 1.4, just where the glass ends, and juts out by 0.02 all round.
    in.Box(2.04f, 0.88f, 2.58f, 1.72f, 1.4f, 1.48f, kOrange, false, Surface::Lamp);
    for (const float z : {1.08f, 1.3f, 1.52f})
        in.OnTop("Obj/Food_Nikuman", 2.36f, z, In::kCounterTop);
}

void Counter(In& in) {
    in.Counter(2.01f, 0.7f, 2.61f, 4.8f, kGreen, pal::kWhite, "Clerks[5]", 90);
    in.Box(2.16f, 2.5f, 2.51f, 2.95f, In::kCounterTop, 1.25f, pal::kIron, false); // the till
    in.Box(2.16f, 4.2f, 2.51f, 4.7f, In::kCounterTop, 1.3f, 0xe0502e, false);
    SteamedBuns(in);
}

void Shop(In& in) {
    in.wares = wares::Packets;
    for (const float x : {1.71f, 3.51f, 5.31f})
        in.Rack(x - 0.34f, 6.7f, x + 0.34f, 10.2f, 1.45f, 4);
    Fridges(in);
    Counter(in);
    in.Shelf(West, 0.6f, 5, 0.34f, 2, 5);
    in.Shelf(East, 0.8f, 4.4f, 0.42f, 1.1f, 3);
    in.Poster(Sign::Prices, South, 2.91f, 1.4f, 0.8f);
    Band(in, 2.62f, 2.8f, kGreen);
    Band(in, 2.52f, 2.6f, kOrange);
    in.Words("konbini", 0.08f, 2.8f, 2.06f, 90, 0.42f, 0.04f, Surface::Lamp);
    for (const float z : {6.4f, 9.4f}) in.Poster(Sign::Prices, West, z, 1.3f, 0.85f);
    in.Rug(6.01f, 5.4f, 7.31f, 7.4f, 0x2a8a52, 0x5fbf84);
    in.Clock(South, 4.31f);
}

void StoreRoom(In& in) {
    in.wares = wares::Parcels;
    for (int i = 0; i < 7; ++i) { // cartons, three of them on top of others
        // Cartons 4 to 6 reuse the x of 0 to 2. They are lifted by 0.5, a little more than the
        // carton height of 0.49.
        const float x = 0.3f + 0.62f * float(i % 4), up = i < 4 ? 0 : 0.5f;
        in.Box(x, 0.2f, x + 0.55f, 0.7f, up, up + 0.49f, 0xd8b07a, i < 4);
    }
    in.Shelf(East, 0.3f, 2.7f, 0.45f, 1.9f, 4, 0x9fb0c0);
}

void Bins(Outside& out, float z) {
    for (const Color color : {0x5a8fd0, 0x67b558, 0xf2a33a}) {
        const Vec3 lo{out.walls.x1 + 0.06f, 0, z}, hi{out.walls.x1 + 0.5f, 0.95f, z + 0.5f};
        out.carpenter.Box(lo, hi, color);
        out.Solid(lo, hi, Layer::Furniture);
        // z is the function's own copy and serves as a running position: bins 0.5 wide with 0.05
        // between them.
        z += 0.55f;
    }
}

void Front(Outside& out) {
    const Rect& q = out.walls;
    const float door = out.house.entrances[0].z;
    // Three stripes, each 0.3 high, stacked without gaps from 2.95 to 3.85.
    float up = 2.95f;
    for (const Color stripe : {0xff8a2eu, pal::kWhite, kGreen}) {
        out.carpenter.Box({q.x1 - 0.08f, up, q.z0 - 0.15f}, {q.x1 + 0.16f, up + 0.3f, q.z1 + 0.15f},
                          stripe);
        up += 0.3f;
    }
    // At 0.24 from the wall, so it hangs in front of the stripes, which stand out by 0.16.
    out.Sign("konbini", {q.x1 + 0.24f, 2.9f, door - 2.2f}, 90, 1.05f, 0.09f, Surface::Lamp);
    Bins(out, door - 8.6f);
    for (const float z : {door - 5.5f, door + 3}) // so far out that the wall keeps its colours
        out.Lamp({q.x1 + 3, 3, z}, 0xf4fbff, 120, 12);
}

constexpr Interior kRooms[] = {{"konbini_shop", Shop}, {"konbini_back", StoreRoom}};

} // namespace

extern const Premises kConvenienceStore{"konbini", kRooms, Front};

} // namespace art::town
