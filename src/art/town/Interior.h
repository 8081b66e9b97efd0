// One room and everything needed to put things into it.
#pragma once
#include "art/shapes/Forms.h"
#include "art/town/Frame.h"
#include "art/town/Jobs.h"
#include "art/town/Paintings.h"
#include "art/town/Wares.h"

#include <optional>

namespace art::town {

void SchoolDesk(Mesh& m); // with its chair; the pupil sits at the origin, looking to +z

// The order is the index into kFacing, so the two change together. South is the wall at the room's
// z0, East at x1, North at z1 and West at x0.
enum Side { South, East, North, West };
// Keepers who sit down now and then, on a stool behind their counter.
constexpr std::string_view kSitDown[] = {"Clerks[0]", "Clerks[1]",  "Clerks[4]",
                                         "Clerks[9]", "Clerks[10]", "Clerks[11]"};
constexpr float kFacing[] = {180, 90, 0, -90}; // a cupboard's yaw when its back is at that wall

// Furnishing a room adds to several outputs at once: shapes to the mesh, solid boxes to the site,
// and seats, counters and places to the site's lists. It keeps references, so the site, house,
// room and cell must outlive it. c is declared before m because m is bound to a mesh inside it.
struct In {
    Site& s;
    const House& h;
    const Room& r;
    Cell& c;
    Mesh& m;
    Chance dice;
    std::vector<std::pair<Side, float>> hung; // on which wall, where
    std::vector<Rect> rugs;

    In(Site& s, const House& h, const Room& r, int floor)
        : s(s), h(h), r(r), c(s.Inside(h, floor, r.rect)), m(c.mesh[Solid]),
          dice(uint32_t(r.rect.x0 * 31 + r.rect.z0 * 17 + r.y0 * 7) + 5) {}

    Vec3 At(float x, float z, float up = 0) const { return {x, r.y0 + up, z}; }
    Mat4 OnWall(Side side, float u, float up) const; // its z leads into the room
    Bounds WallPatch(Side side, float u, float up, float wide, float high) const;
    bool IsBareWall(Side side, float u, float up, float wide, float high) const;
    // The nearest place without a window, a door or a picture; it is taken then.
    std::optional<float> BareWallNear(Side side, float u, float up, float wide, float high);
    void Sofa(float x, float z, float yaw, Color cloth);
    // Where whoever comes in walks on, on both sides of each door.
    std::vector<Rect> Doorways(float beside = 0) const;
    // Unless `free`, it is left out where it would stand in a doorway.
    void Prop(const char* path, float x, float z, float yaw = 0, bool free = false, float up = 0,
              float scale = 1);
    // The model's hi.z is how far its back reaches from its origin, and 3 cm are left free. With
    // hi.z at 0.40 and a West wall at x0 = 10, the origin lands at x = 10.43. u is an x along
    // South and North, a z along East and West.
    Vec3 AtWall(const char* path, Side side, float u) const {
        const Furniture& f = s.cupboard.Get(path);
        const float d = f.hi.z + 0.03f;
        const float x = side == West   ? r.rect.x0 + d
                        : side == East ? r.rect.x1 - d
                                       : u,
                    z = side == South   ? r.rect.z0 + d
                        : side == North ? r.rect.z1 - d
                                        : u;
        return At(x, z);
    }
    void Against(const char* path, Side side, float u, float up = 0, bool free = false) {
        const Vec3 at = AtWall(path, side, u);
        Prop(path, at.x, at.z, kFacing[side], free, up);
    }
    // One that the game brings to life: it finds it among the places.
    void Fixture(const char* id, const char* path, Side side, float u) {
        Against(path, side, u);
        hung.push_back({side, u});
        s.out.places.push_back({id, AtWall(path, side, u), kFacing[side], r.id});
    }
    // A box on the floor; heights are measured from it.
    void Box(float x0, float z0, float x1, float z1, float y0, float y1, Color col,
             bool solid = true, Surface f = Surface::Matt) {
        // The corners may come in either order along x and z, but y0 must lie below y1.
        const Vec3 lo{std::min(x0, x1), r.y0 + y0, std::min(z0, z1)},
            hi{std::max(x0, x1), r.y0 + y1, std::max(z0, z1)};
        m.Ink(col, f).Box(lo, hi, y0 < 0.03f ? kNoBottom : 0);
        if (solid) s.Box(lo, hi, Layer::Furniture);
    }
    void Counter(float x0, float z0, float x1, float z1, Color body, Color top,
                 const char* id = nullptr, float yaw = 0) {
        Box(x0, z0, x1, z1, 0, 0.93f, body);
        Box(x0 - 0.05f, z0 - 0.05f, x1 + 0.05f, z1 + 0.05f, 0.93f, 0.985f, top, false,
            Surface::Satin);
        if (!id) return;
        const Vec3 middle{(x0 + x1) / 2, 0, (z0 + z1) / 2};
        s.out.counters.push_back({id, At(middle.x, middle.z), yaw, r.id, 0.985f});
        const bool alongX = std::abs(std::fmod(yaw, 180.f)) < 1;
        const float deep = alongX ? z1 - z0 : x1 - x0;
        if (std::ranges::find(kSitDown, id) == std::end(kSitDown)) return;
        // The keeper's side is -z in the counter's own frame. Behind a counter 0.6 m deep the
        // stool stands 0.3 + 0.75 = 1.05 m from the middle, and 1.2 m to one side.
        const Vec3 rest = middle + Turned({0, yaw, 0}) * Vec3{-1.2f, 0, -deep / 2 - 0.75f};
        Stool(rest.x, rest.z, yaw, 0.45f, top, id + std::string(" stool"));
    }
    void Seat(float x, float z, float yaw, float high, const std::string& id = "") {
        // A seat without a name is numbered by the seats the room already has, named ones
        // included, so the third gets r.id + ".2". A seat put in earlier shifts the names that
        // follow.
        int n = 0;
        for (const Spot& q : s.out.seats) n += q.room == r.id;
        s.out.seats.push_back(
            {id.empty() ? r.id + "." + std::to_string(n) : id, At(x, z), yaw, r.id, high});
    }
    // A rack, its length along x or z; `spine` (0 to 1, across it) is where its back board stands,
    // with goods before and behind it if there is room.
    void Rack(float x0, float z0, float x1, float z1, float high, int rows,
              Color frame = pal::kWhite, float spine = 0.5f) {
        Box(x0, z0, x1, z1, 0, 0.12f, frame, false);
        s.Box(At(x0, z0), At(x1, z1, high), Layer::Furniture);
        const bool alongX = x1 - x0 > z1 - z0;
        // A spine of 0 puts the 4 cm board flush with the low edge, 1 flush with the high edge. In
        // a rack 0.84 m deep, 0.5 puts it from 0.40 to 0.44.
        const float lo = alongX ? z0 : x0, hi = alongX ? z1 : x1, a = Blend(lo, hi - 0.04f, spine),
                    b = a + 0.04f;
        alongX ? Box(x0, a, x1, b, 0.12f, high, frame, false)
               : Box(a, z0, b, z1, 0.12f, high, frame, false);
        for (int i = 0; i < rows; ++i) {
            // y is the floor of the row, t the height left for goods once 8 cm are taken off. With
            // high at 1.8 and four rows, a row is 0.42 high, t is 0.34 and the floors lie at 0.12,
            // 0.54, 0.96 and 1.38.
            const float y = 0.12f + (high - 0.12f) * float(i) / float(rows),
                        t = (high - 0.12f) / float(rows) - 0.08f;
            if (i) Box(x0, z0, x1, z1, y - 0.025f, y, frame, false);
            for (const bool isBehind : {true, false}) {
                // Goods keep 2 cm from the board and 3 cm from the rack's edge. With spine 0 the
                // depth behind the board comes to -0.05, so the next test drops that side and a
                // rack at a wall is filled from the room's side alone.
                const float back = isBehind ? a - 0.02f : b + 0.02f,
                            deep = isBehind ? back - lo - 0.03f : hi - 0.03f - back;
                if (deep < 0.05f) continue;
                const Vec3 at = alongX ? At((x0 + x1) / 2, back, y) : At(back, (z0 + z1) / 2, y);
                const Local row(m, Move(at) * Turn((isBehind ? 180.f : 0) + (alongX ? 0 : 90)));
                Fill({m, dice, (alongX ? x1 - x0 : z1 - z0) - 0.1f, t, deep}, r.id);
            }
        }
    }
    void Shelf(Side side, float u0, float u1, float deep, float high, int rows,
               Color frame = pal::kPaleWood) { // against a wall
        const Rect& q = r.rect;
        // The spine of 0 or 1 below puts the back board at the wall. u1 - u0 must exceed `deep`,
        // since Rack takes the longer side for its length.
        const float g = 0.02f;
        if (side == South) Rack(u0, q.z0 + g, u1, q.z0 + g + deep, high, rows, frame, 0);
        if (side == North) Rack(u0, q.z1 - g - deep, u1, q.z1 - g, high, rows, frame, 1);
        if (side == West) Rack(q.x0 + g, u0, q.x0 + g + deep, u1, high, rows, frame, 0);
        if (side == East) Rack(q.x1 - g - deep, u0, q.x1 - g, u1, high, rows, frame, 1);
    }
    void Poster(Sign sign, Side side, float u, float up, float size) {
        if (const auto place = BareWallNear(side, u, up, size * Aspect(sign), size))
            PutSign(m, sign, Apply(OnWall(side, *place, up), {0, 0, 0.03f}), kFacing[side] + 180,
                    size);
    }
    void Stool(float x, float z, float yaw, float high, Color col, const std::string& id = "") {
        // `high` is the underside of the pad, so the sitter is 7 cm above it: 0.45 gives a seat at
        // 0.52. The solid box is a little narrower than the pad, 0.15 against 0.2 m from the
        // middle.
        const Vec3 p = At(x, z);
        m.Ink(pal::kIron).Rod(p, p + Vec3{0, high, 0}, 0.03f, 0.03f, 6, false);
        m.Rod(p, p + Vec3{0, 0.03f, 0}, 0.17f, 0.16f, 8);
        m.Ink(col, Surface::Satin)
            .Rod(p + Vec3{0, high, 0}, p + Vec3{0, high + 0.07f, 0}, 0.2f, 0.19f, 10);
        s.Box(p - Vec3{0.15f, 0, 0.15f}, p + Vec3{0.15f, high, 0.15f}, Layer::Furniture);
        Seat(x, z, yaw, high + 0.07f, id);
    }
    void Table(float x, float z, float radius, Color col, int seats, float turn = 0,
               Color cushion = 0x6b9c5a) {
        const Vec3 p = At(x, z);
        m.Ink(pal::kDarkWood).Rod(p, p + Vec3{0, 0.68f, 0}, 0.04f, 0.04f, 6, false);
        m.Rod(p, p + Vec3{0, 0.03f, 0}, 0.24f, 0.22f, 8);
        m.Ink(col, Surface::Satin)
            .Rod(p + Vec3{0, 0.68f, 0}, p + Vec3{0, 0.72f, 0}, radius, radius, 16);
        s.Box(p - Vec3{radius * 0.75f, 0, radius * 0.75f},
              p + Vec3{radius * 0.75f, 0.72f, radius * 0.75f}, Layer::Furniture);
        for (int i = 0; i < seats; ++i) {
            // Four seats with turn 0 get yaws of 0, 90, 180 and 270. A chair is moved back against
            // its own yaw, radius + 0.32 from the middle, so that its sitter looks at the table.
            const float a = turn + 360.f * float(i) / float(seats);
            const Vec3 q = Away(p, a, -(radius + 0.32f));
            Chair(q.x, q.z, a, cushion);
        }
    }
    void Chair(float x, float z, float yaw, Color cushion) { // the sitter looks along yaw
        // The frame is replaced, not multiplied, so the chair ignores whatever frame was set
        // before. It has to be put back, or later shapes would be drawn in the chair's frame.
        const Mat4 keep = m.frame;
        m.frame = Move(At(x, z)) * Turn(yaw);
        m.Ink(pal::kWood, Surface::Satin);
        for (float q : {-0.18f, 0.18f}) {
            m.Box({q - 0.018f, 0, 0.15f}, {q + 0.018f, 0.42f, 0.186f}, kNoTop | kNoBottom);
            m.Box({q - 0.018f, 0, -0.2f}, {q + 0.018f, 0.86f, -0.165f}, kNoBottom);
        }
        m.Box({-0.18f, 0.62f, -0.195f}, {0.18f, 0.84f, -0.17f});
        m.Ink(cushion, Surface::Satin).Box({-0.21f, 0.41f, -0.2f}, {0.21f, 0.46f, 0.2f});
        m.frame = keep;
        // A turned block, since chairs stand at any angle. Its middle is 0.23 up and it reaches
        // 0.23 both ways, from the floor to the seat at 0.46; the back rest above is not solid.
        s.Block(At(x, z, 0.23f), {0.19f, 0.23f, 0.19f}, yaw, Layer::Furniture);
        Seat(x, z, yaw, 0.46f);
    }
    void Cushion(float x, float z, float yaw, Color col) {
        Box(x - 0.27f, z - 0.27f, x + 0.27f, z + 0.27f, 0.004f, 0.06f, col, false, Surface::Satin);
        Seat(x, z, yaw, 0.06f);
    }
    void Plant(float x, float z) {
        const Color pot = dice.Pick({0xc9704au, 0xf2f0eau, 0x5f8fb0u, 0xe8c48au});
        m.Ink(pot, Surface::Satin).Rod(At(x, z), At(x, z, 0.42f), 0.17f, 0.23f, 10);
        m.Ink(0x6e4e3a).Rod(At(x, z, 0.42f), At(x, z, 0.95f), 0.035f, 0.03f, 5, false);
        for (int i = 0; i < 4; ++i) {
            // The angle starts from x, so plants in different spots are not copies. The first ball
            // sits in the middle at 1.32, the others 0.2 m out and 0.16 lower one by one. The
            // clamps below need a room at least 0.54 m wide both ways.
            const float a = 1.7f * float(i) + x, k = i ? 0.2f : 0, wide = 0.27f;
            const Rect& q = r.rect; // its leaves do not grow through the wall
            const float lx = std::clamp(x + k * std::cos(a), q.x0 + wide, q.x1 - wide);
            const float lz = std::clamp(z + k * std::sin(a), q.z0 + wide, q.z1 - wide);
            m.Ink(Mixed(pal::kLeaf, pal::kDeepLeaf, 0.3f * float(i)))
                .Ball(At(lx, lz, 1.32f - 0.16f * float(i)), {wide, 0.22f, wide}, 7, 4);
        }
        s.Box(At(x - 0.2f, z - 0.2f), At(x + 0.2f, z + 0.2f, 1.2f), Layer::Furniture);
        // No view comes from among its leaves.
        s.Box(At(x - 0.36f, z - 0.36f, 0.9f), At(x + 0.36f, z + 0.36f, 1.54f), Layer::Wall);
    }
    void Rug(float x0, float z0, float x1, float z1, Color a, Color b) {
        rugs.push_back({x0, z0, x1, z1});
        Box(x0, z0, x1, z1, 0.002f, 0.014f, a, false);
        // This layer begins 2 mm inside the first and ends 6 mm above it, so the two tops share no
        // plane and do not flicker.
        Box(x0 + 0.15f, z0 + 0.15f, x1 - 0.15f, z1 - 0.15f, 0.012f, 0.02f, b, false);
    }
    void Picture(Side side, float u, float up = 1.3f, float w = 1.1f,
                 float tall = 0.75f) { // framed
        const auto place = BareWallNear(side, u, up, w + 0.12f, tall);
        if (!place) return;
        const Mat4 keep = m.frame;
        m.frame = OnWall(side, *place, up);
        m.Ink(pal::kGold, Surface::Satin)
            .Box({-w / 2 - 0.06f, -0.06f, 0.005f}, {w / 2 + 0.06f, tall + 0.06f, 0.035f});
        m.frame = m.frame * Move({0, 0, 0.038f});
        Paint(m, dice, w, tall);
        m.frame = keep;
    }
    void Lounge(float x, float z, float yaw, Color a = 0xb83a4a,
                Color b = 0xe8b890) { // sofas round a low table on a rug
        Rug(x - 2.1f, z - 2.1f, x + 2.1f, z + 2.1f, a, b);
        Prop("Obj/Obj_LowTableA", x, z, yaw);
        const Vec3 p = Away(At(x, z), yaw, -1.5f), o = Away(At(x, z), yaw, 1.5f);
        Sofa(p.x, p.z, yaw, a), Sofa(o.x, o.z, yaw + 180, a);
    }
    void Tatami() { // borders of mats on the floor
        const Rect& q = r.rect;
        auto border = [&](Rect b, float y) { // not across the hole of a staircase
            std::vector<Rect> list{b};
            // `s` is a staircase in this loop and hides the site, hence `this->s`. A staircase
            // counts if it arrives at this floor, with y1 within 0.3 m of it.
            for (const Stairs& s : this->s.plan.stairs)
                if (s.building == h.id && std::abs(s.y1 - r.y0) < 0.3f) {
                    const Rect hole = StairHole(s).Grown(0.02f);
                    std::vector<Rect> next;
                    for (const Rect& k : list) {
                        if (!k.Meets(hole)) {
                            next.push_back(k);
                            continue;
                        }
                        // The strip is split along its length into what lies before and behind the
                        // hole. One from x = 0 to 6 with a hole from 2 to 3 leaves 0 to 2 and 3 to
                        // 6; a hole over the whole length leaves nothing.
                        const bool alongX = k.Width() > k.Depth();
                        if (alongX ? hole.x0 > k.x0 : hole.z0 > k.z0)
                            next.push_back(alongX ? Rect{k.x0, k.z0, hole.x0, k.z1}
                                                  : Rect{k.x0, k.z0, k.x1, hole.z0});
                        if (alongX ? hole.x1 < k.x1 : hole.z1 < k.z1)
                            next.push_back(alongX ? Rect{hole.x1, k.z0, k.x1, k.z1}
                                                  : Rect{k.x0, hole.z1, k.x1, k.z1});
                    }
                    list = next;
                }
            for (const Rect& k : list) Box(k.x0, k.z0, k.x1, k.z1, 0.001f, y, 0x6f8f5a, false);
        };
        // In a room 4 m wide the borders lie at 0.95, 1.9 and 2.85; 3.8 is too near the wall. The
        // two sets end at 7 and 9 mm, so they do not flicker where they cross.
        for (float x = q.x0 + 0.95f; x < q.x1 - 0.3f; x += 0.95f)
            border({x - 0.025f, q.z0 + 0.03f, x + 0.025f, q.z1 - 0.03f}, 0.007f);
        for (float z = q.z0 + 1.9f; z < q.z1 - 0.3f; z += 1.9f)
            border({q.x0 + 0.03f, z - 0.025f, q.x1 - 0.03f, z + 0.025f}, 0.009f);
    }
    void Bed(float x, float z, float yaw) { Prop("Obj/BedSingleA", x, z, yaw); }
    void Toilet(Side side, float u) { // whoever sits there has the wall behind them
        const Vec3 at = Apply(OnWall(side, u, 0), {0, 0, 0.38f});
        Prop("Obj/Toilet", at.x, at.z, kFacing[side] + 180);
    }
};

// Each knows some rooms by their names and leaves the others alone.
void SchoolRoom(In& in);
void Gym(In& in);
void Homes(In& in);
void Shops(In& in);
void PublicRooms(In& in);
void Wonders(In& in);
void PalaceRooms(In& in);

} // namespace art::town
