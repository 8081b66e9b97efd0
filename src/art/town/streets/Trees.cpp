/*
 * Grows a small stock of trees from balls, rods and lofted rings, and plants copies of them. Grown
 * builds the stock at its first call: Grow picks a shape for each kind and seed, and leafy crowns
 * go through Crown, which joins puffs, drops what they hide and colours the rest. PlantTree then
 * picks one by chance, copies its plain mesh into the site and adds a collider for the trunk. Wild
 * trees are also recorded with the number of their round mesh, which must agree with the order in
 * RoundTrees.
 */
#include "art/town/streets/Trees.h"

#include "art/shapes/Forms.h"
#include "art/town/ground/Soils.h"

#include <array>

namespace art::town {

namespace {

struct Leaves {
    Color low, mid, top;
};
struct Growth { // what the parts of a tree share
    float size;
    Leaves leaves;
    // The fork is where the trunk meets the crown and the heart is the crown's centre, both
    // measured from the foot of the trunk. Conifers use neither.
    Vec3 fork = {}, heart = {};
};
struct GrownTree {
    Mesh plain, round; // the round ones are wild
};

constexpr float kTwist = 35; // degrees, from the middle of a puff to its top

// Turns the rings of a coarse ball against each other, so that it is a nugget and no prism.
void Twist(std::span<Vertex> ball, Vec4 puff) {
    // The angle grows with the height above the middle and is opposite below it, so neighbouring
    // rings turn by different amounts. Normals turn along, or the light would still show the old
    // shape.
    for (Vertex& v : ball) {
        const Vec3 out = v.pos - puff.Xyz();
        const Mat4 turn = Turn(kTwist * out.y / puff.w);
        v.pos = puff.Xyz() + Apply(turn, out);
        v.normal = Apply(turn, v.normal);
    }
}

void Spray(Mesh& m, Vec3 at, Vec3 out, float size) {
    // The second axis is tilted on purpose: crossed with a plain vertical one, a spray that points
    // straight up would have no side.
    const Vec3 side = Normalize(Cross(out, {0.3f, 1, 0.2f})), down = Cross(side, out);
    // Four corners and two triangles. One corner stands out by 1.3 times the size, which gives the
    // ragged edge.
    const uint32_t first = m.Put(at - side * size, out, m.color);
    m.Put(at + down * (size * 0.9f) + out * (size * 1.3f), out, m.color);
    m.Put(at + side * size, out, m.color);
    m.Put(at - down * (size * 0.9f) + out * (size * 0.2f), out, m.color);
    m.Tri(first, first + 1, first + 2);
    m.Tri(first, first + 2, first + 3);
}

// Sprays of leaves stand out from a puff, so that its edge is not as smooth as a balloon's.
void Sprout(Mesh& m, std::span<const Vec4> puffs, const Vec4& puff) {
    constexpr float kGolden = 2.4f, kSpray = 0.13f;
    // A puff with a radius of 1.5 m gets 22 sprays; a tiny one may get none, and then nothing is
    // divided by count.
    const int count = int(15 * puff.w);
    for (int i = 0; i < count; ++i) {
        // Goes down from the top to about 0.6 below the middle, so the underside stays bare. Each
        // spray is turned by the golden angle from the last, which spreads them evenly, and puff.x
        // gives each puff another start.
        const float up = 1 - 1.6f * (float(i) + 0.5f) / float(count),
                    turn = kGolden * float(i) + puff.x, level = std::sqrt(1 - up * up);
        const Vec3 out{level * std::cos(turn), up, level * std::sin(turn)};
        const Vec3 at = puff.Xyz() + out * Vec3{1, 0.86f, 1} * (puff.w * 0.97f);
        const auto hides = [&](const Vec4& other) {
            // A puff must not hide its own sprays, and it is known by its address, so it has to be
            // an element of puffs.
            return &other != &puff && Distance(at, other.Xyz()) < other.w * 0.95f;
        };
        if (std::ranges::none_of(puffs, hides))
            Spray(m, at, out, kSpray * (1 + 0.4f * std::sin(turn * 5)));
    }
}

// What lies deep within another puff is seen by nobody.
void DropHidden(Mesh& m, size_t from, std::span<const Vec4> puffs) {
    constexpr float kDeep = 0.87f;
    // Only corners of the current level are touched, from the given one onwards, moved up in
    // place. The vertices stay, since other triangles refer to them by index.
    std::vector<uint32_t>& list = m.lists[m.lod];
    size_t kept = from;
    for (size_t i = from; i < list.size(); i += 3) {
        // All three corners must be deep in the same puff. The limit is below 1 because the flat
        // faces of a coarse ball lie inside its true surface; a triangle just under that surface
        // may still be seen.
        const auto isDeepIn = [&](const Vec4& puff) {
            return std::all_of(&list[i], &list[i] + 3, [&](uint32_t corner) {
                const Vec3 off = (m.vertices[corner].pos - puff.Xyz()) / puff.w;
                return Length(Vec3{off.x, off.y / 0.86f, off.z}) < kDeep;
            });
        };
        if (std::ranges::any_of(puffs, isDeepIn)) continue;
        std::copy_n(&list[i], 3, &list[kept]);
        kept += 3;
    }
    list.resize(kept);
}

// Dark below and light above, in patches; lit as if the crown were one ball.
void Shade(std::span<Vertex> crown, const Growth& tree) {
    const auto& [low, mid, top] = tree.leaves;
    for (Vertex& v : crown) {
        const Vec3 p = v.pos;
        // Patch runs from 0 to 1 and shifts the height by at most 0.125 either way. Going down,
        // the colour changes 1.8 times as fast, so the darkest tone is reached at -0.56 and the
        // lightest at 1.
        const float patch = 0.5f + 0.5f * std::sin(p.x * 3.1f + 1.7f * std::sin(p.z * 2.3f)) *
                                       std::cos(p.y * 2.9f),
                    up = (p.y - tree.heart.y) / (1.9f * tree.size) + 0.25f * (patch - 0.5f);
        v.color = up > 0 ? Mixed(mid, top, std::min(up, 1.f))
                         : Mixed(mid, low, std::min(-up * 1.8f, 1.f));
        v.normal = Normalize(v.normal * 0.5f + Normalize(p - tree.heart));
    }
}

// A crown of a few round puffs. The first is the largest.
void Crown(Mesh& m, std::span<const Vec4> puffs, const Growth& tree, int sides, int rows,
           bool isLeafy = false) {
    // Remember where this crown begins, so that a trunk already in the mesh is neither thinned nor
    // coloured as leaves.
    const size_t first = m.vertices.size(), firstCorner = m.lists[m.lod].size();
    const bool isFine = sides > 7;
    for (const Vec4& puff : puffs) {
        const size_t own = m.vertices.size();
        // In a fine crown the largest puff gets one more side and row. Therefore the caller has to
        // put it first.
        const int more = isFine && &puff == &puffs[0];
        m.Ink(tree.leaves.mid, kLeaves)
            .Ball(puff.Xyz(), Vec3{puff.w, puff.w * 0.86f, puff.w}, sides + more, rows + more);
        if (!isFine) Twist(std::span(m.vertices).subspan(own), puff);
        if (isLeafy) Sprout(m, puffs, puff);
    }
    // Comes after the last puff, because each may hide parts of those before it. Shade follows and
    // colours the sprays too.
    DropHidden(m, firstCorner, puffs);
    Shade(std::span(m.vertices).subspan(first), tree);
}

// Encloses the plain tree: its balls and rods have more sides, and are as much larger.
Mesh RoundTree(std::span<const Vec4> puffs, const Growth& tree) {
    constexpr float kWider = 1.1f;
    Mesh m;
    m.Ink(pal::kTrunk).Rod({0, -0.2f, 0}, tree.fork, 0.39f, 0.27f, 9, false);
    std::vector<Vec4> lobes;
    // Every puff becomes five: itself, 1.1 times as wide, and four lobes of 0.55 of its radius
    // around it. These reach out to about 1.2 radii, from 0.5 above the middle to 0.55 below.
    for (const Vec4& p : puffs) {
        lobes.push_back({p.Xyz(), p.w * kWider});
        for (int i = 0; i < 4; ++i) {
            const float a = 2.4f * float(i) + p.w, up = 0.5f - 0.35f * float(i);
            lobes.push_back(
                {p.Xyz() + Vec3{std::cos(a) * 0.66f, up, std::sin(a) * 0.66f} * p.w, p.w * 0.55f});
        }
    }
    Crown(m, lobes, tree, 9, 5, true);
    return m;
}

struct Cone {
    std::string_view kind;
    float high, radius;
    int tiers = 1; // from near by
};
constexpr Cone kCones[] = {
    {"cedar", 8.5f, 1.7f, 3}, {"cypress", 6.5f, 0.9f}, {"topiary", 3.2f, 0.95f}};

Mesh Conifer(const Cone& cone, const Growth& tree) {
    const float high = cone.high * tree.size, radius = cone.radius * tree.size;
    const auto& [low, mid, top] = tree.leaves;
    Mesh m;
    m.Ink(pal::kTrunk).Rod({0, -0.2f, 0}, {0, high * 0.2f, 0}, 0.2f, 0.16f, 6, false);
    for (const Mesh::Lod lod : {Mesh::Near, Mesh::Far}) {
        m.lod = lod;
        // From afar a single cone replaces the tiers.
        const int tiers = lod == Mesh::Near ? cone.tiers : 1;
        for (int i = 0; i < tiers; ++i) {
            // Tiers overlap like stacked hats. For a cedar of 8.5 m they start at 1.02, 3.23 and
            // 5.44 m, and the first ends at 4.59, well above the foot of the second. Each is
            // narrower than the one below: 1.7, 1.29 and 0.88 m.
            const float foot = high * (0.12f + 0.26f * float(i)),
                        tip = tiers == 1 ? high : foot + high * 0.42f,
                        wide = radius * (1 - 0.24f * float(i));
            const Ring rings[] = {FlatRing({0, foot, 0}, wide * 0.6f, wide * 0.6f, low),
                                  FlatRing({0, foot + high * 0.06f, 0}, wide, wide, mid),
                                  FlatRing({0, tip, 0}, 0.03f, 0.03f, top)};
            m.Ink(mid).Loft(rings, lod == Mesh::Near ? 9 : 6);
        }
    }
    return m;
}

std::vector<Vec4> PinePuffs(const Growth& tree) {
    std::vector<Vec4> puffs;
    // Four puffs wind up round the fork: in units of the tree's size they are 0.25, 0.8, 1.35 and
    // 1.9 above it, with radii from 1.25 down to 0.8.
    for (int i = 0; i < 4; ++i) {
        const float turn = 2.4f * float(i);
        const Vec3 off{std::cos(turn), 0.25f + 0.55f * float(i), std::sin(turn)};
        puffs.push_back({tree.fork + off * tree.size, (1.25f - 0.15f * float(i)) * tree.size});
    }
    return puffs;
}

// One in the middle, and some round it.
std::vector<Vec4> Puffs(const Growth& tree, bool isWild, int around, Chance& dice) {
    const float size = tree.size;
    // The middle one is first and the largest, as Crown expects: at least 1.4 sizes wide against
    // at most 1.15 for the others.
    std::vector<Vec4> puffs{
        {tree.heart + Vec3{0, isWild ? 0.25f : 0.55f, 0} * size, (isWild ? 1.75f : 1.4f) * size}};
    for (int i = 0; i < around; ++i) {
        // Each puff keeps to its own share of the circle and strays by up to half of it, so they
        // can't all gather on one side.
        const float turn = 2 * kPi * (float(i) + dice.Unit() * 0.5f) / float(around),
                    out = dice.Between(0.9f, 1.2f) * size, up = dice.Between(0.5f, 1.1f) * size;
        puffs.push_back({tree.fork + Vec3{std::cos(turn) * out, up, std::sin(turn) * out},
                         dice.Between(0.9f, 1.15f) * size});
    }
    return puffs;
}

// A willow's curtain: thin, of uneven length.
void Strands(Mesh& m, const Growth& tree) {
    constexpr int kStrands = 18;
    const auto& [low, mid, top] = tree.leaves;
    for (int i = 0; i < kStrands; ++i) {
        // Odd strands hang nearer the trunk and even ones farther out. The lower ends repeat every
        // four: 1.5, 2.55, 2.2 and 1.85 sizes below the heart.
        const float turn = 2 * kPi * float(i) / kStrands, wide = i % 2 ? 1.25f : 1.65f,
                    end = -1.5f - 0.35f * float(i * 7 % 4);
        const Vec3 out{std::cos(turn), 0, std::sin(turn)};
        m.Ink(i % 2   ? low
              : i % 3 ? mid
                      : top,
              kLeaves)
            .Rod(tree.heart + (out * wide + Vec3{0, 0.5f, 0}) * tree.size,
                 tree.heart + (out * (wide + 0.25f) + Vec3{0, end, 0}) * tree.size,
                 0.30f * tree.size, 0.04f, 4, false);
    }
}

void Trunk(Mesh& m, const Growth& tree) {
    const float size = tree.size;
    // Starts below the ground, flares at the foot and ends 0.4 m above the fork, where the crown
    // covers it.
    const Ring rings[] = {FlatRing({0, -0.2f, 0}, 0.3f * size, 0.3f * size),
                          FlatRing({0, 0.3f, 0}, 0.19f * size, 0.19f * size),
                          FlatRing(tree.fork + Vec3{0, 0.4f, 0}, 0.13f * size, 0.13f * size)};
    m.Ink(pal::kTrunk).Loft(rings, 7);
}

// From afar one puff must do.
Vec4 WholeCrown(const Growth& tree) {
    return {tree.heart + Vec3{0, 0.15f, 0} * tree.size, 1.85f * tree.size};
}

// Deep in the woods the simple tree must do from near by, too.
GrownTree Thicket(const Growth& tree) {
    GrownTree grown;
    const Vec4 crown[] = {WholeCrown(tree)};
    // The trunk runs to a point beyond the fork, inside the single puff.
    grown.plain.Ink(pal::kTrunk).Rod({0, -0.2f, 0}, tree.fork * 1.4f, 0.36f, 0, 3, false);
    Crown(grown.plain, crown, tree, 5, 3);
    grown.round = RoundTree(crown, tree);
    return grown;
}

GrownTree ForestTree(const Growth& tree, Chance& dice) {
    GrownTree grown;
    Mesh& m = grown.plain;
    // Wild trees get a larger puff in the middle and only one beside it, since many stand
    // together. The round mesh is made from the same two, so that it matches the near one.
    const std::vector<Vec4> puffs = Puffs(tree, true, 1, dice);
    const Vec4 crown[] = {WholeCrown(tree)};
    m.lod = Mesh::Near;
    m.Ink(pal::kTrunk).Rod({0, -0.2f, 0}, tree.fork, 0.34f, 0.24f, 3, false);
    Crown(m, puffs, tree, 6, 3);
    m.lod = Mesh::Far;
    Crown(m, crown, tree, 5, 3);
    grown.round = RoundTree(puffs, tree);
    return grown;
}

GrownTree TownTree(const Growth& tree, std::span<const Vec4> puffs, bool isWillow) {
    GrownTree grown;
    Mesh& m = grown.plain;
    const Vec4 crown[] = {WholeCrown(tree)};
    m.lod = Mesh::Near;
    Trunk(m, tree);
    Crown(m, puffs, tree, 9, 5);
    // Comes after Crown, so that the strands keep their own colours and are not dropped where they
    // pass through a puff.
    if (isWillow) Strands(m, tree);
    // What follows belongs to the far mesh. The level must be set before Crown, which works on the
    // list of the current one.
    m.lod = Mesh::Far;
    Crown(m, crown, tree, 6, 3);
    m.Ink(pal::kTrunk).Rod({0, 0, 0}, tree.fork * 1.3f, 0.24f, 0, 3, false);
    return grown;
}

constexpr Leaves kBlossoms = {0xf3a3c0, 0xffc6d9, 0xffe6ef},
                 kNeedles = {0x2f7350, 0x3f8f5a, 0x6ab572};

Leaves LeavesOf(std::string_view kind, uint32_t seed) {
    constexpr std::pair<std::string_view, Leaves> kOwn[] = {
        {"cherry", kBlossoms},
        {"ginkgo", {0xd8a93a, 0xf6cf4e, 0xffe98a}},
        {"pine", {0x2f7a52, 0x4a9a62, 0x7cc07c}},
        {"willow", {0x6fa84a, 0x98cf60, 0xc4e884}},
        {"cedar", kNeedles},
        {"cypress", kNeedles},
        {"topiary", kNeedles},
    };
    constexpr Leaves kGreens[] = {{0x3f8f52, 0x67b558, 0x9fd672},
                                  {0x4c9a52, 0x78c25c, 0xb4e07c},
                                  {0x3f8a5a, 0x5aa95e, 0x8cce78}};
    for (const auto& [own, leaves] : kOwn)
        if (own == kind) return leaves;
    // Of the six garden trees, those with seeds 0 and 5 are in blossom; the others share the three
    // greens.
    return kind == "garden" && seed % 5 == 0 ? kBlossoms : kGreens[seed % 3];
}

struct Habit { // of those who grow unlike most
    std::string_view kind;
    // The height of the fork is in units of the tree's size, so it grows along when size does.
    float high = 2.2f, size = 1, lean = 0.2f; // lean: at most, to each side
};
constexpr Habit kHabits[] = {{"forest", 1.7f, 1.5f},
                             {"thicket", 1.7f, 1.5f},
                             {"hedge", 2.2f, 0.85f},
                             {"pine", 3.4f, 1, 0.8f},
                             {"willow", 2.8f}};

Habit HabitOf(std::string_view kind) {
    const auto habit = std::ranges::find(kHabits, kind, &Habit::kind);
    return habit == std::end(kHabits) ? Habit{} : *habit;
}

constexpr int kSeeds = 6; // trees of each kind that differ
// The order counts: a wild tree's number is its place here times kSeeds plus its seed.
constexpr std::string_view kWild[] = {"forest", "thicket"};

GrownTree Grow(const std::string& kind, uint32_t seed) {
    // The first letter and the length of the name go into the seed. Every draw from the dice moves
    // those after it, so a new draw placed early changes the shape of all that follows.
    Chance dice(seed * 77 + uint32_t(kind[0]) * 13 + uint32_t(kind.size()));
    Growth tree{dice.Between(0.9f, 1.2f), LeavesOf(kind, seed)};
    const auto cone = std::ranges::find(kCones, kind, &Cone::kind);
    if (cone != std::end(kCones)) return {Conifer(*cone, tree), {}};

    const Habit habit = HabitOf(kind);
    const float lean = dice.Between(-habit.lean, habit.lean);
    // The habit must scale the size before fork and heart are set. A forest tree that draws 1.0
    // has size 1.5, its fork 2.55 m up and its heart at 4.05 m.
    tree.size *= habit.size;
    tree.fork = {lean, habit.high * tree.size, lean * 0.5f};
    tree.heart = tree.fork + Vec3{0, tree.size, 0};
    if (kind == "thicket") return Thicket(tree);
    if (kind == "forest") return ForestTree(tree, dice);
    if (kind == "pine") return TownTree(tree, PinePuffs(tree), false);
    const int around = kind == "hedge" ? 2 : 3 + int(seed % 2);
    return TownTree(tree, Puffs(tree, false, around, dice), kind == "willow");
}

const GrownTree& Grown(const std::string& kind, int seed) {
    // Built as a whole by the first caller; C++ lets other threads wait meanwhile, and afterwards
    // it is only read. A kind that isn't listed makes at() throw, and the seed must be from 0 to
    // kSeeds - 1.
    static const std::map<std::string, std::array<GrownTree, kSeeds>> kAll = [] {
        std::map<std::string, std::array<GrownTree, kSeeds>> all;
        for (const char* name : {"cherry", "garden", "hedge", "cedar", "cypress", "forest",
                                 "thicket", "pine", "topiary", "willow", "ginkgo"})
            for (uint32_t i = 0; i < kSeeds; ++i) all[name][i] = Grow(name, i);
        return all;
    }();
    return kAll.at(kind)[size_t(seed)];
}

} // namespace

void AddTree(Mesh& wood, const Mesh& grown, const Tree& tree) {
    constexpr float kWidest = 16; // metres
    const size_t first = wood.vertices.size();
    wood.Add(grown, Move(tree.at) * Turn(tree.yaw) * Mat4::Scaling(Vec3{tree.size}));
    for (size_t i = first; i < wood.vertices.size(); ++i) {
        // Each vertex stores the way back to its trunk, since a wood merged into one mesh no
        // longer tells which tree it belongs to. Up to 8 m either way fits into 0 to 1: a leaf 4 m
        // east of the trunk gets 0.25, the trunk's middle 0.5.
        const Vec3 toTrunk = (tree.at - wood.vertices[i].pos) / kWidest;
        wood.vertices[i].uv = Vec2{toTrunk.x, toTrunk.z} + Vec2{0.5f, 0.5f};
    }
}

void PlantTree(Site& site, const std::string& kind, float x, float z, Chance& dice) {
    // Seed, size and yaw are drawn in this order for every kind, so planting another kind leaves
    // the rest of the wood as it was.
    const int seed = int(dice.Next() % kSeeds);
    const float y = site.land.Height(x, z), size = dice.Between(0.85f, 1.2f),
                yaw = dice.Between(0, 360);
    const auto* const wild = std::ranges::find(kWild, kind);
    // A thicket with seed 2 has number 8. For a kind that isn't wild the number points past the
    // round trees, which does no harm because such a tree is not recorded.
    const Tree tree{{x, y, z}, yaw, size, int(wild - kWild) * kSeeds + seed};
    AddTree(site.Open(x, z).mesh[Trees], Grown(kind, seed).plain, tree);
    if (wild != std::end(kWild)) site.out.trees.push_back(tree);
    site.Box({x - 0.25f, y - 0.5f, z - 0.25f}, {x + 0.25f, y + 3, z + 0.25f}, Layer::Trunk);
}

std::vector<Mesh> RoundTrees() {
    std::vector<Mesh> trees;
    // One mesh for each number that PlantTree hands out, in the same order: six of the forest,
    // then six thickets.
    for (const std::string_view kind : kWild)
        for (int i = 0; i < kSeeds; ++i) trees.push_back(Grown(std::string(kind), i).round);
    return trees;
}

} // namespace art::town
