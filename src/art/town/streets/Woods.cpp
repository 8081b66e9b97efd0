// What grows by itself and in rows: woods, avenues, meadows and azaleas.
#include "art/town/ground/Lines.h"
#include "art/town/streets/FreeGround.h"
#include "art/town/streets/Streets.h"
#include "art/town/streets/Trees.h"

#include <array>
#include <memory>

namespace art::town {

namespace {

// Does anybody come this way?
bool IsBeaten(const Plan& plan, float x, float z) {
    // A place is beaten within a margin of 60 around a house's first part, or nearer than 42 to a
    // road's line. PlantWood keeps the kind "forest" there and turns the rest of a forest into
    // "thicket".
    return std::ranges::any_of(
               plan.houses,
               [&](const House& house) { return house.parts[0].rect.Has(x, z, 60); }) ||
           std::ranges::any_of(
               plan.roads, [&](const Road& road) { return NearestOn(road.line, x, z).away < 42; });
}

bool GrowsIn(const Site& site, const FreeGround& free, const Wood& wood, float x, float z) {
    const bool isForest = wood.kind == "forest";
    // PlantWood shakes trees off their grid points, so one that starts inside the wood can end up
    // outside it.
    if (!wood.rect.Has(x, z)) return false;
    if (wood.patchy && Woodedness(x, z) < 0) return false;
    const float y = site.land.Height(x, z);
    if (y < site.plan.sea + 1 || !free.Has(x, z, isForest ? 2.6f : 1.6f)) return false;
    const auto isYard = [&](const Flat& flat) {
        return flat.id.ends_with("_yard") && flat.rect.Has(x, z, 1);
    };
    if (isForest && std::ranges::any_of(site.plan.flats, isYard)) return false;
    // Only ground lower than 17.4 inside this box is refused; at a height of 18 in the same box
    // trees still grow.
    return !(y < 17.4f && x > 330 && x < 1065 && z > 855 && z < 1460); // the lake
}

// Walks a grid counted from the world's origin, not from the part, and rounds both ends up. With a
// spacing of 7, a part ending at x 240 takes i up to 34 and its neighbour starts at 35, so trees
// at the border are neither lost nor planted twice.
void PlantWood(Site& site, const FreeGround& free, const Wood& wood, Rect part) {
    const Rect& all = wood.rect;
    const bool isColumn = all.Width() < 4, isRow = all.Depth() < 4; // a single line of trees
    const float stray = wood.spacing * (isColumn || isRow ? 0.05f : 0.34f);
    const auto line = [&](float at) { return int(std::ceil(at / wood.spacing)); };
    // A single line takes its place from the middle of the wood, so the loop across it runs just
    // once. Counting grid points would fail here: with a spacing of 8, a strip from 3 to 5 gives 1
    // for both ends and so no trees.
    const auto [west, east] = isColumn ? std::pair{0, 1} : std::pair{line(part.x0), line(part.x1)};
    const auto [south, north] = isRow ? std::pair{0, 1} : std::pair{line(part.z0), line(part.z1)};
    for (int i = west; i < east; ++i)
        for (int k = south; k < north; ++k) {
            // Seeded by the grid point, so a tree comes out the same whichever part plants it. The
            // dice go on to PlantTree, and one more draw before that would change the tree.
            Chance dice(uint32_t(i * 7919 + k * 104729) + uint32_t(wood.id.size()));
            float x = float(i) * wood.spacing + dice.Between(-stray, stray),
                  z = float(k) * wood.spacing + dice.Between(-stray, stray);
            if (isColumn) x = all.Middle().x;
            if (isRow) z = all.Middle().y;
            if (!GrowsIn(site, free, wood, x, z)) continue;
            const bool isThicket = wood.kind == "forest" && !IsBeaten(site.plan, x, z);
            PlantTree(site, isThicket ? "thicket" : wood.kind, x, z, dice);
        }
}

struct Flower {
    Color leaves, petals;
    int heads;
};
constexpr Flower kFlowers[] = {{0x5fa852, 0xf6e8ee, 6},  {0x63ac58, 0xffffff, 14},
                               {0x6fb85a, 0xffffff, 14}, {0x6fb85a, 0xffd84a, 12},
                               {0x63ac58, 0xc8a0f0, 12}, {0x5fa852, 0xff9ab8, 10}};

struct Mound { // of leaves
    Vec3 foot;
    float high, wide;
};

// Seen from near by only: low mounds of leaves, and round heads over them.
void Patch(Site& site, float x, float z, Chance& dice) {
    const Flower flower = dice.Pick(kFlowers);
    // Spreads points over a disc in a spiral: each turns 2.4 radians further, nearly the golden
    // angle, and the square root keeps them evenly dense. Three points lie 0, 0.81 and 1.14 from
    // the middle, and none gets as far as 1.4.
    const auto within = [&](int i, int count) {
        const float turn = 2.4f * float(i) + x, out = 1.4f * std::sqrt(float(i) / float(count));
        return site.land.At(x + out * std::cos(turn), z + out * std::sin(turn));
    };
    Mesh& m = site.Open(x, z).mesh[Solid];
    const Seen near(m, Mesh::Near);
    std::array<Mound, 3> mounds;
    for (int i = 0; i < 3; ++i) {
        const Vec3 foot = within(i, 3) - Vec3{0, 0.01f, 0};
        const float high = dice.Between(0.05f, 0.09f), wide = dice.Between(0.5f, 0.9f);
        mounds[size_t(i)] = {foot, high, wide};
        m.Ink(flower.leaves).Rod(foot, foot + Vec3{0, high, 0}, wide, 0.02f, 6, false);
    }
    for (int i = 0; i < flower.heads; ++i) {
        Vec3 at = within(i, flower.heads);
        // Lifts a head onto the highest mound under it, or leaves it on the ground. On a mound
        // 0.08 high and 0.8 wide, a head 0.35 from the foot has an out of about 0.5 and rises
        // 0.04.
        for (const auto& [foot, high, wide] : mounds)
            if (const float out = Length(Level(at - foot)) / (0.87f * wide); out < 1)
                at.y = std::max(at.y, foot.y + high * (1 - out));
        at.y += dice.Between(0.015f, 0.03f);
        m.Ink(flower.petals).Ball(at, {0.07f, 0.045f, 0.07f}, 3, 2);
    }
}

// As far as its leaves reach: none hang over the edge of a terrace.
bool IsLawnForPatch(const Land& land, float x, float z) {
    // Mounds stand up to 1.14 from the middle and spread as much as 0.9 more, which makes about 2.
    constexpr float kReach = 2;
    for (int i = 0; i < 8; ++i) {
        const float turn = float(i) * kPi / 4;
        if (!land.IsLawn(x + kReach * std::cos(turn), z + kReach * std::sin(turn))) return false;
    }
    return land.IsLawn(x, z);
}

// Clover, daisies and other flowers grow in patches on every lawn.
void Meadow(Site& site, const FreeGround& free, Rect part) {
    constexpr float kSpacing = 6.5f;
    for (float x = part.x0; x < part.x1; x += kSpacing)
        for (float z = part.z0; z < part.z1; z += kSpacing) {
            // Adding 90000 keeps the sum positive even at the lowest corner WoodJobs gives: -276 *
            // 37 - 230 * 91 + 90000 = 58858. Converting a negative float to an unsigned number is
            // undefined.
            Chance dice(uint32_t(x * 37 + z * 91 + 90000));
            const float u = x + dice.Between(0, 6), v = z + dice.Between(0, 6);
            const bool isInTown = u > -50 && u < 236 && v < 210; // elsewhere hardly anybody walks
            if (dice.Unit() <= (isInTown ? 1 : 0.05f) && v >= -230 && free.Has(u, v, 1.4f) &&
                IsLawnForPatch(site.land, u, v))
                Patch(site, u, v, dice);
        }
}

bool IsByPath(const Land& land, float x, float z) {
    for (int i = 0; i < 8; ++i) {
        const float turn = float(i) * kPi / 4;
        if (land.IsPainted(x + 3.2f * std::cos(turn), z + 3.2f * std::sin(turn))) return true;
    }
    return false;
}

void AzaleaBush(Site& site, float x, float z, Chance& dice) {
    // Built by the first call and shared by the later ones. Should several threads come at once,
    // the language lets one build while the others wait.
    static const std::array<Structure, 8> kBushes = [] {
        std::array<Structure, 8> bushes;
        for (uint32_t i = 0; i < 8; ++i) bushes[i] = Azalea(i);
        return bushes;
    }();
    site.Stand(kBushes[dice.Next() % 8], x, z, dice.Between(0, 360));
    site.Block(site.land.At(x, z) + Vec3{0, 0.4f, 0}, {1, 0.5f, 1}, 0, Layer::Hedge);
}

// Round clipped ones in groups, beside paths.
void Azaleas(Site& site, const FreeGround& free, Rect part) {
    constexpr float kSpacing = 5;
    const Rect sport = site.plan.FindThing("track").rect.Grown(48);
    for (float x = part.x0; x < part.x1; x += kSpacing)
        for (float z = part.z0; z < part.z1; z += kSpacing) {
            Chance dice(uint32_t(x * 53 + z * 29 + 70000));
            const float u = x + dice.Between(0, 4.8f), v = z + dice.Between(0, 4.8f);
            if (v < -228 || sport.Has(u, v) || !free.Has(u, v, 1.5f) || !site.land.IsLawn(u, v))
                continue;
            // Beside a path roughly 43 spots in 100 get a bush.
            if (IsByPath(site.land, u, v) && dice.Unit() >= 0.57f) AzaleaBush(site, u, v, dice);
        }
}

} // namespace

void WoodJobs(const World& world, std::vector<Job>& jobs) {
    // Each job holds a share of this, so it lives on after WoodJobs returns and until the last job
    // is gone.
    const auto free = std::make_shared<const FreeGround>(world);
    // Cuts a large piece of work into many.
    const auto add = [&](const Rect& all, Vec2 size, auto work) {
        for (float x = all.x0; x < all.x1; x += size.x)
            for (float z = all.z0; z < all.z1; z += size.y) {
                const Rect part{x, z, std::min(x + size.x, all.x1), std::min(z + size.y, all.z1)};
                if (world.plan.bounds.Meets(part))
                    jobs.push_back([free, work, part](Site& site) { work(site, *free, part); });
            }
    };
    // The jobs refer to the wood itself, so the plan's list of woods must stay in place until they
    // have run.
    for (const Wood& wood : world.plan.woods)
        add(wood.rect, 240, [&wood](Site& site, const FreeGround& ground, const Rect& part) {
            PlantWood(site, ground, wood, part);
        });
    add({-276, -230, 470, 336}, {125, 95}, Meadow);
    // Six strips, 612 / 102, each over the full depth of 560.
    add({-272, -230, 340, 330}, {102, 560}, Azaleas);
}

} // namespace art::town
