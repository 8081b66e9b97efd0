// About the hotel on the lake and the eel restaurant beside it.
#include "art/town/places/Outdoors.h"
#include "art/town/places/Places.h"

namespace art::town {

namespace {

// Furnishes the yard of the hotel, at one fixed height, and the pier below it. LakeHotel calls
// five helpers that share no dice or running state, so they do not depend on their order. Besides
// drawing, Stool also records a seat in site.out.
constexpr float kYard = 23;

void Stool(Site& site, Vec3 foot, float yaw, const std::string& id) {
    constexpr float kHigh = 0.45f;
    const Vec3 top = foot + Vec3{0, kHigh, 0}, half{0.15f, 0, 0.15f};
    site.Open(foot.x, foot.z)
        .mesh[Solid]
        .Ink(pal::kWood, Surface::Satin)
        .Rod(foot, top, 0.17f, 0.2f, 10);
    // `half` has no height, so the box runs from foot to seat, a little narrower than the round
    // top.
    site.Box(foot - half, top + half, Layer::Furniture);
    site.out.seats.push_back({id, foot, yaw, "", kHigh});
}

void Terrace(Site& site) {
    // Built on the first call and used again for all four tables.
    static const Structure kShades[] = {Parasol(0xe5584a, pal::kWhite),
                                        Parasol(0x3f8fd0, pal::kWhite)};
    for (const auto& [x, z] : {Vec2{779, 1461}, {786, 1458.6f}, {797.5f, 1461}, {803, 1460.6f}}) {
        Put(site, kShades[int(x) % 2], x, z, 0, {0.45f, 0.37f, 0.45f});
        // A distance of -1 puts the stool behind the table as seen along its yaw, so the two
        // sitters face each other. The id uses the whole part of x, as in terrace.797.180, so two
        // tables must not share it.
        for (const int yaw : {0, 180})
            Stool(site, Away({x, kYard, z}, float(yaw), -1), float(yaw),
                  "terrace." + std::to_string(int(x)) + "." + std::to_string(yaw));
    }
}

void Bushes(Site& site) {
    constexpr Vec2 kBushes[] = {{773, 1480},    {773, 1470},       {808, 1480},   {786.4f, 1494.6f},
                                {796, 1494.6f}, {786.4f, 1499.2f}, {796, 1499.2f}};
    for (const auto& [x, z] : kBushes) Put(site, Azalea(uint32_t(x)), x, z, 0, {1, 0.45f, 1});
}

// Down from the yard to the boats.
void Pier(Site& site) {
    constexpr float kDeck = 17.6f, kShore = 1440;
    const Rect r = site.plan.FindThing("pier").rect;
    const Vec3 lo{r.x0, kDeck - 0.3f, r.z0}, hi{r.x1, kDeck, kShore};
    // The deck's 17.6 and the rise of 5.4 add up to the yard's 23; change one and the steps miss
    // the top.
    Steps(site, {r.Middle().x, kDeck, kShore}, 0, 3, 12, 5.4f, 0xc8935c);
    Mesh& m = site.Open(770, 1434).mesh[Solid];
    m.Ink(0xd8a870).Box(lo, hi);
    // Reaches 0.2 past the boards, under the foot of the steps, to leave no gap between them.
    site.Box(lo, hi + Vec3{0, 0, 0.2f}, Layer::Ground);
    // The posts go on to 1 beyond the shore line and stand 0.7 above the deck.
    for (float z = r.z0 + 0.3f; z < kShore + 1; z += 3.9f)
        for (const float x : {r.x0 + 0.15f, r.x1 - 0.15f})
            m.Ink(pal::kDarkWood).Rod({x, 13, z}, {x, 18.3f, z}, 0.13f, 0.13f, 7);
}

void BenchesAndLamps(Site& site) {
    constexpr Placed kBenches[] = {
        {778.5f, 1453, 180}, {800, 1455, 180}, {808, 1470, 90}, {706, 1492, 0}};
    constexpr Vec2 kLamps[] = {{786, 1488}, {796, 1488}, {784, 1456}, {714, 1491}, {722, 1491}};
    for (const auto& [x, z, yaw] : kBenches) PlaceBench(site, x, z, yaw);
    for (const auto& [x, z] : kLamps) Lamp(site, x, z, 180);
}

void NameBoard(Site& site) {
    site.Sign(site.Open(804, 1494), "lake", "", {806, 24.4f, 1494}, 0, 0.7f, 0.06f);
    // Posts 1.05 to each side of the sign's middle at 806. Their centres lie 0.06 behind it, which
    // is their radius, so they touch its plane without coming through.
    for (const float x : {804.95f, 807.05f})
        site.Open(x, 1494)
            .mesh[Solid]
            .Ink(pal::kWood)
            .Rod({x, 22.9f, 1493.94f}, {x, 25.2f, 1493.94f}, 0.06f, 0.06f, 6);
}

} // namespace

void LakeHotel(Site& site) {
    Terrace(site);
    Bushes(site);
    Pier(site);
    BenchesAndLamps(site);
    NameBoard(site);
}

} // namespace art::town
