// Is the wardrobe complete, does everything fit, and is it built fast enough?
#include "CpuTime.h"
#include "art/Support.h"
#include "art/people/Figure.h"
#include "art/shapes/Film.h"
#include "engine/Data.h"

#include <algorithm>
#include <array>
#include <set>
#include <sstream>

namespace art {

namespace {

// One key for each recipe.
std::vector<std::string> Recipes(const Book& book) {
    // The first of a key's twins stands for all of them, which keeps the tests below from building
    // the same recipe again under another key.
    std::vector<std::string> out;
    for (const std::string& key : book.Keys())
        if (book.Twins(key)[0] == key) out.push_back(key);
    return out;
}
// Decided by the key alone; "twin tails", for one, does not count as hair for girls.
bool ForGirls(const std::string& hair) { return hair.find("Girl") != std::string::npos; }

// The least of several tries, and the triangles.
std::pair<double, size_t> CostOf(const Wardrobe& w, const Person& p) {
    double best = 1e9;
    size_t triangles = 0;
    // Stops at the first try that is well inside the limit of AreSmallAndFast, since more tries
    // could only lower the result. Both limits grow with kSlack: at 2, the loop ends at 1.8 ms or
    // less and the test allows less than 2.
    for (int i = 0; i < 100 && best > 0.9 * kSlack; ++i) {
        const double start = CpuMilliseconds();
        triangles = BuildFigure(w, p).Triangles();
        best = std::min(best, CpuMilliseconds() - start);
    }
    return {best, triangles};
}

// Unless anyone may wear the outfit, hair with "Girl" in its key goes with outfits for girls and
// other hair with the rest.
bool Suits(const std::string& hair, const Outfit& outfit) {
    return outfit.wearer == Outfit::Anyone || ForGirls(hair) == (outfit.wearer == Outfit::Girl);
}

// Is there a piece of the hat on the way, above its brim?
bool Meets(Vec3 from, Vec3 way, float far, const Mesh& hat, float brim) {
    for (size_t i = 0; i < hat.lists[Mesh::Both].size(); i += 3) {
        // The point that is sought is a + u * x + v * y on the triangle and from + way * t on the
        // ray; the cross products below solve for all three unknowns.
        const Vec3 a = hat.vertices[hat.lists[Mesh::Both][i]].pos,
                   u = hat.vertices[hat.lists[Mesh::Both][i + 1]].pos - a,
                   v = hat.vertices[hat.lists[Mesh::Both][i + 2]].pos - a;
        const Vec3 h = Cross(way, v), s = from - a, q = Cross(s, u);
        const float det = Dot(u, h);
        // Leaves out triangles seen exactly edge-on or without area, for which the divisions have
        // no useful result.
        if (std::abs(det) < 1e-12f) continue;
        const float x = Dot(s, h) / det, y = Dot(way, q) / det, t = Dot(v, q) / det;
        // Either side of a triangle counts as a hit. Tests that care for no brim pass -1, which
        // lies below a figure standing at height 0 and so lets every height through.
        if (x >= 0 && y >= 0 && x + y <= 1 && t > 0.002f && t < far && (from + way * t).y > brim)
            return true;
    }
    return false;
}
// The hat lies between this point and the head, and nothing of it lies further out.
bool PokesThrough(Vec3 p, Vec3 middle, const Mesh& hat, float brim) {
    const float far = Length(middle - p);
    // The way gets length 1, so that t in Meets is a distance. A point at middle itself would
    // divide by zero.
    const Vec3 in = (middle - p) / far;
    // The second look goes outwards for 0.5. Hair between two layers of a hat has cloth on both
    // sides and is therefore hidden, not poking through.
    return Meets(p, in, far, hat, brim) && !Meets(p, -in, 0.5f, hat, brim);
}

// The key belongs to a thing or to an outfit, as isAccessory tells. Whoever uses it must put it
// into the matching field of the Person and look at the matching mesh, accessory or hat, of the
// Figure.
struct Hat {
    std::string key;
    bool isAccessory, isHood;
    float brim, wide; // hair may stand round what is not wide
};

std::vector<Hat> HatsOf(const Wardrobe& w) {
    std::vector<Hat> hats;
    auto collect = [&](const std::string& key, const std::vector<Piece>& pieces, bool isAccessory) {
        for (const Piece& p : pieces)
            if (p.verb == "covers" || p.verb == "hood")
                return hats.push_back({key, isAccessory, p.verb == "hood", p.Arg(0), p.Arg(1, 9)});
    };
    for (const std::string& key : Recipes(w.things)) collect(key, *w.FindWorn(key), true);
    // Outfits that hide the hair are left out here, and so from every test that goes through this
    // list.
    for (const std::string& key : Recipes(w.outfits))
        if (!w.FindOutfit(key)->hidesHair) collect(key, w.FindOutfit(key)->hat, false);
    return hats;
}

// A small picture of what these hide of a white world: black. Cloth has two sides, or only the one
// that is drawn.
std::vector<uint8_t> OutlineOf(std::span<const Mesh* const> meshes, const Mat4& view,
                               bool hasTwoSides) {
    constexpr int kSide = 64;
    Film film(kSide, kSide, 0xffffff);
    for (const Mesh* mesh : meshes) {
        film.Draw(*mesh, view, Vec3{0});
        if (!hasTwoSides) continue;
        // Reversing a list turns 0 1 2 3 4 5 into 5 4 3 2 1 0: the same triangles, each wound the
        // other way, so that their backs are drawn. It is done on a copy because the mesh belongs
        // to the figure.
        Mesh inside = *mesh;
        for (std::vector<uint32_t>& list : inside.lists) std::ranges::reverse(list);
        film.Draw(inside, view, Vec3{0});
    }
    return film.Develop();
}

// How many dots of the world show where these should be in the way.
int SeenThrough(std::span<const Mesh* const> cloth, const Figure& f, float yaw, float pitch) {
    constexpr float kHalfView = 0.3f;
    // Read from right to left: the point 0.1 above the head bone moves to the origin, the figure
    // turns by yaw and then by pitch, and what is 0.3 away from the origin ends up at 1.
    const Mat4 view = Mat4::Scaling(Vec3{1 / kHalfView}) * Euler({pitch, 0, 0}) * Turn(yaw) *
                      Move(-f.skeleton.rest[Head] - Vec3{0, 0.1f, 0});
    // The whole figure is drawn from its outer sides only, the cloth from both. Where the cloth is
    // in the way but the whole figure leaves the world white, one looks at the inside of the cloth
    // with nothing else to stop the view.
    const std::vector<uint8_t> all = OutlineOf(f.Meshes(), view, false),
                               covered = OutlineOf(cloth, view, true);
    int seen = 0;
    // There are four bytes to a dot and the first one is enough, as the pictures are black and
    // white. The wide gap between 50 and 200 ignores grey dots along the edges: 255 against 0
    // counts, 120 against 0 does not.
    for (size_t i = 0; i < all.size(); i += 4) seen += all[i] > 200 && covered[i] < 50;
    return seen;
}

// The space round a head, in dots.
class Surroundings {
public:
    // A cube of 128 dots a side, 7 mm each, so about 0.9 m wide with middle at its centre. Put all
    // meshes in first and then call Hovering once: it spreads from the held dots, and uses up the
    // list of them.
    explicit Surroundings(Vec3 middle) : middle_(middle) {}
    void Put(const Mesh& mesh, bool isHeld) {
        for (const auto lod : {Mesh::Near, Mesh::Both})
            for (size_t i = 0; i < mesh.lists[lod].size(); i += 3) {
                const Vec3 a = mesh.vertices[mesh.lists[lod][i]].pos,
                           u = mesh.vertices[mesh.lists[lod][i + 1]].pos - a,
                           v = mesh.vertices[mesh.lists[lod][i + 2]].pos - a;
                // Makes neighbouring samples at most half a dot apart along either side, so that a
                // triangle leaves no gaps in the grid. A longest side of 0.035 gives about 10
                // steps of 0.0035.
                const float steps = std::ceil(std::max(Length(u), Length(v)) / kDot * 2);
                // Ending at x + y = steps keeps the samples inside the triangle, with its corners
                // and edges.
                for (float x = 0; x <= steps; ++x)
                    for (float y = 0; x + y <= steps; ++y) Put(a + (u * x + v * y) / steps, isHeld);
            }
    }
    // What touches nothing that is held.
    size_t Hovering() {
        // A flood fill: each held dot passes its hold on to the loose ones among its neighbours,
        // corners included, and these pass it on in turn. A dot enters the list only when it
        // becomes Held, which happens once, so the loop ends.
        while (!held_.empty()) {
            const size_t dot = held_.back();
            held_.pop_back();
            // One step in x is kSide * kSide places, one in y is kSide and one in z is 1. No
            // bounds are checked, because Put leaves the outermost layer empty and every neighbour
            // therefore exists.
            for (const size_t x : {dot - kSide * kSide, dot, dot + kSide * kSide})
                for (const size_t y : {x - kSide, x, x + kSide})
                    for (const size_t z : {y - 1, y, y + 1})
                        if (dots_[z] == Loose) Hold(z);
        }
        return size_t(std::ranges::count(dots_, Loose));
    }

private:
    static constexpr float kDot = 0.007f; // metres
    static constexpr size_t kSide = 128;
    // Empty has to stay the first value, 0, since the grid starts out filled with zeros.
    enum Dot : uint8_t { Empty, Loose, Held };

    void Put(Vec3 p, bool isHeld) {
        const Vec3 at = (p - middle_) / kDot + Vec3{kSide / 2.f};
        // Drops what lies outside the cube or in its outermost layer, which Hovering needs to be
        // empty. Clothes far from the head thus do not count at all.
        if (std::min({at.x, at.y, at.z}) < 1 || std::max({at.x, at.y, at.z}) >= kSide - 1) return;
        // The middle comes to 64, 64, 64 and so to (64 * 128 + 64) * 128 + 64 = 1056832.
        const size_t dot = (size_t(at.x) * kSide + size_t(at.y)) * kSide + size_t(at.z);
        // Held wins over Loose whichever comes first, and a dot that is Held already is not listed
        // again.
        if (isHeld && dots_[dot] != Held)
            Hold(dot);
        else if (dots_[dot] == Empty)
            dots_[dot] = Loose;
    }
    void Hold(size_t dot) {
        dots_[dot] = Held;
        held_.push_back(dot);
    }

    Vec3 middle_;
    std::vector<Dot> dots_ = std::vector<Dot>(kSide * kSide * kSide);
    std::vector<size_t> held_;
};

size_t HoveringRoundHead(const Figure& f) {
    const Mesh* const worn[] = {&f.hat, &f.ownMask, &f.accessory};
    // Without anything on the head there is nothing to hover, and the grid of some two million
    // dots need not be made.
    if (std::ranges::all_of(worn, [](const Mesh* mesh) { return mesh->vertices.empty(); }))
        return 0;
    Surroundings space(f.skeleton.rest[Head]);
    // What is worn starts loose; body and hair are what it may hang on. A piece may also be held
    // through another piece that touches them. The result counts dots, not pieces.
    for (const Mesh* mesh : worn) space.Put(*mesh, false);
    for (const Mesh* mesh : {&f.body, &f.hair}) space.Put(*mesh, true);
    return space.Hovering();
}

// below is whatever ought to stay under the hat: the hair, or the hood of an outfit. The hat
// itself must be worn by f, as its mesh is taken from there.
size_t TrianglesThrough(const Figure& f, const Mesh& below, const Hat& hat) {
    const Mesh& cover = hat.isAccessory ? f.accessory : f.hat;
    const Vec3 head = f.skeleton.rest[Head], middle = head + Vec3{0, 0.11f, 0};
    const float brim = head.y + hat.brim + 0.004f;
    // Under a hood, points 0.06 or more in front of the head bone are not looked at. For other
    // hats the limit of 1 is too far ahead to matter.
    const float front = hat.isHood ? head.z + 0.06f : 1; // hair hangs out there
    const std::vector<uint32_t>& list = below.lists[Mesh::Both];
    size_t out = 0;
    for (size_t i = 0; i < list.size(); i += 3) {
        const Vec3 a = below.vertices[list[i]].pos, b = below.vertices[list[i + 1]].pos,
                   c = below.vertices[list[i + 2]].pos;
        // The centre and the first corner stand for the triangle, and any_of counts it once even
        // if both are outside.
        out += std::ranges::any_of(std::array{(a + b + c) / 3, a}, [&](Vec3 p) {
            // Also leaves out what stands further from the upright axis of the head than the hat
            // is wide, less 1 cm: with a wide of 0.2, points from 0.19 outwards may rise freely.
            return p.z < front && std::hypot(p.x - head.x, p.z - head.z) < hat.wide - 0.01f &&
                   PokesThrough(p, middle, cover, brim);
        });
    }
    return out;
}

bool SameColors(const Figure& a, const Figure& b) {
    // Compares nothing but the colours, in order. Meshes with different numbers of vertices count
    // as different, too.
    for (size_t m = 0; m < a.Meshes().size(); ++m)
        if (!std::ranges::equal(a.Meshes()[m]->vertices, b.Meshes()[m]->vertices, {},
                                &Vertex::color, &Vertex::color))
            return false;
    return true;
}

// The colour that somebody in front sees there, on the clothes of an adult.
Color ColorAt(const Figure& f, float x, float y) {
    // x and y are given in the measures of an adult, and the scale carries them over to the size
    // of this figure.
    const Vec3 from{x * f.scale, y * f.scale, 1};
    // Only what lies in front of z = 0 can be seen, so the back of the clothes never answers for a
    // gap in front. Where nothing is hit, the result is 0.
    float nearest = 0;
    Color color = 0;
    for (const Mesh* mesh : {&f.body, &f.skirt})
        for (const auto lod : {Mesh::Near, Mesh::Both})
            for (size_t i = 0; i < mesh->lists[lod].size(); i += 3) {
                const Vertex* corners[3];
                for (size_t k = 0; k < 3; ++k)
                    corners[k] = &mesh->vertices[mesh->lists[lod][i + k]];
                const Vec3 a = corners[0]->pos, u = corners[1]->pos - a, v = corners[2]->pos - a,
                           w = from - a;
                // Twice the area of the triangle as seen from in front, with a sign; near 0 it
                // stands edge-on and covers nothing.
                const float area = u.x * v.y - u.y * v.x;
                if (std::abs(area) < 1e-9f) continue;
                // How far to go along u and v to get to the point, seen from in front. Depth is
                // then worked out from the same two shares.
                const float q = (w.x * v.y - w.y * v.x) / area, r = (u.x * w.y - u.y * w.x) / area;
                const float z = a.z + u.z * q + v.z * r;
                if (q < 0 || r < 0 || q + r > 1 || z <= nearest) continue;
                // The viewer stands at positive z, so the greatest z wins. The colour is that of
                // the first corner and is not blended with the others.
                nearest = z, color = corners[0]->color;
            }
    return color;
}

// From the collarbones to just above the knees.
bool ShowsSkin(const Figure& f, Color skin) {
    // Finds skin by its colour, so the caller has to choose one that no cloth has. The limit on x
    // leaves out what is further to the sides.
    return std::ranges::any_of(f.body.vertices, [&](const Vertex& v) {
        return v.color == skin && v.pos.y > 0.56f && v.pos.y < 1.28f && std::abs(v.pos.x) < 0.19f;
    });
}

// GoogleTest makes a new fixture for each test, so each one loads its own wardrobe and none can
// disturb another.
class People : public testing::Test {
protected:
    const Wardrobe w{DataPath("people")};
};

} // namespace

TEST_F(People, FindEverythingTheyWear) {
    std::istringstream in(ReadList("wardrobe.txt"));
    for (std::string kind, key; std::getline(in, kind, '\t') && std::getline(in, key);) {
        const bool isThere = kind == "outfit" ? bool(w.FindOutfit(key))
                             : kind == "hair" ? bool(w.FindHair(key))
                             : kind == "face" ? bool(w.FindFace(key))
                                              : bool(w.FindWorn(key));
        // An EXPECT does not end the test, so one run names everything that is missing.
        EXPECT_TRUE(isThere) << kind << ' ' << key;
    }
}

TEST_F(People, SeeEachColorThatTheyMayChoose) {
    for (const std::string& key : Recipes(w.outfits)) {
        const Outfit& o = *w.FindOutfit(key);
        if (!o.machine.empty()) continue;
        EXPECT_LE(o.slots, 2) << key;
        EXPECT_TRUE(!o.slots || o.patterns.empty()) << key << " has both colours and patterns";
        for (int slot = 0; slot < o.slots; ++slot) {
            Person p;
            p.outfit = key;
            const Figure before = BuildFigure(w, p);
            // Only one slot is dyed at a time, as the person is new in each round; a slot that
            // colours nothing cannot hide behind another.
            p.dyes[size_t(slot)] = 0x13f7a1;
            EXPECT_FALSE(SameColors(before, BuildFigure(w, p))) << key << ", colour " << slot + 1;
        }
    }
}

TEST_F(People, WearNoShirtOverTheirDungarees) {
    constexpr Color kShirt = 0x13f7a1;
    for (const char* outfit : {"farmer", "waitress", "wonderland dress"})
        for (const float build : {-0.5f, 0.f, 0.6f}) {
            Person p{.female = true, .build = build};
            p.outfit = outfit;
            p.dyes[0] = kShirt;
            const Figure figure = BuildFigure(w, p);
            int shirt = 0;
            // Samples the chest on a grid, 0.07 to either side of the middle. The shirt has a
            // colour of its own here, so one dot of it means that it lies in front of the bib.
            for (float y = 1.06f; y < 1.16f; y += 0.01f)
                for (float x = -0.07f; x < 0.071f; x += 0.005f)
                    shirt += ColorAt(figure, x, y) == kShirt;
            EXPECT_EQ(shirt, 0) << outfit << ", build " << build;
        }
}

TEST_F(People, WearWholeRingsRoundTheirStockings) {
    constexpr Color kRing = 0x3a4a6a;
    for (const float build : {-1.f, 0.f, 1.f}) {
        Person p{.female = true, .build = build};
        p.outfit = "wonderland dress";
        const Figure figure = BuildFigure(w, p);
        // Three bands of heights, 0.1 apart, on one leg. The end at 0.111 instead of 0.11 makes
        // sure that rounding in the repeated sums does not lose the last sample.
        for (const float y : {0.163f, 0.172f, 0.182f, 0.263f, 0.282f, 0.363f, 0.382f})
            for (float x = 0.06f; x < 0.111f; x += 0.005f)
                EXPECT_EQ(ColorAt(figure, x, y), kRing) << x << ", " << y << ", build " << build;
    }
}

TEST_F(People, AreDressed) {
    for (const std::string& key : Recipes(w.outfits)) {
        const Outfit& o = *w.FindOutfit(key);
        // ShowsSkin looks for the person's skin colour, which tells nothing about outfits that dye
        // the skin otherwise.
        if (!o.machine.empty() || o.skin.dye != Tint::Skin) continue;
        for (bool female : {false, true}) {
            Person p;
            p.female = female;
            p.outfit = key;
            p.skin = 0x010203;
            EXPECT_FALSE(ShowsSkin(BuildFigure(w, p), p.skin)) << key;
        }
    }
}

TEST_F(People, HaveNoGapAtTheWaist) {
    for (const std::string& key : Recipes(w.outfits)) {
        Person p;
        p.outfit = key;
        if (!w.FindOutfit(key)->machine.empty()) continue;
        const Figure figure = BuildFigure(w, p);
        for (float y = 0.95f; y < 1.2f; y += 0.01f)
            EXPECT_TRUE(Meets({0.01f, y, 1}, {0, 0, -1}, 2, figure.body, -1) ||
                        Meets({0.01f, y, 1}, {0, 0, -1}, 2, figure.skirt, -1))
                << key << " at " << y;
    }
}

TEST_F(People, ShowOnlyClothFromBelow) {
    constexpr float kAside = 0.09f, kLining = 0.12f; // metres of an adult
    for (const std::string& key : Recipes(w.outfits)) {
        Person p;
        p.female = true;
        p.outfit = key;
        if (!w.FindOutfit(key)->machine.empty()) continue;
        const Mesh skirt = BuildFigure(w, p).skirt;
        if (skirt.vertices.empty()) continue;
        // The lowest vertex of the skirt. The rays start 1 cm below it and go up for 0.12, so
        // there must be cloth no higher than 0.11 above the hem.
        const float hem =
            std::ranges::min(skirt.vertices, {}, [](const Vertex& v) { return v.pos.y; }).pos.y;
        // Nine points round the middle, half as far apart from front to back as from side to side.
        for (const float x : {-kAside, 0.f, kAside})
            for (const float z : {-kAside / 2, 0.f, kAside / 2})
                EXPECT_TRUE(Meets({x, hem - 0.01f, z}, {0, 1, 0}, kLining, skirt, -1))
                    << key << " is open below, at " << x << ", " << z;
    }
}

TEST_F(People, AreSmallAndFast) {
    for (const std::string& key : Recipes(w.outfits)) {
        const Outfit& o = *w.FindOutfit(key);
        if (!o.machine.empty()) continue;
        for (const std::string& hair : Recipes(w.hairs)) {
            if (!Suits(hair, o)) continue;
            Person p;
            p.female = ForGirls(hair);
            p.outfit = key;
            p.hair = hair;
            const auto [milliseconds, triangles] = CostOf(w, p);
            EXPECT_LT(triangles, 3000u) << key << " with " << hair;
            EXPECT_LT(milliseconds, 1 * kSlack) << key << " with " << hair;
        }
    }
}

TEST_F(People, HangOnFewBones) {
    for (const std::string& key : Recipes(w.outfits)) {
        if (!w.FindOutfit(key)->machine.empty()) continue;
        Person p;
        p.outfit = key;
        // Starts with the bones that every body has, to which each drape adds one for every knot.
        // A total of 64 is still allowed.
        size_t bones = kSkinBones;
        for (const Drape& drape : BuildFigure(w, p).drapes) bones += drape.knots.size();
        EXPECT_LE(bones, 64u) << key;
    }
}

// A body keeps its bones when a hat comes or goes.
TEST_F(People, HaveTheSameStrandsOfHairUnderEveryHat) {
    // Gives one number for each tress, in order, so equal lists mean as many tresses with as many
    // bones each.
    const auto bonesOf = [&](const Person& p) {
        std::vector<size_t> bones;
        for (const Tress& tress : BuildFigure(w, p).tresses) bones.push_back(tress.strand.Bones());
        return bones;
    };
    for (const std::string& hair : Recipes(w.hairs))
        for (const Hat& hat : HatsOf(w)) {
            Person p{.female = true, .hair = hair};
            (hat.isAccessory ? p.accessory : p.outfit) = hat.key;
            const std::vector<size_t> below = bonesOf(p);
            p.isHatOff = true;
            EXPECT_EQ(below, bonesOf(p)) << hair << " under " << hat.key;
        }
}

// Seen from above. Hoods are open in front, and crowns sit on top.
TEST_F(People, HaveHatsWithoutHoles) {
    for (const Hat& hat : HatsOf(w)) {
        // The height of the brim sorts out the hats that this test does not suit: those that reach
        // below the head bone and those that begin more than 0.2 above it.
        if (hat.brim < 0 || hat.brim > 0.2f) continue;
        Person p;
        (hat.isAccessory ? p.accessory : p.outfit) = hat.key;
        const Figure f = BuildFigure(w, p);
        const Vec3 head = f.skeleton.rest[Head], middle = head + Vec3{0.003f, 0.15f, 0.002f};
        int holes = 0;
        // At 0 the ray goes straight up, at 50 it leans that many degrees to the side. Eleven
        // steps with 24 directions each make 264 rays, and every one must meet the hat above its
        // brim.
        for (float down = 0; down <= 50; down += 5)
            for (float yaw = 0; yaw < 360; yaw += 15)
                holes += !Meets(middle, Turned({down - 90, yaw, 0}) * Vec3{0, 0, 1}, 0.6f,
                                hat.isAccessory ? f.accessory : f.hat, head.y + hat.brim);
        EXPECT_EQ(holes, 0) << hat.key;
    }
}

TEST_F(People, HaveChinsThatAreClosedBelow) {
    const Figure f = BuildFigure(w, {});
    // The point is given relative to the head and carried to where the head is. From there the
    // body must close the way up within 3 cm.
    const Vec3 below = Apply(f.HeadPlace(), {0, -0.086f, 0.066f});
    EXPECT_TRUE(Meets(below, {0, 1, 0}, 0.03f, f.body, -1));
}

TEST_F(People, HaveHatsThatNobodySeesThrough) {
    for (const Hat& hat : HatsOf(w)) {
        Person p;
        (hat.isAccessory ? p.accessory : p.outfit) = hat.key;
        const Figure f = BuildFigure(w, p);
        // Both meshes count as cloth, wherever the hat comes from, so an outfit's own hat is
        // looked at together with an accessory.
        const Mesh* const hats[] = {&f.hat, &f.accessory};
        for (const float yaw : {0.f, -40.f, -130.f})
            for (const float pitch : {-35.f, 0.f, 30.f})
                EXPECT_LE(SeenThrough(hats, f, yaw, pitch), 2)
                    << hat.key << ", " << yaw << ", " << pitch;
    }
}

TEST_F(People, HaveNoSlitsBetweenLocksAndHead) {
    for (const std::string& hair : Recipes(w.hairs)) {
        const Figure f = BuildFigure(w, {.hair = hair});
        const Mesh* const locks[] = {&f.hair};
        // Views from both sides and from in front, all level. Bald heads pass by themselves, as a
        // mesh without triangles covers no dots.
        for (const float yaw : {-130.f, -90.f, -25.f, 0.f, 25.f, 90.f, 130.f})
            EXPECT_LE(SeenThrough(locks, f, yaw, 0), 7) << hair << ", " << yaw;
    }
}

TEST_F(People, HaveNothingHoverRoundTheirHeads) {
    for (const char* hair : {"short", "twin tails", "buzz", "bald"}) {
        Person p{.hair = hair};
        for (const std::string& key : Recipes(w.outfits)) {
            if (!w.FindOutfit(key)->machine.empty()) continue;
            p.outfit = key;
            EXPECT_EQ(HoveringRoundHead(BuildFigure(w, p)), 0u) << key << " with " << hair;
        }
        // Must come after the outfits: the accessory stays set from here on, and only the new
        // Person for the next hair clears it.
        for (const std::string& key : Recipes(w.things)) {
            p.outfit = "hoodie";
            p.accessory = key;
            EXPECT_EQ(HoveringRoundHead(BuildFigure(w, p)), 0u) << key << " with " << hair;
        }
    }
}

using PeopleSlow = People;

// The other name for the fixture gives these tests a suite of their own, which a filter can choose
// or leave out.
TEST_F(PeopleSlow, KeepTheirHairUnderHats) {
    for (const Hat& hat : HatsOf(w))
        for (const std::string& hair : Recipes(w.hairs)) {
            Person p;
            p.hair = hair;
            // The body follows the hair, so that hair for girls is tried on a girl's head.
            p.female = ForGirls(hair);
            (hat.isAccessory ? p.accessory : p.outfit) = hat.key;
            const Figure f = BuildFigure(w, p);
            EXPECT_EQ(TrianglesThrough(f, f.hair, hat), 0u) << hair << " under " << hat.key;
        }
}

TEST_F(PeopleSlow, KeepTheEarsOfTheirHoodsUnderHats) {
    constexpr float kWide = 0.2f; // metres: what crowns leave free may stand up
    for (const Hat& hood : HatsOf(w))
        for (const Hat& hat : HatsOf(w)) {
            // Pairs the hood of an outfit with a wide accessory that is no hood itself, since one
            // person can wear both at once. The bald head leaves the hood as the only thing below
            // the hat.
            if (!hood.isHood || hood.isAccessory || !hat.isAccessory || hat.isHood ||
                hat.wide < kWide)
                continue;
            const Figure f =
                BuildFigure(w, {.hair = "bald", .outfit = hood.key, .accessory = hat.key});
            EXPECT_LE(TrianglesThrough(f, f.hat, hat), 4u) << hood.key << " under " << hat.key;
        }
}

TEST_F(PeopleSlow, HaveAsMuchHairUnderAHatThatIsPutOnLater) {
    // Vertices are compared by place alone and exactly, so both figures have to get the same hair
    // in the same order.
    const auto placeOf = [](const Vertex& v) { return std::array{v.pos.x, v.pos.y, v.pos.z}; };
    for (const std::string& hair : Recipes(w.hairs))
        for (const Hat& hat : HatsOf(w)) {
            if (!hat.isAccessory) continue;
            // put is copied before chosen gets its accessory, so it wears none: it knows the hat
            // only through under, and has it off.
            Person chosen{.female = true, .hair = hair}, put = chosen;
            chosen.accessory = put.under = hat.key;
            put.isHatOff = true;
            EXPECT_TRUE(std::ranges::equal(BuildFigure(w, chosen).hair.vertices,
                                           BuildFigure(w, put).hair.vertices, {}, placeOf, placeOf))
                << hair << " under " << hat.key;
        }
}

} // namespace art
