// Who is about in the open places.
#include "art/town/Site.h"
#include "art/town/places/Places.h"

namespace art::town {

namespace {

using enum Guest::Doing;
using enum Guest::Sex;
using enum Guest::Days;

// clang-format off
constexpr Guest kStreet[] = { // up and down before the shops
    {40, Strolls, {16, 0, -17}, Woman, 49, "cardigan", 9, 20, 90, 38},
    {41, Strolls, {68, 0, -17}, Man, 39, "suit", 8, 21, 90, 36},
    {42, Strolls, {118, 0, -17}, Woman, 30, "summer dress", 10, 20, 90, 23},
    {43, Strolls, {179, 0, -17}, Man, 62, "casual", 9, 19, 90, 34},
};
// A table even for one person, so that Gather takes it like the others. The number after the yaw
// is given to strollers; in all these tables nobody else has one other than 0.
constexpr Guest kHospital[] = {
    {49, Strolls, {152.2f, 2.7f, -151}, Man, 68, "pajamas", 9, 16, 270, 18},
};
// Heights are written out in each row, here 3.905 throughout, so whoever moves a person to other
// ground must change the y as well. The yaws 215 and 130 make the two who stand together look at a
// point less than a metre or so before them.
constexpr Guest kShrine[] = {
    {62, Stands, {-28.2f, 3.905f, -196.6f}, Woman, 72, "kimono", 6, 17, 280},
    {63, Stands, {-22, 3.905f, -191.2f}, Man, 48, "casual", 9, 17, 215},
    {64, Stands, {-23.1f, 3.905f, -191.6f}, Woman, 45, "teacher", 9, 17, 130},
    {65, Strolls, {-13, 3.905f, -194.5f}, Man, 69, "cardigan", 6, 18, 270, 12},
};
// Values go by position and can be left out only from the end. Those who sit stop after the two
// hours and take the defaults for yaw and all that follows. The kite flier's y is below 0 because
// he stands down on the sand, not on the promenade.
constexpr Guest kPromenade[] = {
    {66, Sits, {7.5f, 0, -234.4f}, Man, 75, "cardigan", 7, 18},
    {67, Sits, {31.5f, 0, -234.4f}, Woman, 29, "t-shirt", 10, 19},
    {68, Sits, {55.5f, 0, -234.4f}, Woman, 64, "cardigan", 9, 18},
    {69, Sits, {54.5f, 0, -234.4f}, Man, 67, "casual", 9, 18},
    {70, Sits, {103, 0, -234.4f}, Man, 36, "t-shirt", 11, 19},
    {71, Strolls, {10, 0, -237}, Woman, 31, "summer dress", 8, 19, 90, 48},
    {72, Strolls, {126, 0, -236}, Man, 42, "tracksuit", 6, 19, 270, 48},
    {73, Stands, {73.6f, 0, -238.4f}, Woman, 27, "hoodie", 10, 17, 200},
    {74, FliesKite, {52, -1.05f, -248}, Man, 39, "t-shirt", 9, 17, 140},
};
// Those who stand but stay away on Sundays need the 0 after their yaw: without it, NotOnSundays
// would land in the stroller's place. Rows that come every day simply end earlier.
constexpr Guest kHarbour[] = { // the catch comes in early
    {75, Stands, {208.5f, 0, -243.2f}, Man, 54, "builder", 5, 13, 200, 0, NotOnSundays},
    {76, Stands, {207.6f, 0, -244.6f}, Man, 33, "builder", 5, 13, 40, 0, NotOnSundays},
    {77, Strolls, {212, 0, -256}, Man, 41, "builder", 5, 15, 90, 22, NotOnSundays},
    {78, Stands, {204.6f, 0, -258}, Man, 63, "cardigan", 6, 18, 190},
    {79, Strolls, {205, 0, -238}, Woman, 47, "shop clerk", 6, 16, 180, 14, NotOnSundays},
    {80, Stands, {242.6f, 0, -270}, Man, 68, "casual", 6, 18, 270},
    {81, Stands, {242.6f, 0, -273}, Man, 7, "t-shirt", 15, 18, 250},
    {82, Strolls, {244.5f, 0, -262}, Woman, 58, "tracksuit", 7, 18, 180, 32},
};
// Yaw 0 looks along z and 90 along x. The two who stand show how to make people face each other:
// from 86 to 85 it is 0.8 in x and 1 in z, which is a yaw of 39, and the other gets 39 + 180 =
// 219.
constexpr Guest kWaterside[] = {
    {83, Sits, {257.3f, 0.77f, 59.4f}, Woman, 36, "summer dress", 9, 18},
    {84, Sits, {256.9f, 0.77f, 59.1f}, Man, 38, "t-shirt", 9, 18},
    {85, Stands, {266.8f, 1.53f, 79}, Woman, 55, "cardigan", 8, 18, 219},
    {86, Stands, {266, 1.47f, 78}, Man, 57, "casual", 8, 18, 39},
    {87, Strolls, {280, 1.9f, 65.6f}, Woman, 33, "t-shirt", 9, 19, 90, 14},
};
// The numbers 88 to 90 are skipped, as are 44 to 48 and 50 to 61 further up. No number occurs
// twice in these tables, and a new row should keep it so.
constexpr Guest kParkGate[] = {
    {91, Sits, {-128.8f, 7.8f, -34.5f}, Man, 63, "casual", 9, 19},
    {92, Sits, {-126.3f, 7.8f, -52.7f}, Woman, 28, "t-shirt", 9, 21},
    {93, Stands, {-143.6f, 7.8f, -1}, Man, 30, "hoodie", 9, 21, 160},
    {94, Stands, {-142.9f, 7.8f, -2.1f}, Woman, 29, "summer dress", 9, 21, 330},
    {95, Strolls, {-131, 7.8f, -52}, Woman, 40, "teacher", 9, 21, 180, 42},
};
// Riders share one point for each ride, four at z -121 and four at z -153, instead of places of
// their own. The two who stand look towards these points: number 100 has the same z as the first
// and a yaw of 90, straight along x.
constexpr Guest kParkRides[] = {
    {96, Sits, {-125.9f, 7.8f, -110.5f}, Woman, 66, "cardigan", 9, 18},
    {97, Sits, {-125.8f, 7.8f, -109.5f}, Man, 70, "cardigan", 9, 18},
    {98, Sits, {-126.2f, 7.8f, -156.5f}, Man, 41, "t-shirt", 10, 21},
    {99, Sits, {-155.5f, 7.8f, -79.7f}, Woman, 35, "hoodie", 10, 20},
    {100, Stands, {-121.5f, 7.8f, -121}, Woman, 37, "summer dress", 9, 21, 90},
    {101, Stands, {-122, 7.8f, -150}, Man, 38, "casual", 9, 21, 100},
    {102, Strolls, {-129.5f, 7.8f, -155}, Man, 27, "hoodie", 9, 21, 0, 50},
    {103, Rides, {-111, 7.8f, -121}, Woman, 8, "summer dress", 9, 19},
    {104, Rides, {-111, 7.8f, -121}, Man, 36, "t-shirt", 9, 19},
    {105, Rides, {-111, 7.8f, -121}, Man, 7, "t-shirt", 10, 18},
    {106, Rides, {-111, 7.8f, -121}, Woman, 24, "hoodie", 10, 21},
    {107, Rides, {-111, 7.8f, -153}, Woman, 31, "t-shirt", 9, 20},
    {108, Rides, {-111, 7.8f, -153}, Man, 9, "hoodie", 9, 19},
    {109, Rides, {-111, 7.8f, -153}, Woman, 19, "summer dress", 10, 21},
    {110, Rides, {-111, 7.8f, -153}, Man, 20, "casual", 10, 21},
};
// The yard is level, so all five share one height.
constexpr Guest kCastleYard[] = {
    {111, Stands, {-364, 27.65f, 510}, Man, 62, "casual", 9, 17, 340},
    {112, Stands, {-365.1f, 27.65f, 509.8f}, Woman, 59, "teacher", 9, 17, 350},
    {113, Stands, {-376, 27.65f, 512}, Woman, 26, "kimono", 10, 18, 20},
    {114, Stands, {-348, 27.65f, 522.5f}, Man, 33, "hoodie", 9, 18, 300},
    {115, Strolls, {-328, 27.65f, 519.5f}, Man, 47, "t-shirt", 9, 17, 270, 17},
};
// The six yaws all turn inwards, to a middle near x -108 and z -192.5. Whoever is moved across the
// floor needs a new yaw to stay in the ring.
constexpr Guest kDanceFloor[] = {
    {116, Dances, {-109.6f, 7.82f, -193.4f}, Woman, 31, "summer dress", 17, 22, 40},
    {117, Dances, {-107.9f, 7.82f, -190.3f}, Man, 34, "t-shirt", 17, 22, 200},
    {118, Dances, {-106.3f, 7.82f, -193.8f}, Man, 62, "cardigan", 17, 21, 330},
    {119, Dances, {-110.8f, 7.82f, -190.9f}, Woman, 58, "cardigan", 17, 21, 120},
    {120, Dances, {-105.2f, 7.82f, -191.2f}, Woman, 27, "hoodie", 18, 22, 260},
    {121, Dances, {-108.6f, 7.82f, -195.4f}, Man, 29, "hoodie", 18, 22, 10},
};
constexpr Guest kBeach[] = { // on towels, at the water's edge, and along it
    {122, Sunbathes, {12.9f, -1.27f, -252.9f}, Woman, 33, "summer dress", 10, 17, 180},
    {123, Sunbathes, {22.9f, -1.58f, -259.7f}, Man, 36, "t-shirt", 9, 17, 180},
    {124, Sunbathes, {64.9f, -0.88f, -247.2f}, Woman, 25, "t-shirt", 11, 17, 180},
    {125, Sunbathes, {80.8f, -1.5f, -258}, Man, 44, "t-shirt", 10, 18, 180},
    {126, Sunbathes, {84.9f, -1.3f, -253.9f}, Woman, 42, "summer dress", 10, 18, 180},
    {127, Sunbathes, {110.9f, -1.13f, -250.4f}, Man, 69, "cardigan", 9, 16, 180},
    {128, Stands, {74.2f, -1.82f, -263}, Man, 7, "t-shirt", 10, 18, 100},
    {129, Stands, {75.6f, -1.82f, -263.2f}, Woman, 6, "t-shirt", 10, 18, 280},
    {130, Stands, {43, -1.85f, -263.6f}, Woman, 28, "summer dress", 10, 17, 170},
    {131, Stands, {42, -1.85f, -263.4f}, Man, 29, "t-shirt", 10, 17, 185},
    {132, Strolls, {24, -1.83f, -263.3f}, Man, 58, "casual", 8, 18, 90, 15},
    {133, Strolls, {81, -1.83f, -263.3f}, Woman, 31, "t-shirt", 9, 18, 90, 40},
};
// clang-format on

} // namespace

// A table has no effect until it is gathered here, so a new one needs its own line. The tables are
// constants that last as long as the program, so references to their rows stay valid after this
// returns.
void Passersby(Site& site) {
    site.Gather("Street", kStreet, 60);
    site.Gather("Hospital", kHospital, 45);
    site.Gather("Shrine", kShrine, 50);
    site.Gather("Promenade", kPromenade, 60);
    site.Gather("Harbour", kHarbour, 60);
    site.Gather("Waterside", kWaterside, 60);
    site.Gather("ParkGate", kParkGate, 70);
    site.Gather("ParkRides", kParkRides, 70);
    site.Gather("CastleYard", kCastleYard, 70);
    site.Gather("DanceFloor", kDanceFloor, 70);
    site.Gather("Beach", kBeach, 60);
}

} // namespace art::town
