#include "core/clock/TownClock.h"
#include "engine/Game.h"
#include "engine/objects/Resources.h"
#include "kit/services/Volumes.h"
#include "scenes/Streaming.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/Guests.h"
#include "scenes/town/TownSite.h"
#include "world/areas/EnterTriggerResources.h"
#include "world/background/DanceEvening.h"

#include <span>

namespace {

using enum Guest::Doing;
using enum Guest::Sex;
using enum Guest::Days;

// clang-format off
constexpr Guest kCafe[] = {
    {SitsAtTable, {114.9f, 0.12f, -99.9f}, Woman, 34, "cardigan", 9, 18},
    {SitsAtTable, {116.1f, 0.12f, -99.2f}, Woman, 38, "hoodie", 9, 18},
    {SitsAtTable, {119.4f, 0.12f, -96.5f}, Man, 45, "suit", 8, 14},
    {SitsAtTable, {118.2f, 0.12f, -88.1f}, Man, 71, "cardigan", 10, 17},
    {SitsAtTable, {119.4f, 0.12f, -88.8f}, Woman, 68, "kimono", 10, 17},
    {SitsAtTable, {119.4f, 0.12f, -91.5f}, Man, 26, "casual", 14, 20},
};
constexpr Guest kSushiShop[] = {
    {Sits, {95.7f, 0.12f, -27.2f}, Man, 52, "suit", 11, 21},
    {Sits, {96.7f, 0.12f, -27.2f}, Woman, 41, "suit", 11, 21},
    {Sits, {101.6f, 0.12f, -27.2f}, Man, 66, "cardigan", 17, 21},
    {SitsAtTable, {101.4f, 0.12f, -22.3f}, Woman, 57, "kimono", 11, 20},
    {SitsAtTable, {103, 0.12f, -22.3f}, Man, 59, "casual", 11, 20},
};
constexpr Guest kWestShops[] = {
    {Serves, {18.75f, 0.12f, -28}, Man, 58, "shop clerk", 9, 18},
    {Serves, {28.25f, 0.12f, -28}, Man, 47, "shop clerk", 9, 18},
    {Serves, {37.75f, 0.12f, -28}, Woman, 33, "shop clerk", 10, 19},
    {Serves, {44.25f, 0.12f, -23.55f}, Man, 64, "cardigan", 10, 19, 90},
    {Serves, {19.75f, 0.12f, -4}, Man, 44, "chef", 11, 21, 180},
    {Serves, {32, 0.12f, -4}, Woman, 55, "shop clerk", 11, 21, 180},
    {Serves, {41.25f, 0.12f, -8.45f}, Woman, 42, "shop clerk", 9, 18, 90},
    {SitsAtTable, {17.22f, 0.12f, -8.05f}, Man, 37, "suit", 11, 21},
    {SitsAtTable, {32.98f, 0.12f, -8.05f}, Woman, 29, "hoodie", 11, 21},
    {SitsAtTable, {34.52f, 0.12f, -8.05f}, Man, 31, "casual", 11, 21},
};
constexpr Guest kMiddleShops[] = {
    {Serves, {84.5f, 0.12f, -28}, Woman, 67, "kimono", 9, 18},
    {Serves, {72.25f, 0.12f, -4}, Man, 28, "casual", 10, 19, 180},
    {SitsAtTable, {80.72f, 0.12f, -23.75f}, Woman, 71, "cardigan", 9, 18},
    {SitsAtTable, {82.08f, 0.12f, -23.75f}, Man, 73, "cardigan", 9, 18},
};
constexpr Guest kEastShops[] = {
    {Serves, {126.75f, 0.12f, -23.55f}, Man, 35, "shop clerk", 10, 19, 270},
    {Serves, {134.5f, 0.12f, -28}, Woman, 38, "casual", 10, 19, 0, 0, Daily, "booked"},
    {Serves, {153.25f, 0.12f, -23.55f}, Man, 51, "shop clerk", 10, 19, 90, 0, Daily, "booked"},
    {Serves, {126.75f, 0.12f, -8.45f}, Woman, 46, "suit", 10, 19, 270},
    {Serves, {131.25f, 0.12f, -8.45f}, Man, 61, "shop clerk", 9, 18, 90},
    {Serves, {156, 0.12f, -4}, Man, 66, "shop clerk", 9, 18, 180},
    {SitsAtTable, {147.72f, 0.12f, -8.05f}, Man, 69, "cardigan", 9, 18},
    {SitsAtTable, {159.32f, 0.12f, -8.05f}, Woman, 34, "summer dress", 10, 18},
    {SitsAtTable, {160.68f, 0.12f, -8.05f}, Woman, 36, "hoodie", 10, 18},
};
constexpr Guest kFarShops[] = {
    {Serves, {183.5f, 0.12f, -28}, Man, 56, "shop clerk", 9, 18},
    {Serves, {203.75f, 0.12f, -23.55f}, Woman, 27, "summer dress", 10, 19, 270},
    {Serves, {232.75f, 0.12f, -23.55f}, Man, 59, "suit", 11, 21, 270},
    {Serves, {184.5f, 0.12f, -4}, Woman, 40, "suit", 9, 15, 180, 0, NotOnSundays, "booked"},
    {Serves, {202, 0.12f, -4}, Man, 43, "suit", 9, 15, 180, 0, NotOnSundays, "booked"},
};
constexpr Guest kStreet[] = { // up and down before the shops
    {Strolls, {16, 0, -17}, Woman, 49, "cardigan", 9, 20, 90, 38},
    {Strolls, {68, 0, -17}, Man, 39, "suit", 8, 21, 90, 36},
    {Strolls, {118, 0, -17}, Woman, 30, "summer dress", 10, 20, 90, 23},
    {Strolls, {179, 0, -17}, Man, 62, "casual", 9, 19, 90, 34},
};
constexpr Guest kHospital[] = {
    {Sits, {146.4f, 2.98f, -158.2f}, Man, 74, "cardigan", 8, 17},
    {Sits, {148.9f, 2.98f, -158.2f}, Woman, 70, "cardigan", 8, 13},
    {Sits, {162.4f, 2.98f, -158.2f}, Man, 31, "tracksuit", 9, 18},
    {Sits, {161.1f, 2.98f, -158.8f}, Woman, 44, "hoodie", 10, 18},
    {Sits, {164.9f, 2.98f, -158.2f}, Man, 55, "pajamas", 7, 20},
    {Strolls, {152.2f, 2.7f, -151}, Man, 68, "pajamas", 9, 16, 270, 18},
    {SitsAtTable, {122.64f, 2.98f, -169.71f}, Woman, 63, "pajamas", 8, 20},
    {SitsAtTable, {123.87f, 2.98f, -169}, Man, 71, "pajamas", 8, 20},
    {SitsAtTable, {134.64f, 2.98f, -168.29f}, Man, 29, "pajamas", 9, 20},
    {Strolls, {137, 2.98f, -159.6f}, Woman, 32, "nurse", 7, 20, 270, 12},
};
constexpr Guest kKindergarten[] = {
    {Stands, {137.4f, 0.2f, -93.2f}, Woman, 29, "cardigan", 9, 14, 230, 0, NotOnSundays},
    {Stands, {133.6f, 0.2f, -91}, Woman, 5, "smock", 9, 14, 0, 0, NotOnSundays},
    {Stands, {134.4f, 0.2f, -88.6f}, Man, 5, "smock", 9, 14, 180, 0, NotOnSundays},
    {Stands, {139, 0.2f, -89.8f}, Man, 4, "smock", 9, 14, 270, 0, NotOnSundays},
    {Stands, {145.2f, 0.2f, -88.6f}, Woman, 4, "smock", 9, 14, 190, 0, NotOnSundays},
    {Stands, {141, 0.2f, -87.5f}, Man, 5, "smock", 9, 14, 20, 0, NotOnSundays},
    {Strolls, {146, 0.2f, -86.4f}, Woman, 5, "smock", 9, 14, 90, 4, NotOnSundays},
    {Strolls, {133, 0.2f, -92}, Man, 4, "smock", 9, 14, 90, 14, NotOnSundays},
};
constexpr Guest kShrine[] = {
    {Stands, {-28.2f, 3.905f, -196.6f}, Woman, 72, "kimono", 6, 17, 280},
    {Stands, {-22, 3.905f, -191.2f}, Man, 48, "casual", 9, 17, 215},
    {Stands, {-23.1f, 3.905f, -191.6f}, Woman, 45, "teacher", 9, 17, 130},
    {Strolls, {-13, 3.905f, -194.5f}, Man, 69, "cardigan", 6, 18, 270, 12},
};
constexpr Guest kPromenade[] = {
    {Sits, {7.5f, 0, -234.4f}, Man, 75, "cardigan", 7, 18},
    {Sits, {31.5f, 0, -234.4f}, Woman, 29, "t-shirt", 10, 19},
    {Sits, {55.5f, 0, -234.4f}, Woman, 64, "cardigan", 9, 18},
    {Sits, {54.5f, 0, -234.4f}, Man, 67, "casual", 9, 18},
    {Sits, {103, 0, -234.4f}, Man, 36, "t-shirt", 11, 19},
    {Strolls, {10, 0, -237}, Woman, 31, "summer dress", 8, 19, 90, 48},
    {Strolls, {126, 0, -236}, Man, 42, "tracksuit", 6, 19, 270, 48},
    {Stands, {73.6f, 0, -238.4f}, Woman, 27, "hoodie", 10, 17, 200},
    {FliesKite, {52, -1.05f, -248}, Man, 39, "t-shirt", 9, 17, 140},
};
constexpr Guest kHarbour[] = { // the catch comes in early
    {Stands, {208.5f, 0, -243.2f}, Man, 54, "builder", 5, 13, 200, 0, NotOnSundays},
    {Stands, {207.6f, 0, -244.6f}, Man, 33, "builder", 5, 13, 40, 0, NotOnSundays},
    {Strolls, {212, 0, -256}, Man, 41, "builder", 5, 15, 90, 22, NotOnSundays},
    {Stands, {204.6f, 0, -258}, Man, 63, "cardigan", 6, 18, 190},
    {Strolls, {205, 0, -238}, Woman, 47, "shop clerk", 6, 16, 180, 14, NotOnSundays},
    {Stands, {242.6f, 0, -270}, Man, 68, "casual", 6, 18, 270},
    {Stands, {242.6f, 0, -273}, Man, 7, "t-shirt", 15, 18, 250},
    {Strolls, {244.5f, 0, -262}, Woman, 58, "tracksuit", 7, 18, 180, 32},
};
constexpr Guest kWaterside[] = {
    {Sits, {257.3f, 0.77f, 59.4f}, Woman, 36, "summer dress", 9, 18},
    {Sits, {256.9f, 0.77f, 59.1f}, Man, 38, "t-shirt", 9, 18},
    {Stands, {266.8f, 1.53f, 79}, Woman, 55, "cardigan", 8, 18, 219},
    {Stands, {266, 1.47f, 78}, Man, 57, "casual", 8, 18, 39},
    {Strolls, {280, 1.9f, 65.6f}, Woman, 33, "t-shirt", 9, 19, 90, 14},
};
constexpr Guest kParkGate[] = {
    {SitsAtTable, {-112, 7.9f, -34.1f}, Woman, 33, "hoodie", 10, 20},
    {SitsAtTable, {-110.8f, 7.9f, -33.4f}, Man, 35, "t-shirt", 10, 20},
    {SitsAtTable, {-104, 7.9f, -30.4f}, Woman, 52, "cardigan", 11, 19},
    {Sits, {-128.8f, 7.8f, -34.5f}, Man, 63, "casual", 9, 19},
    {Sits, {-126.3f, 7.8f, -52.7f}, Woman, 28, "t-shirt", 9, 21},
    {Stands, {-143.6f, 7.8f, -1}, Man, 30, "hoodie", 9, 21, 160},
    {Stands, {-142.9f, 7.8f, -2.1f}, Woman, 29, "summer dress", 9, 21, 330},
    {Strolls, {-131, 7.8f, -52}, Woman, 40, "teacher", 9, 21, 180, 42},
};
constexpr Guest kParkRides[] = {
    {Sits, {-125.9f, 7.8f, -110.5f}, Woman, 66, "cardigan", 9, 18},
    {Sits, {-125.8f, 7.8f, -109.5f}, Man, 70, "cardigan", 9, 18},
    {Sits, {-126.2f, 7.8f, -156.5f}, Man, 41, "t-shirt", 10, 21},
    {Sits, {-155.5f, 7.8f, -79.7f}, Woman, 35, "hoodie", 10, 20},
    {Stands, {-121.5f, 7.8f, -121}, Woman, 37, "summer dress", 9, 21, 90},
    {Stands, {-122, 7.8f, -150}, Man, 38, "casual", 9, 21, 100},
    {Strolls, {-129.5f, 7.8f, -155}, Man, 27, "hoodie", 9, 21, 0, 50},
    {Rides, {-111, 7.8f, -121}, Woman, 8, "summer dress", 9, 19},
    {Rides, {-111, 7.8f, -121}, Man, 36, "t-shirt", 9, 19},
    {Rides, {-111, 7.8f, -121}, Man, 7, "t-shirt", 10, 18},
    {Rides, {-111, 7.8f, -121}, Woman, 24, "hoodie", 10, 21},
    {Rides, {-111, 7.8f, -153}, Woman, 31, "t-shirt", 9, 20},
    {Rides, {-111, 7.8f, -153}, Man, 9, "hoodie", 9, 19},
    {Rides, {-111, 7.8f, -153}, Woman, 19, "summer dress", 10, 21},
    {Rides, {-111, 7.8f, -153}, Man, 20, "casual", 10, 21},
};
constexpr Guest kDanceFloor[] = {
    {Dances, {-109.6f, 7.82f, -193.4f}, Woman, 31, "summer dress", 17, 22, 40},
    {Dances, {-107.9f, 7.82f, -190.3f}, Man, 34, "t-shirt", 17, 22, 200},
    {Dances, {-106.3f, 7.82f, -193.8f}, Man, 62, "cardigan", 17, 21, 330},
    {Dances, {-110.8f, 7.82f, -190.9f}, Woman, 58, "cardigan", 17, 21, 120},
    {Dances, {-105.2f, 7.82f, -191.2f}, Woman, 27, "hoodie", 18, 22, 260},
    {Dances, {-108.6f, 7.82f, -195.4f}, Man, 29, "hoodie", 18, 22, 10},
};
constexpr Guest kCastleYard[] = {
    {Stands, {-364, 27.65f, 510}, Man, 62, "casual", 9, 17, 340},
    {Stands, {-365.1f, 27.65f, 509.8f}, Woman, 59, "teacher", 9, 17, 350},
    {Stands, {-376, 27.65f, 512}, Woman, 26, "kimono", 10, 18, 20},
    {Stands, {-348, 27.65f, 522.5f}, Man, 33, "hoodie", 9, 18, 300},
    {Strolls, {-328, 27.65f, 519.5f}, Man, 47, "t-shirt", 9, 17, 270, 17},
};
constexpr Guest kBathHouse[] = {
    {Bathes, {-43.2f, 0.32f, -22.7f}, Man, 64, "pool", 9, 21},
    {Bathes, {-41.4f, 0.32f, -22.7f}, Man, 38, "pool", 16, 22},
    {Bathes, {-38.2f, 0.32f, -22.7f}, Man, 71, "pool", 8, 18},
    {Bathes, {-32.6f, 0.32f, -22.7f}, Woman, 52, "pool", 9, 20},
    {Bathes, {-30.8f, 0.32f, -22.7f}, Woman, 66, "pool", 8, 19},
    {Bathes, {-27.6f, 0.32f, -22.7f}, Woman, 34, "pool", 17, 22},
    {Sits, {-42.4f, 0.3f, -5.4f}, Man, 57, "Character/MobMan_Yukata", 10, 21},
    {Sits, {-29, 0.3f, -5.4f}, Woman, 61, "yukata", 10, 21},
};
constexpr Guest kBeach[] = { // on towels, at the water's edge, and along it
    {Sunbathes, {12.9f, -1.27f, -252.9f}, Woman, 33, "summer dress", 10, 17, 180},
    {Sunbathes, {22.9f, -1.58f, -259.7f}, Man, 36, "t-shirt", 9, 17, 180},
    {Sunbathes, {64.9f, -0.88f, -247.2f}, Woman, 25, "t-shirt", 11, 17, 180},
    {Sunbathes, {80.8f, -1.5f, -258}, Man, 44, "t-shirt", 10, 18, 180},
    {Sunbathes, {84.9f, -1.3f, -253.9f}, Woman, 42, "summer dress", 10, 18, 180},
    {Sunbathes, {110.9f, -1.13f, -250.4f}, Man, 69, "cardigan", 9, 16, 180},
    {Stands, {74.2f, -1.82f, -263}, Man, 7, "t-shirt", 10, 18, 100},
    {Stands, {75.6f, -1.82f, -263.2f}, Woman, 6, "t-shirt", 10, 18, 280},
    {Stands, {43, -1.85f, -263.6f}, Woman, 28, "summer dress", 10, 17, 170},
    {Stands, {42, -1.85f, -263.4f}, Man, 29, "t-shirt", 10, 17, 185},
    {Strolls, {24, -1.83f, -263.3f}, Man, 58, "casual", 8, 18, 90, 15},
    {Strolls, {81, -1.83f, -263.3f}, Woman, 31, "t-shirt", 9, 18, 90, 40},
};
// clang-format on

struct Gathering {
    const char* name;
    std::span<const Guest> guests;
    float seenFrom; // metres
};
constexpr float kAcross = 34; // the street one sees through windows and open doors
constexpr Gathering kGatherings[] = {
    {"Cafe", kCafe, kAcross},
    {"SushiShop", kSushiShop, kAcross},
    {"WestShops", kWestShops, kAcross},
    {"MiddleShops", kMiddleShops, kAcross},
    {"EastShops", kEastShops, kAcross},
    {"FarShops", kFarShops, kAcross},
    {"Street", kStreet, 60},
    {"Hospital", kHospital, 45},
    {"Kindergarten", kKindergarten, kAcross},
    {"Shrine", kShrine, 50},
    {"Promenade", kPromenade, 60},
    {"Harbour", kHarbour, 60},
    {"Waterside", kWaterside, 60},
    {"ParkGate", kParkGate, 70},
    {"ParkRides", kParkRides, 70},
    {"CastleYard", kCastleYard, 70},
    {"DanceFloor", kDanceFloor, 70},
    {"Beach", kBeach, 60},
    {"BathHouse", kBathHouse, kAcross},
};

void Gather(const TownSite& site, const Gathering& gathering, uint32_t& number) {
    std::vector<Streamed> people;
    Bounds around{gathering.guests[0].at, gathering.guests[0].at};
    for (const Guest& guest : gathering.guests) {
        people.push_back({"Background/" + std::to_string(++number), guest.at, guest.yaw});
        Game::Instance().resources.Register(
            people.back().path, [&content = site.content, &guest, number](Object& root) {
                BuildGuest(root, content, guest, number);
            });
        around = Joined(around, {guest.at - gathering.seenFrom, guest.at + gathering.seenFrom});
    }
    Stream(AddVolume(site.volumes, std::string("Guests_") + gathering.name, around), people)
        .IsAwaited = false;
}

} // namespace

void FitBackground(const TownSite& site) {
    site.Point("DanceTrigger").Add<DanceEvening>([](DanceEvening& dance) {
        dance.From = At(17);
        dance.Until = At(22);
    });
    uint32_t number = 0;
    for (const Gathering& gathering : kGatherings) Gather(site, gathering, number);
}
