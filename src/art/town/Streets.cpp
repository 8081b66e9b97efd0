// Trees, lamps, poles, signals, fences and bridges: everything along the ways.
#include "art/shapes/Forms.h"
#include "art/town/Jobs.h"
#include "art/town/Outdoors.h"
#include "art/town/Soils.h"

#include <array>
#include <memory>

namespace art::town {

namespace {

// Builds the trees, flower patches, bushes, street furniture, fences and bridges of the plan.
// StreetJobs makes one Free from the plan and queues jobs. The planting jobs walk a grid with
// random shifts, ask Free whether a place may be used, and add finished models to the mesh that
// Site opens there. Tree shapes are grown once for each kind and seed, then moved, turned and
// scaled for each tree. Random numbers come from fixed seeds or from coordinates, so the same plan
// gives the same town. Jobs draw into shared meshes, so they must put the detail level and frame
// back after changing them.
constexpr float kTwist = 35; // degrees, from the middle of a puff to its top

// Turns the rings of a coarse ball against each other, so that it is a nugget and no prism.
void Twist(std::span<Vertex> ball, Vec4 puff) {
    // The turn grows with the height over the puff's middle and changes sign below it. Crown's
    // balls are squashed to 0.86 of puff.w, so the top turns by about 30 degrees one way and the
    // bottom by as much the other way. Normals turn along with their points, since Crown still
    // blends them in afterwards.
    for (Vertex& v : ball) {
        const Vec3 out = v.pos - puff.Xyz();
        const Mat4 turn = Turn(kTwist * out.y / puff.w);
        v.pos = puff.Xyz() + Apply(turn, out);
        v.normal = Apply(turn, v.normal);
    }
}

// Sprays of leaves that stand out from a puff, so that its edge is not as smooth as a balloon's.
void Sprout(Mesh& m, std::span<const Vec4> puffs, const Vec4& puff) {
    // kGolden is the golden angle in radians, about 137.5 degrees, which keeps successive sprays
    // from lining up. The puff's x shifts the start, so that neighbouring puffs differ.
    constexpr float kGolden = 2.4f, kSpray = 0.13f;
    const int count = int(15 * puff.w);
    for (int i = 0; i < count; ++i) {
        // Heights run from just under 1 down to just above -0.6, so the underside stays bare. With
        // 30 sprays the first lies at 0.973 and the last at -0.573.
        const float up = 1 - 1.6f * (float(i) + 0.5f) / float(count),
                    turn = kGolden * float(i) + puff.x;
        const float level = std::sqrt(1 - up * up);
        const Vec3 out{level * std::cos(turn), up, level * std::sin(turn)};
        const Vec3 at = puff.Xyz() + out * Vec3{1, 0.86f, 1} * (puff.w * 0.97f);
        // A spray that would start inside another puff is left out. A puff is told from the others
        // by its address, so the caller must pass an element of puffs itself and not a copy of it.
        if (std::ranges::any_of(puffs, [&](const Vec4& other) {
                return &other != &puff && Distance(at, other.Xyz()) < other.w * 0.95f;
            }))
            continue;
        // The helper axis is slanted because a vertical one would give a side of almost no length
        // for sprays near the top.
        const Vec3 side = Normalize(Cross(out, {0.3f, 1, 0.2f})), down = Cross(side, out);
        const float size = kSpray * (1 + 0.4f * std::sin(turn * 5));
        // Four corners make a small bent leaf shape of two triangles. The indices a + 1 to a + 3
        // rely on Put adding the corners one after another, with nothing put in between.
        const uint32_t a = m.Put(at - side * size, out, m.color);
        m.Put(at + down * (size * 0.9f) + out * (size * 1.3f), out, m.color);
        m.Put(at + side * size, out, m.color);
        m.Put(at - down * (size * 0.9f) + out * (size * 0.2f), out, m.color);
        m.Tri(a, a + 1, a + 2);
        m.Tri(a, a + 2, a + 3);
    }
}

// What lies deep within another puff is seen by nobody.
void DropHidden(Mesh& m, size_t from, std::span<const Vec4> puffs) {
    // A triangle goes only if one and the same puff holds all three corners within 0.87 of its
    // radius. Corners hidden in different puffs do not count, for the middle of such a triangle
    // may still show. A puff's own surface lies at 1, so it does not remove itself.
    constexpr float kDeep = 0.87f;
    std::vector<uint32_t>& list = m.lists[m.lod];
    // Kept triangles move forward within the same list, and kept never overtakes i. The start must
    // lie on the border between triangles, and the detail level must still be the one the
    // triangles were added under. Vertices stay, so indices remain valid.
    size_t kept = from;
    for (size_t i = from; i < list.size(); i += 3) {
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

// A crown of a few round puffs, shaded as one.
void Crown(Mesh& m, std::span<const Vec4> puffs, Vec3 heart, float size, Color low, Color mid,
           Color top, int sides, int rows, bool isLeafy = false) {
    // Remembers where this crown begins, because the mesh may already hold a trunk or another
    // crown, which must keep its own colours and normals.
    const size_t first = m.vertices.size(), firstCorner = m.lists[m.lod].size();
    const bool fine = sides > 7; // the first puff is the largest
    for (const Vec4& p : puffs) {
        const size_t own = m.vertices.size();
        m.Ink(mid, kLeaves)
            .Ball(p.Xyz(), Vec3{p.w, p.w * 0.86f, p.w}, sides + (fine && &p == &puffs[0]),
                  rows + (fine && &p == &puffs[0]));
        // Coarse balls are twisted and fine ones are round enough without it. This must come
        // before the next puff is added, as the span from own to the end has to hold this ball
        // alone.
        if (!fine) Twist(std::span(m.vertices).subspan(own), p);
        if (isLeafy) Sprout(m, puffs, p);
    }
    DropHidden(m, firstCorner, puffs);
    for (size_t i = first; i < m.vertices.size(); ++i) {
        Vertex& v = m.vertices[i];
        // t is the height over the heart measured in sizes, with a ripple of up to 0.125 either
        // way that breaks up straight bands of colour. A vertex half a size above the heart gets t
        // = 0.5 and lies halfway between mid and top. Below the heart the colour changes 1.8 times
        // as fast and is fully low at about t = -0.56.
        const float k = 0.5f + 0.5f * std::sin(v.pos.x * 3.1f + 1.7f * std::sin(v.pos.z * 2.3f)) *
                                   std::cos(v.pos.y * 2.9f),
                    t = (v.pos.y - heart.y) / size + 0.25f * (k - 0.5f);
        v.color =
            t > 0 ? Mixed(mid, top, std::min(t, 1.f)) : Mixed(mid, low, std::min(-t * 1.8f, 1.f));
        // The direction from the heart has twice the weight of the ball's own normal, so light
        // runs across the whole crown and each puff still shows a little.
        v.normal = Normalize(v.normal * 0.5f + Normalize(v.pos - heart));
    }
}

// Colours by height. Crown blends them around the heart, while cones use them for foot, rim and
// tip.
struct Leaves {
    Color low, mid, top;
};

constexpr int kSeeds = 6; // trees of each kind that differ
// The order is part of the tree numbering: Plant stores the index here times kSeeds plus the seed,
// and RoundTrees lists its meshes in the same order. Each name must also be known to Grown.
constexpr std::string_view kWild[] = {"forest", "thicket"};

// The plain model holds the near and far versions. The round mesh stays empty for kinds that are
// not in kWild.
struct GrownTree {
    Building plain;
    Mesh round; // of wild ones
};

// Encloses the plain tree: its balls and rods have more sides, and are as much larger.
Mesh RoundTree(std::span<const Vec4> puffs, Vec3 fork, Vec3 heart, float s, const Leaves& l) {
    // Each puff becomes a ball a tenth wider with four smaller ones around it. For a puff of
    // radius 2 these are one of 2.2 and four of 1.1, whose middles stand 1.32 out to the side and
    // step down from 1 above the puff's middle to 1.1 below it.
    constexpr float kWider = 1.1f;
    Mesh m;
    m.Ink(pal::kTrunk).Rod({0, -0.2f, 0}, fork, 0.39f, 0.27f, 9, false);
    std::vector<Vec4> lobes;
    for (const Vec4& p : puffs) {
        lobes.push_back({p.Xyz(), p.w * kWider});
        for (int i = 0; i < 4; ++i) {
            const float a = 2.4f * float(i) + p.w, up = 0.5f - 0.35f * float(i);
            lobes.push_back(
                {p.Xyz() + Vec3{std::cos(a) * 0.66f, up, std::sin(a) * 0.66f} * p.w, p.w * 0.55f});
        }
    }
    // Nine sides put this crown on the fine path of Crown, so its balls are not twisted, and the
    // last argument adds the sprays.
    Crown(m, lobes, heart, 1.9f * s, l.low, l.mid, l.top, 9, 5, true);
    return m;
}

// Grows one tree with its foot at the origin. Cones are finished early. Others get a trunk, a
// crown of puffs for near by and a single ball for far off, and wild ones a round mesh as well.
GrownTree Grow(const std::string& kind, uint32_t seed) {
    GrownTree grown;
    Building& b = grown.plain;
    Mesh& m = b.solid;
    // The same kind and seed give the same tree on each run, and a new roll in the middle changes
    // what is rolled after it. Only the first letter and the length of the kind count, so ginkgo
    // repeats the shapes of garden in its own colours.
    Chance dice(seed * 77 + uint32_t(kind[0]) * 13 + uint32_t(kind.size()));
    const bool cone = kind == "cedar" || kind == "cypress" || kind == "topiary";
    const bool wild = kind == "forest" || kind == "thicket";
    constexpr Leaves greens[] = {{0x3f8f52, 0x67b558, 0x9fd672},
                                 {0x4c9a52, 0x78c25c, 0xb4e07c},
                                 {0x3f8a5a, 0x5aa95e, 0x8cce78}};
    Leaves l = greens[seed % 3];
    // Of the six seeds, 0 and 5 divide by five, so two garden trees in six blossom in pink.
    if (kind == "cherry" || (kind == "garden" && seed % 5 == 0)) l = {0xf3a3c0, 0xffc6d9, 0xffe6ef};
    if (kind == "ginkgo") l = {0xd8a93a, 0xf6cf4e, 0xffe98a};
    if (kind == "pine") l = {0x2f7a52, 0x4a9a62, 0x7cc07c};
    if (kind == "willow") l = {0x6fa84a, 0x98cf60, 0xc4e884};
    if (cone) l = {0x2f7350, 0x3f8f5a, 0x6ab572};
    const float s = dice.Between(0.9f, 1.2f) * (wild ? 1.5f : kind == "hedge" ? 0.85f : 1);
    if (cone) {
        const float h = (kind == "topiary"   ? 3.2f
                         : kind == "cypress" ? 6.5f
                                             : 8.5f) *
                        s,
                    r = (kind == "topiary"   ? 0.95f
                         : kind == "cypress" ? 0.9f
                                             : 1.7f) *
                        s;
        m.Ink(pal::kTrunk).Rod({0, -0.2f, 0}, {0, h * 0.2f, 0}, 0.2f, 0.16f, 6, false);
        // Both detail levels are drawn in turn from the same measures, so the outline hardly jumps
        // between them.
        for (Mesh::Lod lod : {Mesh::Near, Mesh::Far}) {
            m.lod = lod;
            const int tiers = kind == "cedar" && lod == Mesh::Near ? 3 : 1,
                      sides = lod == Mesh::Near ? 9 : 6;
            for (int i = 0; i < tiers; ++i) {
                // A near cedar has tiers from 0.12 to 0.54, 0.38 to 0.80 and 0.64 to 1.06 of h,
                // each starting inside the one below so that no gap shows. A single cone runs from
                // 0.12 of h up to h.
                const float y0 = h * (0.12f + 0.26f * float(i)),
                            y1 = tiers == 1 ? h : y0 + h * 0.42f, k = r * (1 - 0.24f * float(i));
                const Ring rings[] = {FlatRing({0, y0, 0}, k * 0.6f, k * 0.6f, l.low),
                                      FlatRing({0, y0 + h * 0.06f, 0}, k, k, l.mid),
                                      FlatRing({0, y1, 0}, 0.03f, 0.03f, l.top)};
                m.Ink(l.mid).Loft(rings, sides);
            }
        }
        return grown;
    }
    const float h = (kind == "pine"     ? 3.4f
                     : kind == "willow" ? 2.8f
                     : wild             ? 1.7f
                                        : 2.2f) *
                    s,
                lean = kind == "pine" ? dice.Between(-0.8f, 0.8f) : dice.Between(-0.2f, 0.2f);
    // The fork is where the trunk meets the crown, and the heart above it is the middle from which
    // the crown is coloured and shaded.
    const Vec3 fork{lean, h, lean * 0.5f}, heart = fork + Vec3{0, 1.0f * s, 0};
    m.lod =
        kind == "thicket" ? Mesh::Both : Mesh::Near; // deep in the woods the simple tree must do
    // The trunk starts 0.2 below the ground, so that a slope does not bare its foot, and ends 0.4
    // above the fork, inside the leaves.
    const Ring trunk[] = {FlatRing({0, -0.2f, 0}, 0.3f * s, 0.3f * s),
                          FlatRing({0, 0.3f, 0}, 0.19f * s, 0.19f * s),
                          FlatRing(fork + Vec3{0, 0.4f, 0}, 0.13f * s, 0.13f * s)};
    if (kind == "thicket")
        m.Ink(pal::kTrunk).Rod({0, -0.2f, 0}, fork * 1.4f, 0.36f, 0, 3, false);
    else if (wild)
        m.Ink(pal::kTrunk).Rod({0, -0.2f, 0}, fork, 0.34f, 0.24f, 3, false);
    else
        m.Ink(pal::kTrunk).Loft(trunk, 7);
    std::vector<Vec4> puffs;
    // Pine puffs wind upwards around the fork and shrink, with radii of 1.25, 1.10, 0.95 and 0.80
    // times s.
    if (kind == "pine") {
        for (int i = 0; i < 4; ++i) {
            const float a = 2.4f * float(i);
            puffs.push_back(
                {fork + Vec3{std::cos(a) * 1.0f, 0.25f + 0.55f * float(i), std::sin(a) * 1.0f} * s,
                 (1.25f - 0.15f * float(i)) * s});
        }
    } else {
        // This one has to come first and be the largest, since Crown gives extra sides and rows to
        // the first puff of a fine crown. The others reach 1.15 times s at most.
        puffs.push_back({heart + Vec3{0, wild ? 0.25f : 0.55f, 0} * s, (wild ? 1.75f : 1.4f) * s});
        const int n = wild ? 1 : kind == "hedge" ? 2 : 3 + int(seed % 2);
        for (int i = 0; i < n; ++i) {
            // The random part is at most half a sector, so two puffs cannot end up in the same
            // direction.
            const float a = 2 * kPi * (float(i) + dice.Unit() * 0.5f) / float(n),
                        d = dice.Between(0.9f, 1.2f) * s;
            // The rolls stand in a braced list, which C++ evaluates from left to right, so height
            // comes before radius. Turning this into an ordinary call with arguments would leave
            // the order open, and with it the shape of the trees.
            puffs.push_back(
                {fork + Vec3{std::cos(a) * d, dice.Between(0.5f, 1.1f) * s, std::sin(a) * d},
                 dice.Between(0.9f, 1.15f) * s});
        }
    }
    if (kind != "thicket")
        Crown(m, puffs, heart, 1.9f * s, l.low, l.mid, l.top, wild ? 6 : 9, wild ? 3 : 5);
    if (kind == "willow")
        for (int i = 0; i < 18; ++i) { // a curtain of thin strands, of uneven length
            // i * 7 % 4 runs through 0, 3, 2, 1, which gives ends at -1.5, -2.55, -2.2 and -1.85
            // from the heart. As the heart of a willow is 3.8 times s above the ground, the
            // longest strands still end 1.25 times s above it.
            const float a = 2 * kPi * float(i) / 18, wide = i % 2 ? 1.25f : 1.65f,
                        low = -1.5f - 0.35f * float(i * 7 % 4);
            const Vec3 out{std::cos(a), 0, std::sin(a)};
            m.Ink(i % 2   ? l.low
                  : i % 3 ? l.mid
                          : l.top,
                  kLeaves)
                .Rod(heart + (out * wide + Vec3{0, 0.5f, 0}) * s,
                     heart + (out * (wide + 0.25f) + Vec3{0, low, 0}) * s, 0.30f * s, 0.04f, 4,
                     false);
        }
    // A thicket has skipped the fine crown above, so this single ball is its crown at both levels.
    // For other kinds it is what remains of the crown far away.
    m.lod = kind == "thicket" ? Mesh::Both : Mesh::Far;
    const Vec4 one[] = {{heart + Vec3{0, 0.15f, 0} * s, 1.85f * s}};
    Crown(m, one, heart, 1.9f * s, l.low, l.mid, l.top, wild ? 5 : 6, 3);
    // Wild kinds get no extra trunk here. A thicket's trunk already counts for both levels, and a
    // forest tree far away is a crown alone.
    if (!wild) m.Ink(pal::kTrunk).Rod({0, 0, 0}, fork * 1.3f, 0.24f, 0, 3, false);
    // The round mesh is made from the same puffs as the plain crown it has to enclose, which for a
    // thicket is the single ball.
    if (kind == "thicket")
        grown.round = RoundTree(one, fork, heart, s, l);
    else if (wild)
        grown.round = RoundTree(puffs, fork, heart, s, l);
    return grown;
}

// A place on the map with its direction in degrees.
struct Placed {
    float x, z, yaw;
};
// Used twice: Free keeps the ground before each machine clear, and LampsAndPoles sets the machines
// up. A machine moved here takes its clear space along.
constexpr Placed kVendingMachines[] = {
    {-11.2f, -14.4f, 90}, {-11.2f, -13.2f, 90}, {58.6f, -19.3f, 0}, {108.6f, -12.6f, 180},
    {168, -19.3f, 0},     {-8.2f, -67.2f, 180}, {77.6f, -239, 0},   {105, 119.6f, 0},
    {-128.6f, -24, -90},  {-124, -120, -90},    {800, 1484, 0},     {-5, 246, 90}};

// Keeps trees and posts off ways, houses, water, things and people's places.
class Free {
public:
    // Turns the plan into rectangles with their margins already added, and sorts its points into
    // cells. This is done once, so that the many questions asked later are cheap. The plan is kept
    // by reference and must outlive this object.
    explicit Free(const Plan& plan) : plan_(plan) {
        for (const Point& p : plan.points) cells_[Key(p.at.x, p.at.z)].push_back({p.at.x, p.at.z});
        for (const House& h : plan.houses)
            for (const Part& p : h.parts)
                blocks_.push_back(p.rect.Grown(h.kind == "tower" ? 3.5f : 2.4f));
        // The park lawn is a thing too, but one on which trees may stand.
        for (const Thing& t : plan.things)
            if (t.id != "park_lawn") blocks_.push_back(t.rect.Grown(0.8f));
        for (const Flat& f : plan.flats)
            if (f.axis || f.kind == "water bed") blocks_.push_back(f.rect.Grown(1.2f));
        // Other ponds are blocked by the box around their outline. A lake is left out, since its
        // box would take the shores as well, and PlantWood tests for the lake by height.
        for (const Pond& w : plan.ponds) {
            Rect r{1e9f, 1e9f, -1e9f, -1e9f};
            for (Vec2 q : w.shape)
                r = {std::min(r.x0, q.x), std::min(r.z0, q.y), std::max(r.x1, q.x),
                     std::max(r.z1, q.y)};
            if (w.kind != "lake") blocks_.push_back(r.Grown(1));
        }
        for (const Volume& v : plan.volumes)
            if (v.id.find("Trigger") != std::string::npos && v.hi.x - v.lo.x < 25 && v.lo.y < 8)
                blocks_.push_back({v.lo.x, v.lo.z, v.hi.x, v.hi.z});
        for (size_t i = 0; i < plan.coaster.size(); ++i) { // where its track is as low as a tree
            // The last point joins the first, as the track is a closed loop. Each span is sampled
            // at tenths, and the squares are 12 wide, so they join up for spans of up to 120.
            const Vec3 a = plan.coaster[i], b = plan.coaster[(i + 1) % plan.coaster.size()];
            for (float t = 0; t < 1; t += 0.1f)
                if (const Vec3 p = Blend(a, b, t); p.y < 20)
                    blocks_.push_back(Rect{p.x, p.z, p.x, p.z}.Grown(6));
        }
        for (const Placed& machine : kVendingMachines) {
            const Vec3 buyer = Away({machine.x, 0, machine.z}, machine.yaw, 0.9f);
            blocks_.push_back(Rect{buyer.x, buyer.z, buyer.x, buyer.z}.Grown(2.2f));
        }
        for (const Plan::Fence& f : plan.fences)
            for (size_t i = 0; i + 1 < f.line.size(); ++i) {
                // The box around a piece of fence is blocked, which for a slanting piece is more
                // than the strip along it.
                const Vec2 a = f.line[i], b = f.line[i + 1];
                blocks_.push_back(Rect{std::min(a.x, b.x), std::min(a.y, b.y), std::max(a.x, b.x),
                                       std::max(a.y, b.y)}
                                      .Grown(0.9f));
            }
        blocks_.push_back({286, 12, 296, 137});
        blocks_.push_back({484, 55, 538, 65}); // the footbridge
        blocks_.push_back({-18, 253, 2, 259}); // a car's way into the shop at the tower's foot
    }
    // True if something may stand at x, z. The margins of the rectangles are fixed, so room only
    // widens the test for painted ground.
    bool operator()(const Land& land, float x, float z, float room) const {
        for (const Rect& r : blocks_)
            if (r.Has(x, z)) return false;
        // Nine cells are enough, because the distance of 2 is less than the cell size of 4. From x
        // = 7.9, in cell 1, a point at 8.5 is found in cell 2.
        for (int i = -1; i <= 1; ++i)
            for (int k = -1; k <= 1; ++k)
                if (auto it = cells_.find(Key(x + float(i) * 4, z + float(k) * 4));
                    it != cells_.end())
                    for (Vec2 p : it->second)
                        if (std::hypot(p.x - x, p.y - z) < 2) return false;
        // Five samples stand on a circle of radius room, 72 degrees apart, and the sixth is the
        // place itself.
        for (int i = 0; i < 6; ++i) {
            bool painted = false;
            land.Height(x + (i < 5 ? room * std::cos(float(i) * 1.257f) : 0),
                        z + (i < 5 ? room * std::sin(float(i) * 1.257f) : 0), &painted);
            if (painted) return false;
        }
        for (const Vec3& p : plan_.river)
            if (std::hypot(p.x - x, p.z - z) < 12) return false;
        return true;
    }

private:
    const Plan& plan_;
    std::vector<Rect> blocks_;
    std::map<std::pair<int, int>, std::vector<Vec2>> cells_;
    // Rounds down and not towards zero. A plain cast would put everything from -4 to 4 into cell
    // 0, and that cell would be twice as wide as the others.
    static std::pair<int, int> Key(float x, float z) {
        return {int(std::floor(x / 4)), int(std::floor(z / 4))};
    }
};

const GrownTree& Grown(const std::string& kind, int k) {
    // The first call grows all 66 trees, and later calls only look them up. A kind that is missing
    // from the list makes at() throw, and k must lie from 0 to kSeeds - 1.
    static const std::map<std::string, std::array<GrownTree, kSeeds>> kAll = [] {
        std::map<std::string, std::array<GrownTree, kSeeds>> m;
        for (const char* n : {"cherry", "garden", "hedge", "cedar", "cypress", "forest", "thicket",
                              "pine", "topiary", "willow", "ginkgo"})
            for (uint32_t i = 0; i < kSeeds; ++i) m[n][i] = Grow(n, i);
        return m;
    }();
    return kAll.at(kind)[size_t(k)];
}

// Does anybody come this way?
bool Beaten(const Plan& plan, float x, float z) {
    // Near means within 60 of the first part of a house, so each house needs at least one part, or
    // within 42 of the line of a road.
    for (const House& h : plan.houses)
        if (h.parts[0].rect.Has(x, z, 60)) return true;
    for (const Road& r : plan.roads)
        for (size_t i = 0; i + 1 < r.line.size(); ++i) {
            const Vec3 a = r.line[i], d = r.line[i + 1] - a;
            // The nearest point of the piece of road, as a share of its length kept between 0 and
            // 1. The small lower bound avoids a division by zero where two points coincide.
            const float t = std::clamp(((x - a.x) * d.x + (z - a.z) * d.z) /
                                           std::max(d.x * d.x + d.z * d.z, 1e-6f),
                                       0.f, 1.f);
            if (std::hypot(x - a.x - d.x * t, z - a.z - d.z * t) < 42) return true;
        }
    return false;
}

// Plants the trees of one part of a wood. The grid lies at multiples of the spacing in the world
// and not at the part's corner, so parts join without gaps or double trees. With a spacing of 5,
// the trees of x = 240 belong to the part that starts at 240 and not to the one that ends there.
void PlantWood(Site& s, const Free& free, const Wood& w, Rect part) {
    const Rect other[] = {{-300, -310, 540, 352}};
    // A strip narrower than 4 may hold no multiple of the spacing at all. So one step is taken
    // across it, and the trees are set on its middle line.
    const bool column = w.rect.Width() < 4, row = w.rect.Depth() < 4; // a single line of trees
    for (int i = column ? 0 : int(std::ceil(part.x0 / w.spacing));
         column ? i < 1 : float(i) * w.spacing < part.x1; ++i)
        for (int k = row ? 0 : int(std::ceil(part.z0 / w.spacing));
             row ? k < 1 : float(k) * w.spacing < part.z1; ++k) {
            // Seeded by the place in the grid, so a tree does not depend on how the wood is
            // divided.
            Chance dice(uint32_t(i * 7919 + k * 104729) + uint32_t(w.id.size()));
            const float j = w.spacing * (column || row ? 0.05f : 0.34f);
            float x = float(i) * w.spacing + dice.Between(-j, j),
                  z = float(k) * w.spacing + dice.Between(-j, j);
            if (column) x = w.rect.Middle().x;
            if (row) z = w.rect.Middle().y;
            // The random shift may carry a tree over the edge of the wood. Crossing into a
            // neighbouring part is fine, since only the whole wood is tested.
            if (!w.rect.Has(x, z)) continue;
            if (w.patchy) {
                if (Woodedness(x, z) < 0) continue;
                if (w.id == "country_wood" && other[0].Has(x, z)) continue;
            }
            const float y = s.land.Height(x, z);
            if (y < s.plan.sea + 1 || !free(s.land, x, z, w.kind == "forest" ? 2.6f : 1.6f))
                continue;
            if (w.kind == "forest" && std::ranges::any_of(s.plan.flats, [&](const Flat& f) {
                    return f.id.ends_with("_yard") && f.rect.Has(x, z, 1);
                }))
                continue;
            if (y < 17.4f && x > 330 && x < 1065 && z > 855 && z < 1460) continue; // the lake
            // Forest trees far from houses and roads become thickets, which use one simple model
            // at both levels of detail.
            Plant(s, w.kind == "forest" && !Beaten(s.plan, x, z) ? "thicket" : w.kind, x, z, dice);
        }
}

// Clover, daisies and other flowers grow in patches on every lawn, seen from near by only: low
// mounds of leaves, and round heads over them.
void Meadow(Site& s, const Free& free, Rect part) {
    struct Kind {
        Color leaves, petals;
        int heads;
    };
    constexpr Kind kinds[] = {{0x5fa852, 0xf6e8ee, 6},  {0x63ac58, 0xffffff, 14},
                              {0x6fb85a, 0xffffff, 14}, {0x6fb85a, 0xffd84a, 12},
                              {0x63ac58, 0xc8a0f0, 12}, {0x5fa852, 0xff9ab8, 10}};
    for (float x = part.x0; x < part.x1; x += 6.5f)
        for (float z = part.z0; z < part.z1; z += 6.5f) {
            // The added number keeps the sum positive, since turning a negative float into an
            // unsigned number is undefined. The lowest corner, -276 and -230, gives 58858.
            Chance dice(uint32_t(x * 37 + z * 91 + 90000));
            const float u = x + dice.Between(0, 6), v = z + dice.Between(0, 6);
            const bool isInTown = u > -50 && u < 236 && v < 210; // elsewhere hardly anybody walks
            if (dice.Unit() > (isInTown ? 1 : 0.05f) || v < -230 || !free(s.land, u, v, 1.4f) ||
                !s.land.IsLawn(u, v))
                continue;
            Mesh& m = s.Open(u, v).mesh[Solid];
            // This mesh is shared with whatever else stands here, so the level goes back to Both
            // at the end of the patch.
            m.lod = Mesh::Near;
            const Kind kind = dice.Pick(kinds);
            const auto within = [&](int i, float count, float up) {
                // A spiral with the golden angle, where the root spreads the places evenly over
                // the disc instead of crowding its middle. Three mounds come to lie 0, 0.81 and
                // 1.14 from the middle. Each asks for its own ground height, so a patch follows a
                // slope.
                const float a = 2.4f * float(i) + u, far = 1.4f * std::sqrt(float(i) / count),
                            px = u + far * std::cos(a), pz = v + far * std::sin(a);
                return Vec3{px, s.land.Height(px, pz) + up, pz};
            };
            struct Mound {
                Vec3 foot;
                float high, wide;
            } mounds[3];
            for (int i = 0; i < 3; ++i) {
                const auto& [foot, high, wide] = mounds[i] = {
                    within(i, 3, -0.01f), dice.Between(0.05f, 0.09f), dice.Between(0.5f, 0.9f)};
                m.Ink(kind.leaves).Rod(foot, foot + Vec3{0, high, 0}, wide, 0.02f, 6, false);
            }
            for (int i = 0; i < kind.heads; ++i) {
                Vec3 at = within(i, float(kind.heads), 0);
                // Lifts a head onto the mound under it, which is a cone of six sides; 0.87 is
                // about the inner radius of a hexagon of radius 1. With high 0.08 and wide 0.8, a
                // head 0.348 from the middle has out = 0.5 and is set 0.04 above the foot. Where
                // mounds overlap the higher one counts.
                for (const auto& [foot, high, wide] : mounds)
                    if (const float out = Length(Level(at - foot)) / (0.87f * wide); out < 1)
                        at.y = std::max(at.y, foot.y + high * (1 - out));
                at.y += dice.Between(0.015f, 0.03f);
                m.Ink(kind.petals).Ball(at, {0.07f, 0.045f, 0.07f}, 3, 2);
            }
            m.lod = Mesh::Both;
        }
}

// Round clipped azaleas in groups, beside paths.
void Azaleas(Site& s, const Free& free, Rect part) {
    const Rect sport = s.plan.FindThing("track").rect.Grown(48);
    for (float x = part.x0; x < part.x1; x += 5)
        for (float z = part.z0; z < part.z1; z += 5) {
            Chance dice(uint32_t(x * 53 + z * 29 + 70000));
            const float u = x + dice.Between(0, 4.8f), v = z + dice.Between(0, 4.8f);
            if (v < -228 || sport.Has(u, v) || !free(s.land, u, v, 1.5f) || !s.land.IsLawn(u, v))
                continue;
            // Looks for painted ground at eight places 3.2 away, while Free has already refused
            // any found 1.5 away, so bushes stand beside a path and not on it. The loop stops at
            // the first hit, so that a later sample cannot overwrite it.
            bool path = false;
            for (int i = 0; i < 8 && !path; ++i)
                s.land.Height(u + 3.2f * std::cos(float(i) * kPi / 4),
                              v + 3.2f * std::sin(float(i) * kPi / 4), &path);
            if (!path || dice.Unit() < 0.57f) continue;
            static const std::array<Building, 8> kBushes = [] {
                std::array<Building, 8> list;
                for (uint32_t i = 0; i < 8; ++i) list[i] = Azalea(i);
                return list;
            }();
            s.Stand(kBushes[dice.Next() % 8], u, v, dice.Between(0, 360));
            s.Block({u, s.land.Height(u, v) + 0.4f, v}, {1, 0.5f, 1}, 0, Layer::Hedge);
        }
}

// Walks along the roads and sets lamps, or on lanes poles with wires. Signals, bus stops, post
// boxes and vending machines follow.
void LampsAndPoles(Site& s) {
    static const Building kLamp = LampPost();
    auto clear = [&](float x, float z) {
        if (s.plan.IsOnPlaza(x, z)) return false;
        for (const Point& p : s.plan.points)
            if (std::hypot(p.at.x - x, p.at.z - z) < 1.6f) return false;
        for (const Rect& q : s.plan.zebras)
            if (q.Has(x, z, 1.8f)) return false;
        for (const House& h : s.plan.houses)
            for (const Door& d : h.entrances)
                if (std::hypot(d.x - x, d.z - z) < 1.6f) return false;
        return true;
    };
    for (const Road& r : s.plan.roads) {
        if (r.kind == "path") continue;
        const bool town = r.walk > 0,
                   lane = r.kind == "lane" && r.line[0].z < 7 && r.line[0].x < 245,
                   mall = r.kind == "mall";
        if (!town && !lane && !mall) {
            if (r.id != "slope" && r.id != "terrace" && r.id != "lake3" && r.id != "yuenchi")
                continue;
        }
        // Reset for each road, so that wires do not jump from one road to another. Pieces of the
        // same road go on with the old values, and wires and the change of sides carry on around
        // bends.
        Vec3 last{0};
        bool wired = false;
        int n = 0;
        for (size_t i = 0; i + 1 < r.line.size(); ++i) {
            const Vec3 a = r.line[i], d = r.line[i + 1] - a;
            const float len = std::hypot(d.x, d.z), yaw = std::atan2(d.x, d.z) * 180 / kPi;
            if (len < 8) continue;
            const float step = lane ? 27 : mall ? 19 : r.id == "lake3" ? 55 : 29;
            // Posts keep clear of the corners at both ends. A piece 50 long with steps of 29 gets
            // them at 12 and 41.
            for (float t = 12; t < len - 6; t += step) {
                // Lanes keep to one side, so that the wires do not cross them, and others change
                // sides. The count also goes up for places that are refused later, so a gap does
                // not upset the order.
                const float side = (n++ % 2 ? 1.f : -1.f) * (lane ? 0 : 1) + (lane ? 1.f : 0.f);
                const float off = lane                ? r.width / 2 + 0.2f
                                  : mall              ? 2.7f                // before the awnings
                                  : r.id == "yuenchi" ? r.width / 2 + 0.25f // below a wall
                                                      : r.width / 2 + (town ? 0.35f : 0.8f);
                const Vec3 p = Away(a + d * (t / len), yaw, 0, side * off);
                bool crossing = false;
                // Refuses a place that lies on or right beside another road. Narrow paths do not
                // count, or they would thin out the lamps.
                for (const Road& o : s.plan.roads)
                    if (&o != &r && !(o.kind == "path" && o.width < 3.5f))
                        for (size_t k = 0; k + 1 < o.line.size() && !crossing; ++k) {
                            const Vec3 q = o.line[k], e = o.line[k + 1] - q;
                            const float u = std::clamp(((p.x - q.x) * e.x + (p.z - q.z) * e.z) /
                                                           std::max(e.x * e.x + e.z * e.z, 1e-6f),
                                                       0.f, 1.f);
                            crossing = std::hypot(p.x - q.x - e.x * u, p.z - q.z - e.z * u) <
                                       o.width / 2 + 0.7f;
                        }
                if (crossing || !clear(p.x, p.z)) continue;
                if (!lane) {
                    s.Stand(kLamp, p.x, p.z, yaw + (side > 0 ? -90 : 90));
                    const float y = s.land.Height(p.x, p.z);
                    s.Box({p.x - 0.13f, y, p.z - 0.13f}, {p.x + 0.13f, y + 3.5f, p.z + 0.13f},
                          Layer::Furniture);
                    continue;
                }
                // a pole with wires back to the last one
                const float y = s.land.Height(p.x, p.z);
                bool built = false;
                for (const House& h : s.plan.houses)
                    built = built || h.Bounds().Has(p.x, p.z, 0.5f);
                if (built) continue;
                Mesh& m = s.Open(p.x, p.z).mesh[Solid];
                // From here on the shapes are given relative to the foot of the pole. The frame
                // must be cleared again, because the mesh is shared.
                m.frame = Move({p.x, y, p.z}) * Turn(yaw);
                m.Ink(0xb5b0a8).Rod({0, 0, 0}, {0, 8.4f, 0}, 0.17f, 0.12f, 7);
                m.Ink(0xf5cf4a).Rod({0, 0.3f, 0}, {0, 1.5f, 0}, 0.178f, 0.172f, 7, false);
                for (float h : {7.2f, 7.9f})
                    m.Ink(pal::kIron).Box({-0.9f, h, -0.05f}, {0.9f, h + 0.09f, 0.05f});
                m.lod = Mesh::Near;
                for (float h : {7.2f, 7.9f})
                    for (float x : {-0.8f, -0.3f, 0.3f, 0.8f})
                        m.Ink(pal::kWhite, Surface::Gloss)
                            .Rod({x, h + 0.09f, 0}, {x, h + 0.26f, 0}, 0.045f, 0.035f, 5);
                m.Ink(0x9aa3ad, Surface::Satin)
                    .Rod({0, 6.0f, 0.32f}, {0, 6.9f, 0.32f}, 0.22f, 0.22f, 8);
                m.frame = {};
                // Poles stand 27 apart on a straight lane, so a wire still spans one pole left
                // out, at 54, but not two, at 81.
                if (wired && Length(Vec3{p.x - last.x, 0, p.z - last.z}) < 60)
                    for (float h : {7.45f, 8.15f})
                        for (float x : {-0.8f, -0.3f, 0.3f, 0.8f}) {
                            std::vector<Vec3> wire;
                            for (int k = 0; k <= 8; ++k) {
                                // The wire is a parabola of nine points that hangs 0.6 lower at
                                // its middle. Its ends, at 7.45 and 8.15, meet the tops of the
                                // insulators.
                                const float u = float(k) / 8;
                                wire.push_back(Away(Blend(last, Vec3{p.x, y, p.z}, u), yaw, 0, x) +
                                               Vec3{0, h - 2.4f * u * (1 - u), 0});
                            }
                            s.out.wires.push_back(std::move(wire));
                        }
                m.lod = Mesh::Both;
                last = {p.x, y, p.z};
                wired = true;
                s.Box({p.x - 0.17f, y, p.z - 0.17f}, {p.x + 0.17f, y + 8, p.z + 0.17f},
                      Layer::Wall);
                if (n % 2) { // a small street lamp on every second pole
                    m.frame = Move({p.x, y, p.z}) * Turn(yaw - 90);
                    m.Ink(pal::kSteel, Surface::Satin)
                        .Rod({0, 5.0f, 0}, {0, 5.3f, 0.9f}, 0.035f, 0.03f, 5);
                    m.Ink(pal::kLamp, Surface::Lamp)
                        .Ball({0, 5.22f, 1.0f}, {0.13f, 0.09f, 0.22f}, 7, 4);
                    m.frame = {};
                    s.Lamp(Away({p.x, y + 5, p.z}, yaw - 90, 1), 0xffe0a8, 130, 12, false);
                }
            }
        }
    }
    // signals, one for each street that leads to a crossing: the game lights them
    static const Building kSignal = TrafficLight();
    for (size_t i = 0; i < s.plan.crossings.size(); ++i)
        for (int k = 0; k < 4; ++k) {
            const Vec2 middle = s.plan.crossings[i];
            const float yaw = 90.f * float(k);
            const Vec3 p = Away({middle.x, 0, middle.y}, yaw, 4.6f, 4.4f);
            if (p.z > 346 || p.x > 246 || s.plan.IsOnPlaza(p.x, p.z)) continue;
            s.Stand(kSignal, p.x, p.z, yaw);
            s.Box({p.x - 0.1f, 0, p.z - 0.1f}, {p.x + 0.1f, 4.5f, p.z + 0.1f}, Layer::Furniture);
            // The name is the number of the crossing followed by one digit for the corner, so
            // corner 3 of crossing 12 is "Signal 123". Corners skipped above leave gaps in the
            // numbers.
            s.out.places.push_back({"Signal " + std::to_string(i) + std::to_string(k), p, yaw});
        }
    // small things on the pavements
    auto put = [&](const Building& b, float x, float z, float yaw, Vec3 half) {
        s.Stand(b, x, z, yaw);
        s.Block({x, s.land.Height(x, z) + half.y, z}, half, yaw, Layer::Furniture);
    };
    for (auto [x, z, yaw] : {std::tuple{60.f, 10.9f, 180.f},
                             {130.f, 1.1f, 0.f},
                             {100.f, -224.1f, 180.f},
                             {236.f, 80.f, 90.f}}) {
        s.Stand(BusStop(), x, z, yaw);
        const Vec3 foot{x, s.land.Height(x, z), z};
        s.BlockBefore(Away(foot, yaw, -0.85f), yaw, 2.7f, 2.4f, 0.7f); // glass and bench
        s.BlockBefore(Away(foot, yaw, -0.05f, -1.9f), yaw, 0.1f, 2.3f, 0.1f);
    }
    for (auto [x, z, yaw] : {std::tuple{92.f, 11.4f, 180.f},
                             {193.f, -12.6f, 180.f},
                             {66.f, -19.4f, 0.f},
                             {2.4f, -60.f, 90.f}})
        put(PostBox(), x, z, yaw, {0.25f, 0.65f, 0.25f});
    uint32_t k = 0;
    for (const auto& [x, z, yaw] : kVendingMachines) {
        s.Stand(VendingMachine(k++), x, z, yaw); // its front is there
        // The place in the table is the front of the machine, so the obstacle is set 0.77 behind
        // it.
        s.BlockBefore(Away({x, s.land.Height(x, z), z}, yaw, -0.77f), yaw, 1.04f, 1.9f, 0.78f);
    }
}

void Fences(Site& s) {
    for (const Plan::Fence& f : s.plan.fences) {
        for (size_t i = 0; i + 1 < f.line.size(); ++i) {
            const Vec2 a = f.line[i], d = f.line[i + 1] - a;
            const float len = Length(d), yaw = std::atan2(d.x, d.y) * 180 / kPi;
            // The stretches of this piece that are still to be fenced, as start and end along it.
            // Gates are cut out one by one.
            std::vector<Vec2> open{{0, len}};
            for (Vec3 g : f.gates) {
                // Widens the gap by a little less than the outer width of both posts, so that the
                // fence ends inside them. For the main gate the posts add 1.8 and the gap 1.75. g
                // is a copy, so the plan keeps its width.
                g.z += f.id == "school_fence" ? (g.z > 7 ? 1.75f : 0.7f) : 0.3f; // the posts
                // t is the gate's place along the piece and off its distance from the line. Both
                // tests are needed, as the list holds the gates of the whole fence.
                const float t = Dot(Vec2{g.x, g.y} - a, d) / len,
                            off = std::abs((g.x - a.x) * d.y - (g.y - a.y) * d.x) / len;
                if (off > 0.6f || t < 0 || t > len) continue;
                // A stretch is cut into what is left on either side, is kept whole if the gate
                // misses it, or vanishes if the gate covers it. A widened gate of 4 at 8 turns 0
                // to 20 into 0 to 6 and 10 to 20.
                std::vector<Vec2> next;
                for (Vec2 o : open) {
                    if (t - g.z / 2 > o.x && t - g.z / 2 < o.y) next.push_back({o.x, t - g.z / 2});
                    if (t + g.z / 2 < o.y && t + g.z / 2 > o.x) next.push_back({t + g.z / 2, o.y});
                    if (t + g.z / 2 <= o.x || t - g.z / 2 >= o.y) next.push_back(o);
                }
                open = next;
            }
            for (Vec2 o : open)
                for (float t = o.x; t < o.y - 0.01f;) {
                    // Pieces are at most 12 long, since each stands level at the ground height of
                    // its middle. A stretch of 30 becomes 12, 12 and 6.
                    const float e = std::min(t + 12, o.y), half = (e - t) / 2;
                    const Vec2 m = a + d * ((t + e) / 2 / len);
                    const float y = s.land.Height(m.x, m.y);
                    Mesh& k = s.Open(m.x, m.y).mesh[Solid];
                    k.frame = Move({m.x, y, m.y}) * Turn(yaw);
                    if (f.id == "school_fence") {
                        k.Ink(0xe2c8a8).Box({-0.12f, -0.1f, -half}, {0.12f, 0.62f, half},
                                            kNoBottom);
                        k.Ink(pal::kWhite).Box({-0.16f, 0.62f, -half}, {0.16f, 0.70f, half});
                        Chance dice(uint32_t(m.x * 3 + m.y * 7 + 9000));
                        // One bush for about 3 metres, so a piece of 12 gets four. Each reaches
                        // 0.02 into the next, which closes the joints.
                        const int bushes = std::max(1, int(half / 1.5f));
                        for (int b = 0; b < bushes; ++b) {
                            const float z0 = -half + 2 * half * float(b) / float(bushes),
                                        z1 = -half + 2 * half * float(b + 1) / float(bushes);
                            k.Ink(Mixed(0x62b356, 0x4f9f50, dice.Unit()))
                                .RoundBox({-0.27f, 0.71f, z0},
                                          {0.27f, dice.Between(1.6f, 1.74f), z1 + 0.02f}, 0.13f);
                        }
                        k.lod = Mesh::Near;
                        for (float z = -half + 0.5f; z < half - 0.3f; z += dice.Between(0.7f, 2.2f))
                            for (float q : {-0.2f, 0.2f})
                                k.Ink(dice.Unit() < 0.5f ? 0xff9ab8 : 0xffffff)
                                    .Ball({q, dice.Between(0.95f, 1.5f), z}, {0.12f, 0.08f, 0.08f},
                                          5, 3);
                        k.lod = Mesh::Both;
                    } else if (f.id == "castle_wall") {
                        // The base goes 3 below the ground, so that a level piece shows no gap on
                        // a slope.
                        k.Ink(pal::kDarkStone)
                            .Box({-0.64f, -3, -half}, {0.64f, 1.1f, half}, kNoBottom);
                        k.Ink(pal::kWhite).Box({-0.4f, 1.1f, -half}, {0.4f, 3.5f, half});
                        for (float q : {-1.f, 1.f}) {
                            const Vec3 u{q * 0.95f, 3.35f, -half}, v{q * 0.95f, 3.35f, half},
                                w{0, 4.05f, half}, x{0, 4.05f, -half};
                            k.Ink(pal::kTile);
                            // The corners run the other way round on one side of the roof, so that
                            // both slopes face outwards.
                            q > 0 ? k.Quad(v, u, x, w) : k.Quad(u, v, w, x);
                            k.Ink(Lighter(pal::kTile, 0.4f));
                            q > 0 ? k.Quad({0.4f, 3.3f, half}, {0.4f, 3.3f, -half}, u, v)
                                  : k.Quad({-0.4f, 3.3f, -half}, {-0.4f, 3.3f, half}, v, u);
                        }
                        k.Ink(0x3a4458).Box({-0.12f, 3.98f, -half}, {0.12f, 4.16f, half});
                        for (float z = -half + 1.5f; z < half - 1; z += 3)
                            k.Ink(0x3a3a48).Box({-0.41f, 2.0f, z}, {0.41f, 2.4f, z + 0.3f});
                    } else {
                        k.Ink(pal::kSteel, Surface::Satin);
                        for (float h : {0.5f, 0.95f, f.height})
                            k.Rod({0, h, -half}, {0, h, half}, 0.018f, 0.018f, 4, false);
                        // Posts stand about 2 apart, and the step divides the length evenly so
                        // that the last one meets the end. The lower bound of 1 avoids a division
                        // by zero on very short pieces, and the extra 0.01 keeps rounding from
                        // losing the last post.
                        for (float z = -half; z <= half + 0.01f;
                             z += half * 2 / std::max(1.f, std::round(half)))
                            k.Box({-0.04f, 0, z - 0.04f}, {0.04f, f.height + 0.05f, z + 0.04f});
                    }
                    k.frame = {};
                    const float thick = f.id == "castle_wall"    ? 0.62f
                                        : f.id == "school_fence" ? 0.3f
                                                                 : 0.05f;
                    s.Block({m.x, y + f.height / 2, m.y}, {thick, f.height / 2, half}, yaw,
                            Layer::Wall);
                    // The loop has no step of its own, and this is what moves it on.
                    t = e;
                }
        }
        // Gates of the castle wall are plain openings, without posts or leaves.
        if (f.id == "castle_wall") continue;
        for (const Vec3& g : f.gates) { // posts and a gate that slides aside
            // A gate lies along x if a piece of the fence runs that way at its height on the map.
            // Otherwise it is taken to lie along z, so slanting gates are not provided for.
            bool alongX = false;
            for (size_t i = 0; i + 1 < f.line.size(); ++i)
                if (std::abs(f.line[i].y - f.line[i + 1].y) < 0.1f &&
                    std::abs(f.line[i].y - g.y) < 0.1f)
                    alongX = true;
            const bool main = f.id == "school_fence" && g.z > 7;
            const float high = main ? 2.2f : f.height;
            const float yaw = alongX ? 0.f : 90.f;
            Building b;
            for (float q : {-1.f, 1.f}) {
                const float x = q * (g.z / 2 + (main ? 0.45f : 0.2f)), w = main ? 0.45f : 0.2f;
                b.solid.Ink(main ? 0xd9a58a : 0xe2c8a8).Box({x - w, 0, -w}, {x + w, high, w});
                b.solid.Ink(pal::kWhite)
                    .Box({x - w - 0.08f, high, -w - 0.08f},
                         {x + w + 0.08f, high + 0.15f, w + 0.08f});
                if (main) {
                    b.solid.Ink(pal::kLamp, Surface::Lamp)
                        .Ball({x, high + 0.38f, 0}, {0.22f, 0.22f, 0.22f}, 10, 7);
                    b.lamps.push_back({{x, high + 0.5f, q * 0.1f}, pal::kLamp, 110, 10});
                }
                const Vec3 p = Away({g.x, s.land.Height(g.x, g.y) + high / 2, g.y}, yaw, 0, x);
                s.Block(p, {w, high / 2, w}, yaw, Layer::Wall);
            }
            s.Stand(b, g.x, g.y, yaw);
            const float leaf = main ? 3.9f : g.z - 0.1f;
            char name[48];
            // The leaf width is part of the name because the model built below depends on it.
            std::snprintf(name, sizeof name, "Gate %.1f x %.1f", leaf, high);
            const int model = s.Model(name, [&](Building& k) {
                k.solid.Ink(pal::kMint, Surface::Satin);
                for (float y : {0.12f, 1.2f})
                    k.solid.Box({-leaf / 2, y, -0.03f}, {leaf / 2, y + 0.08f, 0.03f});
                // The step is rounded so that bars fall on both ends. A leaf of 3.9 has 18 gaps of
                // about 0.217.
                for (float x = -leaf / 2; x <= leaf / 2 + 0.01f;
                     x += leaf / std::round(leaf / 0.22f))
                    k.solid.Box({x - 0.018f, 0.05f, -0.018f}, {x + 0.018f, 1.4f, 0.018f});
            });
            // The number in the name is the gate's place in the list, worked out from its address,
            // so g must remain a reference into f.gates.
            Mover m{Mover::Gate,
                    "Gate " + f.id + " " + std::to_string(int(&g - f.gates.data())),
                    "",
                    {},
                    {}};
            // The root comes first, as the leaves name it as their parent by its index 0.
            m.nodes.push_back({"Gate", -1, {g.x, s.land.Height(g.x, g.y) + 0.01f, g.y}, yaw});
            const int leaves = main ? 2 : 1;
            for (int i = 0; i < leaves; ++i) {
                const float q = i ? 1.f : -1.f;
                // Leaves hang in front of the posts, 0.52 or 0.34 out, so that they can slide past
                // them. A single leaf moves its own width and a little more, 4.3 for a gate of 4,
                // which clears the opening.
                Node n{i ? "GateR" : "GateL",
                       0,
                       {main ? q * 2 : 0, 0, main ? 0.52f : 0.34f},
                       0,
                       model,
                       {q * (main ? 4.4f : g.z + 0.3f), 0, 0}};
                n.colliders.push_back(
                    {Collider::Box, Layer::Wall, {0, 0.7f, 0}, {leaf / 2, 0.7f, 0.04f}});
                m.nodes.push_back(n);
            }
            s.out.movers.push_back(m);
        }
    }
    // the school's name on a wall beside the main gate
    s.Sign(s.Open(90, 12), "school", "school", {89.4f, 0.85f, 12.0f}, 180, 0.6f, 0.1f);
}

// Under a bend of a bridge.
void Pier(Site& s, Vec3 deck, float half) {
    Mesh& m = s.Open(deck.x, deck.z).mesh[Solid].Ink(0xcfc8ba);
    const Vec3 foot{deck.x, s.land.Height(deck.x, deck.z) - 0.3f, deck.z}, up{0, 1, 0};
    m.Rod(deck - up * 1.4f, deck - up * 0.55f, half * 0.75f, half * 0.9f, 14); // into the slab
    // The column ends 0.1 inside the head above it, and starts 0.3 below the ground, so no gap
    // shows at either end.
    m.Rod(foot, deck - up * 1.3f, 1.1f, 1.1f, 10, false);
    s.Box(foot - Vec3{0.9f, 0, 0.9f}, deck + Vec3{0.9f, -0.8f, 0.9f});
}

// A bridge is given as a circle on the map, with its middle in x and y and its diameter in z. Each
// piece of road that passes through the circle gets a deck for the stretch inside it, so a bridge
// may run around bends.
void Bridges(Site& s) {
    for (const Road& r : s.plan.roads)
        for (const Vec3& b : r.bridges)
            for (size_t i = 0; i + 1 < r.line.size(); ++i) {
                const Vec3 a = r.line[i], d = r.line[i + 1] - a;
                const float len = std::hypot(d.x, d.z);
                if (len < 0.01f) continue;
                const float along = ((b.x - a.x) * d.x + (b.y - a.z) * d.z) / len,
                            off = std::abs((b.x - a.x) * d.z - (b.y - a.z) * d.x) / len,
                            half = b.z / 2;
                if (off >= half) continue;
                // Half the chord that the circle cuts from the line, kept within the piece. With a
                // diameter of 10, a middle 3 off the line and 20 along it, the reach is 4 and the
                // deck runs from 16 to 24.
                const float reach = std::sqrt(half * half - off * off),
                            t0 = std::max(along - reach, 0.f), t1 = std::min(along + reach, len);
                if (t1 - t0 < 0.02f) continue;
                const Vec3 lift{0, 0.03f, 0}, p = a + d * (t0 / len) + lift,
                                              q = a + d * (t1 / len) + lift, low{0, -0.7f, 0};
                // The sideways directions belong to the points of the line and are blended in
                // between. Two pieces that share a point use the same direction there, so their
                // edges meet at a bend.
                const Vec2 from = SideOf(r.line, i), to = SideOf(r.line, i + 1);
                const auto across = [&](float t) {
                    const Vec2 n = (from + (to - from) * (t / len)) * (r.width / 2);
                    return Vec3{n.x, 0, n.y};
                };
                const Vec3 np = across(t0), nq = across(t1);
                Mesh& m = s.Open(b.x, b.y).mesh[Solid];
                const bool old = r.id == "castle";
                m.Ink(old ? 0xb98a5e : pal::kAsphalt).Quad(p - np, q - nq, q + nq, p + np);
                m.Ink(0xcfc8ba).Quad(p + np + low, q + nq + low, q - nq + low, p - np + low);
                m.Quad(p + np, q + nq, q + nq + low, p + np + low);
                m.Quad(q - nq, p - np, p - np + low, q - nq + low);
                // The exact comparison works because std::min hands back len itself when the
                // circle reaches past the end of the piece. So a pier stands where the bridge goes
                // on over a bend.
                if (t1 == len && r.id == "lake1") Pier(s, q, r.width / 2);
                const float yaw = std::atan2(d.x, d.z) * 180 / kPi;
                const Vec3 mid = (p + q) * 0.5f;
                // At a bend the outer edge is longer than the middle line, and the obstacle takes
                // the longer one so that nobody falls through a gap.
                const float longer =
                    std::max(Distance(p + np, q + nq), Distance(p - np, q - nq)) / 2;
                // A level deck is a box whose top lies on the road. A sloping one is a ramp,
                // turned around when the road goes down along its direction.
                if (std::abs(q.y - p.y) < 0.02f)
                    s.Block(mid - Vec3{0, 0.35f, 0}, {r.width / 2, 0.35f, longer}, yaw,
                            Layer::Ground);
                else
                    s.Ramp(mid, {r.width / 2, std::abs(q.y - p.y) / 2, longer},
                           yaw + (q.y > p.y ? 0 : 180));
                for (float k : {-0.97f, 0.97f}) {
                    const Vec3 start = p + np * k, end = q + nq * k;
                    m.Ink(old ? 0xd8402e : pal::kWhite, Surface::Satin)
                        .Rod(start + Vec3{0, 1, 0}, end + Vec3{0, 1, 0}, 0.07f, 0.07f, 7);
                    m.Rod(start + Vec3{0, 0.5f, 0}, end + Vec3{0, 0.5f, 0}, 0.045f, 0.045f, 6);
                    const int posts = std::max(1, int((t1 - t0) / 2));
                    for (int u = 0; u <= posts; ++u) {
                        const Vec3 v = Blend(start, end, float(u) / float(posts));
                        m.Rod(v - Vec3{0, 0.2f, 0}, v + Vec3{0, 1.08f, 0}, 0.07f, 0.07f, 7);
                        // Red is set again after the golden knob, because the next post takes
                        // whatever colour was used last.
                        if (old)
                            m.Ink(pal::kGold, Surface::Gloss)
                                .Ball(v + Vec3{0, 1.18f, 0}, {0.09f, 0.13f, 0.09f}, 7, 5),
                                m.Ink(0xd8402e, Surface::Satin);
                    }
                    s.Block((start + end) * 0.5f + Vec3{0, 0.5f, 0},
                            {0.08f, 0.6f, Distance(start, end) / 2}, yaw, Layer::Wall);
                }
            }
}

} // namespace

// Adds a tree to a mesh shared by many. Each vertex then carries the way to its own trunk in uv,
// as the distance in x and z divided by 16 and moved by 0.5. That fits into 0 to 1 up to 8 metres
// away: a vertex 4 metres from the trunk along x gets 0.25. It is worked out after Add, from the
// final places.
void AddTree(Mesh& wood, const Mesh& grown, const Tree& tree) {
    constexpr float kWidest = 16; // metres
    const size_t first = wood.vertices.size();
    wood.Add(grown, Move(tree.at) * Turn(tree.yaw) * Mat4::Scaling(Vec3{tree.size}));
    for (size_t i = first; i < wood.vertices.size(); ++i) {
        const Vec3 toTrunk = (tree.at - wood.vertices[i].pos) / kWidest;
        wood.vertices[i].uv = Vec2{toTrunk.x, toTrunk.z} + Vec2{0.5f, 0.5f};
    }
}

// Sets one tree on the ground. It takes three rolls, for seed, size and direction, and their order
// decides how the tree looks.
void Plant(Site& s, const std::string& kind, float x, float z, Chance& dice) {
    const int seed = int(dice.Next() % kSeeds);
    const float y = s.land.Height(x, z), size = dice.Between(0.85f, 1.2f),
                yaw = dice.Between(0, 360);
    const auto* const wild = std::ranges::find(kWild, kind);
    // Seed 3 of the second wild kind gets number 9, its place in the list from RoundTrees. For
    // other kinds the number means nothing, and the tree is not stored below.
    const Tree tree{{x, y, z}, yaw, size, int(wild - kWild) * kSeeds + seed};
    AddTree(s.Open(x, z).mesh[Trees], Grown(kind, seed).plain.solid, tree);
    if (wild != std::end(kWild)) s.out.trees.push_back(tree);
    s.Box({x - 0.25f, y - 0.5f, z - 0.25f}, {x + 0.25f, y + 3, z + 0.25f}, Layer::Trunk);
}

std::vector<Mesh> RoundTrees() {
    std::vector<Mesh> trees;
    for (const std::string_view kind : kWild)
        for (int i = 0; i < kSeeds; ++i) trees.push_back(Grown(std::string(kind), i).round);
    return trees;
}

// Queues the work without doing it. Large areas are split so that each job handles one part, and
// parts outside the bounds are dropped.
void StreetJobs(const World& w, std::vector<Job>& jobs) {
    const Rect& bounds = w.plan.bounds;
    // Shared by the planting jobs, which run after this function has returned, so each holds a
    // pointer to it. The woods are captured by reference, so the plan must live until the jobs are
    // done.
    const auto free = std::make_shared<const Free>(w.plan);
    for (const Wood& t : w.plan.woods) {
        const float size = 240;
        for (float x = t.rect.x0; x < t.rect.x1; x += size)
            for (float z = t.rect.z0; z < t.rect.z1; z += size)
                if (const Rect part{x, z, std::min(x + size, t.rect.x1),
                                    std::min(z + size, t.rect.z1)};
                    bounds.Meets(part))
                    jobs.push_back([free, &t, part](Site& s) { PlantWood(s, *free, t, part); });
    }
    for (float x = -276; x < 470; x += 125)
        for (float z = -230; z < 336; z += 95)
            if (const Rect part{x, z, std::min(x + 125, 470.f), std::min(z + 95, 336.f)};
                bounds.Meets(part))
                jobs.push_back([free, part](Site& s) { Meadow(s, *free, part); });
    for (float x = -272; x < 330; x += 102)
        if (const Rect part{x, -230, x + 102, 330}; bounds.Meets(part))
            jobs.push_back([free, part](Site& s) { Azaleas(s, *free, part); });
    jobs.push_back(LampsAndPoles);
    jobs.push_back(Fences);
    jobs.push_back(Bridges);
}

} // namespace art::town
