/*
 * Furnishes the room "kick_in" with a boxing ring, two punch bags, a bench and a shelf. Mat,
 * posts, ropes and the bodies that block the way are all measured from the same four post
 * coordinates, so the ring can be moved or resized there. The gap in the eastern ropes is the
 * exception, with numbers of its own.
 */
#include "art/town/premises/Premises.h"

namespace art::town {

namespace {

constexpr float kWest = 5.6f, kEast = 11.8f, kSouth = 5.1f, kNorth = 11.3f; // posts of the ring
constexpr float kPostHigh = 1.5f, kTopRope = 1.3f;

void Mat(In& in) {
    // The blue sheet reaches 0.1 m beyond the posts and the pale one stops 0.2 m within them,
    // which leaves a blue rim. Their tops differ, 0.012 against 0.02, so the pale one shows.
    in.Box(kWest - 0.1f, kSouth - 0.1f, kEast + 0.1f, kNorth + 0.1f, 0.002f, 0.012f, 0x3f6fa8,
           false);
    in.Box(kWest + 0.2f, kSouth + 0.2f, kEast - 0.2f, kNorth - 0.2f, 0.01f, 0.02f, 0xe8e4dc, false);
}

void Post(In& in, float x, float z, Color color) {
    in.m.Ink(color, Surface::Satin).Rod(in.At(x, z), in.At(x, z, kPostHigh), 0.1f, 0.1f, 8);
    in.Solid(x - 0.1f, z - 0.1f, x + 0.1f, z + 0.1f, 0, kPostHigh);
}

// One gets in from the east.
void Ropes(In& in, float up, Color color) {
    const auto rope = [&](float x0, float z0, float x1, float z1) {
        in.m.Rod(in.At(x0, z0, up), in.At(x1, z1, up), 0.025f, 0.025f, 5);
    };
    in.m.Ink(color, Surface::Satin);
    for (const float z : {kSouth, kNorth}) rope(kWest, z, kEast, z);
    rope(kWest, kSouth, kWest, kNorth);
    // The two eastern pieces leave 1.8 m open, from z 7.3 to 9.1. Both numbers must stay between
    // kSouth and kNorth.
    rope(kEast, 9.1f, kEast, kNorth);
    rope(kEast, kSouth, kEast, 7.3f);
}

void Ring(In& in) {
    Mat(in);
    for (const float z : {kSouth, kNorth}) {
        Post(in, kWest, z, pal::kRoofBlue);
        Post(in, kEast, z, pal::kVermilion);
        // One body from the floor to the top rope also closes the spaces between the ropes. The
        // east gets none.
        in.Solid(kWest, z - 0.05f, kEast, z + 0.05f, 0, kTopRope);
    }
    in.Solid(kWest - 0.05f, kSouth, kWest + 0.05f, kNorth, 0, kTopRope);
    Ropes(in, 0.5f, pal::kRoofBlue);
    Ropes(in, 0.9f, pal::kWhite);
    Ropes(in, kTopRope, pal::kVermilion);
}

void PunchBag(In& in, float x, float z) {
    in.m.Ink(0xb83a34, Surface::Satin).Rod(in.At(x, z, 0.7f), in.At(x, z, 2), 0.22f, 0.22f, 12);
    // The body covers the bag's own height only, and the thin rod above it has none.
    in.Solid(x - 0.2f, z - 0.2f, x + 0.2f, z + 0.2f, 0.7f, 2);
    in.m.Ink(pal::kIron).Rod(in.At(x, z, 2), in.At(x, z, 5.26f), 0.015f, 0.015f, 4, false);
}

void Gym(In& in) {
    Ring(in);
    for (const float z : {1.7f, 4.2f}) PunchBag(in, 1.7f, z);
    in.Prop("Obj/ChairBenchPark", 15.7f, 14.5f, 180);
    in.Shelf(North, 1.7f, 6.7f, 0.4f, 1.5f, 3, 0x4a5068);
}

constexpr Interior kRooms[] = {{"kick_in", Gym}};

} // namespace

extern const Premises kKickBoxingGym{"kick", kRooms, PlainFront};

} // namespace art::town
