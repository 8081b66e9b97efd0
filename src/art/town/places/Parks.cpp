// Nakayoshi Park, its pond, and the stage of the hero show.
#include "art/town/places/Outdoors.h"
#include "art/town/places/Places.h"

namespace art::town {

namespace {

// Disc and shell are both placed from here, so they move together.
constexpr Vec3 kStage{-27, 0, -134};

void BenchesAndLamps(Site& site) {
    constexpr Placed kBenches[] = {{-14.4f, -68, 90}, {-14.4f, -78, 90},   {-37.4f, -84, 90},
                                   {-18, -96, -90},   {-14.4f, -112, -90}, {-14.4f, -124, -90},
                                   {-37, -150, 90},   {-22, -164.4f, 0}};
    constexpr Vec2 kLamps[] = {{-9.2f, -66},  {-9.2f, -94},   {-9.2f, -116},  {-9.2f, -146},
                               {-38.2f, -78}, {-37.6f, -112}, {-37.6f, -140}, {-24, -57.4f}};
    // Benches go first, because a lamp is left out where a seat is too near.
    for (const auto& [x, z, yaw] : kBenches) PlaceBench(site, x, z, yaw);
    for (const auto& [x, z] : kLamps) Lamp(site, x, z, x > -20 ? -90.f : 90.f);
}

void StageFloor(Mesh& m) {
    // Eight rays and eight gaps of an eighth of pi each make the full circle.
    constexpr float kRadius = 3.8f, kRay = kPi / 8; // and as much between two
    m.Ink(0xf6d49a).Rod({0, -0.12f, 0}, {0, 0.02f, 0}, 3.9f, 3.9f, 32);
    const auto rim = [&](float turn) {
        return Vec3{kRadius * std::cos(turn), 0.024f, kRadius * std::sin(turn)};
    };
    for (int i = 0; i < 8; ++i) {
        const float from = 2 * kRay * float(i);
        // The middle point on the rim makes the outer edge rounder. The corners run from the
        // larger angle to the smaller so that the face looks up, and they lie 4 mm above the floor
        // to avoid flicker.
        m.Ink(0xe0604a).Quad({0, 0.024f, 0}, rim(from + kRay), rim(from + kRay / 2), rim(from));
    }
}

void RotatingStage(Site& site) {
    // A model of its own rather than part of the fixed mesh, so that the mover can turn it.
    const int disc = site.Model("Rotating stage", [](Structure& b) { StageFloor(b.solid); });
    Mover stage{Mover::Stage,
                "Rotating stage",
                "",
                {{"Stage", -1, kStage + Vec3{0, 0.02f, 0}, 0, disc}},
                {}};
    stage.nodes[0].turn = 360;
    site.out.movers.push_back(stage);
}

// Behind the stage.
void BandShell(Site& site) {
    Structure b;
    for (int i = 0; i < 9; ++i) {
        // Nine ribs from 200 to 340 degrees, where the sine is negative: an arc on the far side in
        // z. Their tops lean inwards, from 4.9 to about 4.3.
        const float turn = Rad(200 + 17.5f * float(i)), x = std::cos(turn), z = std::sin(turn);
        const Vec3 foot{4.9f * x, 0, 4.9f * z}, thick{0.16f, 0, 0.16f};
        b.solid.Ink(i % 2 ? 0x5f8fe0 : 0xfff3d8)
            .Rod(foot, {4.4f * x, 3.6f, 4.2f * z}, 0.16f, 0.16f, 7);
        site.Box(kStage + foot - thick, kStage + foot + thick + Vec3{0, 3, 0}, Layer::Furniture);
    }
    site.Add(b, kStage, 0);
}

void StonesRound(Site& site, const Pond& pond, Chance& dice) {
    const Rect shores = BoxOf(pond.shape).Grown(1);
    // One height for all stones, taken a metre outside the pond's bounds and not at the water's
    // edge. The shore is thus taken to be level.
    const float ground = site.land.Height(shores.x0, shores.z0);
    constexpr Rect kPier{-183, -119, -175, -107}; // of the swan boats
    for (size_t i = 0; i < pond.shape.size(); ++i) {
        // The last corner joins up with the first.
        const Vec2 from = pond.shape[i], way = pond.shape[(i + 1) % pond.shape.size()] - from;
        // A side of 10 gets 7 stones, each in the middle of its share. A side shorter than 1.3
        // gets none.
        const int stones = int(Length(way) / 1.3f);
        for (int k = 0; k < stones; ++k) {
            const Vec2 at = from + way * ((float(k) + 0.5f) / float(stones));
            if (kPier.Has(at.x, at.y)) continue;
            const float wide = dice.Between(0.4f, 0.75f);
            site.Open(at.x, at.y)
                .mesh[Solid]
                .Ink(Mixed(0xcdc6ba, 0x9c968e, dice.Unit()))
                .Ball({at.x, ground - 0.08f, at.y}, {wide, dice.Between(0.2f, 0.36f), wide}, 7, 4);
        }
    }
}

void WaterLily(Site& site, float x, float z, bool blooms) {
    Mesh& m = site.Open(x, z).mesh[Solid];
    // Heights here are absolute and do not follow the land or a pond's level.
    m.Ink(0x67b558, Surface::Satin).Rod({x, -0.25f, z}, {x, -0.235f, z}, 0.26f, 0.26f, 9);
    if (blooms) m.Ink(0xff9ab8).Ball({x, -0.15f, z}, {0.11f, 0.09f, 0.11f}, 7, 4);
}

void Ponds(Site& site) {
    Chance dice(5);
    for (const Pond& pond : site.plan.ponds)
        if (pond.kind == "pond") StonesRound(site, pond, dice);
    // The lilies use the dice after the stones, so a changed pond shape moves them too. Every
    // third one blooms, four in all.
    for (int i = 0; i < 12; ++i) {
        const float x = -27 + dice.Between(-4, 4), z = -99 + dice.Between(-4, 4);
        WaterLily(site, x, z, i % 3 == 0);
    }
}

} // namespace

void Nakayoshi(Site& site) {
    BenchesAndLamps(site);
    RotatingStage(site);
    BandShell(site);
    Ponds(site);
}

} // namespace art::town
