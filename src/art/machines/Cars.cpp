/*
 * Builds whole cars from a table of measures, a CarKind, and a CarLook with the colours and trim.
 * Car() makes the body and the hinged doors first, then skins two shells cell by cell onto them:
 * Tub gives the points below the windows, House those of the windows and roof, standing on Tub's
 * shoulder. Seats, lamps, wheels, places to sit, fire points and physics bodies are then set by
 * the same measures. Lengths are metres, with x to the right, y up from the ground and z towards
 * the nose, zero at half the length. Doors must exist before anything is skinned.
 */
#include "art/machines/Cars.h"

#include <algorithm>

namespace art {

// clang-format off
//                       length width height | floor belt hood boot | cowl brow crest rear | axles, wheel | doors | seats, lean
const CarKind kCompact {3.56f, 1.60f, 1.64f, 0.21f, 0.94f, 0.80f, 0.90f, 1.00f, 0.46f, -1.28f, -1.58f, 1.13f, -1.13f, 0.29f, 0.82f, -0.16f, -0.98f, {0.10f, -0.72f}, 0.56f};
const CarKind kSedan   {4.36f, 1.70f, 1.58f, 0.21f, 0.93f, 0.80f, 0.90f, 1.02f, 0.44f, -0.84f, -1.34f, 1.40f, -1.32f, 0.31f, 0.86f, -0.12f, -0.92f, {0.12f, -0.72f}, 0.57f};
const CarKind kSuv     {4.16f, 1.80f, 1.82f, 0.32f, 1.10f, 0.98f, 1.05f, 1.04f, 0.54f, -1.46f, -1.80f, 1.30f, -1.28f, 0.37f, 0.86f, -0.16f, -0.96f, {0.14f, -0.72f}, 0.74f, true};
const CarKind kMinivan {4.16f, 1.70f, 1.92f, 0.22f, 1.02f, 0.88f, 0.98f, 1.50f, 0.92f, -1.76f, -1.94f, 1.36f, -1.30f, 0.30f, 1.06f, 0.12f, -0.86f, {0.44f, -0.40f, -1.20f}, 0.72f, true};
// The post and the rear door's edge are equal here (0.42), which means no rear doors. A rear above
// zero (0.24) marks a cab: the shell stops there and whatever stands behind is not built by Car().
const CarKind kKeiTruck{3.40f, 1.48f, 1.82f, 0.25f, 1.00f, 0.96f, 1.00f, 1.56f, 1.22f, 0.30f, 0.24f, 1.16f, -1.00f, 0.27f, 1.30f, 0.42f, 0.42f, {0.72f}, 0.72f, true};
const CarKind kVan     {4.90f, 1.88f, 2.20f, 0.26f, 1.18f, 1.06f, 1.10f, 2.10f, 1.56f, -2.24f, -2.36f, 1.62f, -1.48f, 0.34f, 1.72f, 0.74f, -0.32f, {1.10f}, 0.80f, true};
const CarKind kEngine  {5.40f, 1.96f, 2.30f, 0.34f, 1.30f, 1.26f, 1.30f, 2.54f, 2.20f, 0.92f, 0.84f, 1.86f, -1.60f, 0.40f, 2.24f, 1.10f, 1.10f, {1.62f}, 0.98f, true};
// The only kind here that gives its own lean, 25 degrees. Being more than kUpright it switches the
// floor, the steering wheel and the places of the drivers to their low variants.
const CarKind kSports  {4.30f, 1.86f, 1.24f, 0.15f, 0.80f, 0.66f, 0.84f, 0.80f, 0.04f, -0.86f, -1.46f, 1.34f, -1.28f, 0.31f, 0.66f, -0.50f, -0.50f, {-0.24f}, 0.30f, false, 25};
// clang-format on

namespace {

constexpr Color kDark = 0x2f323e, kSteel = 0xc9ced8, kRubber = 0x30323c, kPane = 0xbfe0ea,
                kCloth = 0x8a8f9c, kInside = 0x6c7080;
constexpr float kUpright = 9;    // degrees
constexpr float kCloser = 0.09f; // metres: the wheel, to those who lean back
constexpr float kSinks = 0.02f; // metres: grown ones into low seats, with their hair below the roof
constexpr float kSitting = 0.37f, kLying = 0.18f; // from the shoes up to the seat, as drivers sit

// The shell below the windows: rows of points along z, each from the left sill over the bonnet to
// the right sill.
struct Tub {
    // Only a reference is held, so the kind must outlive the tub; House does the same.
    const CarKind& k;
    std::vector<float> z;
    // Column 0 is the left sill, 8 the middle and 16 the right sill. Point() knows one half only,
    // so callers fold columns 9 to 16 back to 7 to 0.
    static constexpr int kHalf = 8, kColumns = 2 * kHalf + 1;
    // Half the length and half the width.
    float L, W;
    bool cab; // the shell ends behind the cabin; a bed or a box follows

    // Collects each z at which the shape changes, sorts them and thins them out. The first row
    // kept is the back end and the last one the nose, which Car() relies on when it closes the
    // ends.
    explicit Tub(const CarKind& k) : k(k), L(k.length / 2), W(k.width / 2), cab(k.rear > 0) {
        const float end = cab ? k.rear : -L;
        z = {end,    L,       L - 0.035f, L - 0.10f, L - 0.24f,
             k.cowl, k.doorA, k.post,     k.doorC,   Blend(k.cowl, L, 0.5f)};
        if (!cab) z.insert(z.end(), {end + 0.035f, end + 0.10f, end + 0.22f, k.rear});
        // Rows crowd towards the feet of each wheel arch, where the circle is steepest. They keep
        // 0.02 m away from both ends, more than the 0.018 m below which rows are merged, so they
        // cannot swallow the nose row.
        for (float axle : {k.front, k.back})
            for (float s : {-1.f, -0.96f, -0.80f, -0.42f, 0.f, 0.42f, 0.80f, 0.96f, 1.f})
                if (const float q = axle + s * Arch(); q > end + 0.02f && q < L - 0.02f)
                    z.push_back(q);
        std::sort(z.begin(), z.end());
        std::vector<float> kept;
        for (float q : z) {
            // Exact comparison works, as these values are copied unchanged from the kind.
            const bool door = q == k.doorA || q == k.post || q == k.doorC;
            // Rows closer than 0.018 m would give slivers. A door edge takes the place of its
            // neighbour instead of being dropped, because cells are given to doors by their middle
            // and the cut must lie on the edge itself.
            if (!kept.empty() && q - kept.back() < 0.018f) {
                if (door) kept.back() = q;
                continue;
            }
            kept.push_back(q);
        }
        z = kept;
    }
    float Arch() const { return k.wheel * 1.20f; }
    // Distance to the nearest rounded end. A cab is rounded at the nose only; its back stays
    // square.
    float FromEnd(float q) const { return cab ? L - q : std::min(L - q, q + L); }
    // Falls from 1 at the very end to 0 at the reach, flattening out so that no crease shows where
    // the rounding starts.
    static float Corner(float d, float reach) {
        return d < reach ? (1 - d / reach) * (1 - d / reach) : 0;
    }
    // At the very end both terms are full: a half width of 0.80 shrinks to 0.80 * (1 - 0.15 -
    // 0.02) = 0.664.
    float Wide(float q) const {
        return W * (1 - 0.15f * Corner(FromEnd(q), 0.24f) - 0.02f * Corner(FromEnd(q), 0.9f));
    }
    float Low(float q) const { // where the side begins: at the sill or above a wheel
        float y = k.floor + 0.12f * Corner(FromEnd(q), 0.16f);
        // The arch is a circle round the axle. Rows at exactly one radius fall outside the 0.985
        // limit and stay at the sill, while those at 0.96 are already lifted, so the edge rises
        // almost upright. With a wheel of 0.29 the radius is 0.348 and the arch peaks at 0.638.
        for (float axle : {k.front, k.back})
            if (const float d = std::abs(q - axle); d < Arch() * 0.985f)
                y = std::max(y, k.wheel + std::sqrt(Arch() * Arch() - d * d));
        return y;
    }
    // Height of the shell's upper edge: level at the belt beside the cabin, falling over the
    // bonnet slowly at first, and blending to the boot's height behind the cabin. The floor of
    // 0.01 in the divisor guards a rear that lies at the car's end.
    float High(float q) const {
        float y = k.belt;
        if (q > k.cowl)
            y = Blend(k.belt - 0.02f, k.hood, std::pow((q - k.cowl) / (L - k.cowl), 1.5f));
        if (q < k.rear) y = Blend(k.belt, k.boot, (k.rear - q) / std::max(L + k.rear, 0.01f));
        return y - 0.13f * Corner(FromEnd(q), 0.13f);
    }
    float Side(float q, float y) const { // half width at a height: a little barrel
        // Widest 56 percent of the way from floor to belt, narrowing with the square of the
        // distance. At the belt t is 0.44, which takes about 3 percent off a car that is not boxy.
        const float m = Blend(k.floor, k.belt, 0.56f), t = (y - m) / (k.belt - k.floor);
        return Wide(q) * (1 - (k.boxy ? 0.10f : 0.17f) * t * t);
    }
    // Columns 1 to 4 climb the side, 5 rounds the edge, and 6 to 8 run inwards over the top. Only
    // the right half is computed, so x is never mirrored here.
    Vec3 Point(float q, int c) const { // c: 0 sill .. 8 middle of the bonnet
        const float y0 = Low(q), top = High(q), r = k.boxy ? 0.045f : 0.075f;
        const Vec3 last{Side(q, top - r), top - r, q};
        if (c == 0) return {Side(q, y0), y0, q};
        if (c <= 4) {
            // The first point stays at least 0.02 m below the last even where an arch reaches high
            // up the side.
            const float y = Blend(std::min(y0 + 0.07f, top - r - 0.02f), top - r, float(c - 1) / 3);
            return {Side(q, y), y, q};
        }
        // The top is arched only over bonnet and boot; beside the cabin it stays flat, so that the
        // windows stand on a level edge.
        const float shoulder = last.x - r * 0.9f, crown = (q > k.cowl || q < k.rear) ? 0.045f : 0;
        if (c == 5) return {last.x - r * 0.28f, top - r * 0.30f, q};
        const float t = float(8 - c) / 2; // 1 at the shoulder, 0 in the middle
        return {shoulder * t, top + crown * (1 - t * t), q};
    }
};

// The windows and the roof: rings from the belt to the roof's middle, pillars and panes between.
struct House {
    const CarKind& k;
    float low, high; // half widths at belt and roof
    std::vector<Vec2>
        foot; // x, z along the right side from the middle of the back to the middle of the front
    std::vector<Vec2> top;
    std::vector<char> kind; // of the cell after each point: g glass, p pillar, f front door's pane,
                            // r rear door's pane

    House(const CarKind& k, float shoulder)
        : k(k), low(shoulder), high(shoulder * (k.boxy ? 0.90f : 0.80f)) {
        const float c0 = 0.10f, c1 = 0.085f;
        // Adds one upright line of the outline: x and z at the belt, u and w at the roof, with x
        // and u as fractions of the half widths. The three lists grow together and must keep equal
        // lengths.
        auto add = [&](float x, float z, float u, float w, char what) {
            foot.push_back({x * low, z}), top.push_back({u * high, w}), kind.push_back(what);
        };
        const float r = 1 - c0 / low, s = 1 - c1 / high, bow = k.boxy ? 0.035f : 0.09f;
        add(0, k.rear, 0, k.crest, 'g');
        add(0.5f * r, k.rear + 0.01f, 0.5f * s, k.crest + 0.01f, 'g');
        add(r, k.rear + 0.03f, s, k.crest + 0.02f, 'p');
        add(1 - 0.28f * c0 / low, k.rear + 0.05f, 1 - 0.28f * c1 / high, k.crest + 0.04f, 'p');
        auto along = [&](float z, char what) { // posts stand upright where the roof reaches them
            // The clamp needs the brow at least 0.24 m before the crest. With crest -1.28 and brow
            // 0.46 the range is -1.14 to 0.36: a post at -0.945 stands upright, while one at -1.44
            // leans forward to -1.14.
            const float w = std::clamp(z, k.crest + 0.14f, k.brow - 0.10f);
            add(1, z, 1, w, what);
        };
        // Must stay the same test as the one for four doors in Car(), since each 'r' cell is put
        // on a rear door by name.
        const bool rearDoor = k.doorC < k.post - 0.1f;
        const float back = k.rear + 0.14f, half = 0.035f;
        if (rearDoor) {
            // Room for a small window behind the door, if the back is steep. A crest 0.30 m before
            // the rear gets glass, one 0.50 m before it gets a wide pillar.
            if (k.doorC - back > 0.16f)
                along(back, k.crest - k.rear < 0.36f ? 'g' : 'p'),
                    along(k.doorC - half, 'p'); // a sloping back has wide posts
            else
                along(back, 'p');
            along(k.doorC + half, 'r');
        } else if (k.post - back > 0.25f && k.crest - k.rear < 0.36f)
            along(back, 'g');
        else
            along(back, 'p');
        along(k.post - half, 'p');
        along(k.post + half, 'f');
        along(Blend(k.post, k.doorA, 0.55f), 'f');
        add(1, k.cowl - 0.10f, 1, k.brow - 0.10f, 'p');
        add(1 - 0.28f * c0 / low, k.cowl - 0.03f, 1 - 0.28f * c1 / high, k.brow - 0.03f, 'p');
        add(r, k.cowl + 0.01f, s, k.brow + 0.01f, 'g');
        add(0.5f * r, k.cowl + 0.01f + bow * 0.7f, 0.5f * s, k.brow + 0.01f + bow * 0.5f, 'g');
        add(0, k.cowl + 0.01f + bow, 0, k.brow + 0.01f + bow * 0.7f, 'g');
    }
    int Half() const { return int(foot.size()); }
    // The middle points at front and back belong to both halves, hence two fewer than twice the
    // half.
    int Columns() const { return 2 * Half() - 2; }
    // Goes round the ring: up the right side first, then back along the left by mirrored points.
    // With 15 points there are 28 columns, and column 15 is point 13 on the left.
    std::pair<int, bool> Source(int c) const { // which point, and whether it is on the left
        c = (c + Columns()) % Columns();
        return c < Half() ? std::pair{c, false} : std::pair{Columns() - c, true};
    }
    char Cell(int c) const {
        auto [i, left] = Source(c);
        // A cell lies after its point on the right, but on the left the ring runs backwards, so
        // the cell between two points belongs to the one with the smaller index.
        return left ? kind[size_t(i - 1)] : kind[size_t(i)];
    }
    // Row 0 hides below the belt, rows 1 to 3 span the panes, row 4 is the roof's edge, and the
    // rows above it close the roof.
    Vec3 At(int row, int c) const {
        auto [i, left] = Source(c);
        const float edge = k.height - (k.boxy ? 0.10f : 0.09f);
        const float ys[] = {
            k.belt - 0.06f, k.belt + 0.035f,   Blend(k.belt, edge, 0.55f), edge - 0.055f,
            edge,           k.height - 0.028f, k.height - 0.004f,          k.height};
        const float y = ys[row], t = std::clamp((y - k.belt) / (edge - k.belt), 0.f, 1.f);
        Vec2 p = foot[size_t(i)] * (1 - t) + top[size_t(i)] * t;
        p.x *= 1 + (k.boxy ? 0.012f : 0.03f) * std::sin(kPi * t);
        if (row > 4) {
            // Each ring shrinks towards the middle of the roof; the factor 0 for the last row
            // brings all its points together in one.
            const float in = row == 5 ? 0.93f : row == 6 ? 0.78f : 0, mid = (k.crest + k.brow) / 2;
            p = {p.x * in, mid + (p.y - mid) * in};
        }
        return {left ? -p.x : p.x, y, p.y};
    }
};

// A loop on a strap, for that hand of whoever sits there.
void Strap(Model& v, const std::string& seat, const char* hand, Vec3 grip, float roof, float tilt) {
    constexpr float kLoop = 0.05f;
    // The seat's part leans by -tilt. Turning the grip and the strap by +tilt cancels this, so the
    // strap hangs plumb and the grip can be given as if the seat were upright.
    Node& strap = v.Part(hand, Apply(Tilt(tilt), grip), seat, {tilt, 0, 0});
    Mesh& m = strap.plain;
    m.Ink(kCloth, Surface::Satin)
        .Box({-0.006f, 2 * kLoop, -0.015f}, {0.006f, roof - grip.y, 0.015f});
    Local upright(m, Move({0, kLoop, 0}) * Tilt(0, 0, 90));
    Hoop(m.Ink(0xe8e4da, Surface::Gloss), kLoop, 0.010f, 14, 5);
}

} // namespace

// The pan is the middle of the cushion's upper face, and wide is half the width. Backrest and
// headrest lean together about the cushion's rear edge.
void CarSeat(Mesh& m, Vec3 pan, float wide, float lean, Color cloth) {
    m.Ink(cloth, Surface::Satin)
        .RoundBox(pan + Vec3{-wide, -0.12f, -0.20f}, pan + Vec3{wide, 0.0f, 0.22f}, 0.045f);
    Local at(m, Move(pan + Vec3{0, -0.06f, -0.22f}) * Tilt(-lean));
    m.RoundBox({-wide, 0, -0.07f}, {wide, 0.56f, 0.06f}, 0.05f);
    m.RoundBox({-wide * 0.5f, 0.60f, -0.05f}, {wide * 0.5f, 0.76f, 0.04f}, 0.04f);
}

void SmallDriversSeat(Model& v, const char* name, Vec3 seat, Vec3 raised, float tilt) {
    v.Part(name, seat + raised, {}, {-tilt, 0, 0});
    // A child of the place, turned back by the same angle so that the cushion stays level while
    // the body leans. It reaches down by the raise plus 0.02 m, into the seat's own cushion, and
    // starts hidden.
    Node& booster = v.Part("Booster", {0}, name, {tilt, 0, 0});
    booster.hidden = true;
    Mesh& m = booster.plain;
    m.Ink(0xf2a65a, Surface::Satin)
        .RoundBox({-0.18f, -raised.y - 0.02f, -raised.z - 0.12f}, {0.18f, 0, 0.13f}, 0.04f);
    Local back(m, Move({0, -0.04f, -0.11f}) * Tilt(-14));
    m.RoundBox({-0.15f, 0, -raised.z - 0.02f}, {0.15f, 0.30f, 0}, 0.04f);
}

// The floor follows from the seat: a pan of 0.30 with a lean of 25 puts it at 0.12, lower than
// that kind's sill at 0.15. Code that stacks things below must therefore take the lower of the
// two.
float FloorOf(const CarKind& k) { return k.pan - (k.lean > kUpright ? kLying : kSitting); }

// Width is half the tyre's width. Hub and spokes sit on the +x side only, so wheels on the left
// have to be turned round.
Mesh Tyre(float r, float width, Color hub, int spokes) {
    Mesh m;
    m.frame = Tilt(0, 0, -90); // y becomes the axle
    m.Ink(kRubber, Surface::Satin);
    Lathe(m,
          {{r * 0.60f, -width},
           {r * 0.93f, -width},
           {r, -width * 0.62f},
           {r, width * 0.62f},
           {r * 0.93f, width},
           {r * 0.64f, width},
           {r * 0.62f, width * 0.60f},
           {0, width * 0.56f}},
          16);
    m.Ink(hub, Surface::Gloss);
    {
        Local rim(m, Move({0, width * 0.92f, 0}));
        Hoop(m, r * 0.62f, r * 0.055f, 16, 4);
    }
    Lathe(m, {{r * 0.17f, width * 0.60f}, {0, width * 1.04f}}, 8);
    for (int i = 0; i < spokes; ++i) {
        const float a = 2 * kPi * float(i) / float(spokes);
        const Vec3 d{std::sin(a), 0, std::cos(a)};
        Beam(m, d * r * 0.12f + Vec3{0, width * 0.78f, 0},
             d * r * 0.60f + Vec3{0, width * 0.78f, 0}, r * 0.13f, width * 0.30f);
    }
    return m;
}

void WheelHouse(Mesh& m, float x, float z, float wide, float radius, float wheel) {
    std::vector<Vec2> o;
    // Twenty steps of 18 degrees make the full circle. Its lower part is cut flat 0.10 m above the
    // ground: for a wheel of 0.29 that is -0.19 from the axle.
    for (int i = 0; i < 20; ++i)
        o.push_back({radius * std::sin(0.31416f * float(i)),
                     std::max(radius * std::cos(0.31416f * float(i)), 0.10f - wheel)});
    Local here(m, Move({x, wheel, z}) * Turn(90));
    m.Ink(kDark, Surface::Satin).Prism(o, -wide / 2, wide / 2);
}

// The order matters: doors, then frames, then skins, and the list of door moves after all doors
// are there.
Model Car(const CarKind& k, const CarLook& look) {
    Model v;
    const Tub tub(k);
    const float L = k.length / 2, W = k.width / 2, end = tub.cab ? k.rear : -L;
    // Zero means no colour of its own, so a pure black of 0 cannot be asked for; it gives the
    // paint.
    const Color lower = look.lower ? look.lower : look.paint,
                roof = look.roof ? look.roof : look.paint;
    v.Part("Body");

    // Doors hang on their front edges.
    const bool four = k.doorC < k.post - 0.1f;
    for (float s : kSides)
        v.Part(s < 0 ? "DoorL" : "DoorR", {s * (W - 0.03f), k.floor, k.doorA})
            .Note("door", "turn y 62");
    if (four)
        for (float s : kSides)
            v.Part(s < 0 ? "DoorBackL" : "DoorBackR", {s * (W - 0.03f), k.floor, k.post})
                .Note("door", "turn y 62");
    Node& body = v["Body"];
    // Finds the door that a cell belongs to by the z of its middle, or null for the fixed body.
    auto door = [&](float z, bool left) -> Node* {
        if (z > k.post && z < k.doorA) return &v[left ? "DoorL" : "DoorR"];
        if (four && z > k.doorC && z < k.post) return &v[left ? "DoorBackL" : "DoorBackR"];
        return nullptr;
    };
    // Each door's origin is its hinge. Shifting the mesh frames back by it lets all later code
    // draw on doors in the car's coordinates. Parts added after this loop are not shifted and draw
    // from their own origin.
    for (Node& n : v.nodes)
        for (Mesh* m : {&n.plain, &n.dye, &n.clear}) m->frame = Move(-n.at);

    // the tub
    Skinning shell(int(tub.z.size()), Tub::kColumns);
    for (int r = 0; r < shell.rows; ++r)
        for (int c = 0; c < shell.columns; ++c) {
            Vec3 p = tub.Point(tub.z[size_t(r)], c <= Tub::kHalf ? c : 2 * Tub::kHalf - c);
            if (c < Tub::kHalf) p.x = -p.x;
            shell.At(r, c) = p;
        }
    shell.Draw([&](int r, int c) -> Skinning::Cell {
        const float z = (tub.z[size_t(r)] + tub.z[size_t(r + 1)]) / 2;
        const int side =
            std::min(c, 2 * Tub::kHalf - 1 - c); // 0 sill .. 5 shoulder, 6 and 7 on top
        // The top between cowl and rear stays open, for the cabin goes there.
        if (side > 5 && z < k.cowl && z > k.rear) return {};
        Node* d = side > 0 && side < 6 ? door(z, c < Tub::kHalf) : nullptr;
        // Sills stay with the body even under a door. Cells beside the cabin also get a depth and
        // an inner colour, as they can be seen from within.
        const bool sill = side == 0, second = look.lower && side < 3,
                   room = z < k.cowl + 0.1f && z > k.rear;
        Node& n = d ? *d : body;
        if (sill) return {&body.plain, look.trim, Surface::Satin, 0.03f, kInside};
        if (second) return {&n.plain, lower, Surface::Gloss, room ? 0.045f : 0, kInside};
        return {&n.dye, look.paint, Surface::Gloss, room ? 0.045f : 0, kInside, &n.plain};
    });
    for (bool front : {false, true}) { // close the ends
        const int r = front ? shell.rows - 1 : 0;
        std::vector<Vec3> lid;
        for (int c = 0; c < shell.columns; ++c) lid.push_back(shell.At(r, c));
        // The same order of points would turn one of the two lids inwards.
        if (front) std::reverse(lid.begin(), lid.end());
        body.dye.Ink(look.paint, Surface::Gloss).Fan(lid);
    }
    Mesh& m = body.plain;
    m.Ink(kDark); // gaps round the doors
    for (float s : kSides)
        for (int d = 0; d < (four ? 2 : 1); ++d) {
            const float a = d ? k.doorC : k.post, b = d ? k.post : k.doorA;
            std::vector<Vec3> line;
            auto at = [&](float z, int c) {
                Vec3 p = tub.Point(z, c);
                return Vec3{s * (p.x + 0.002f), p.y, p.z};
            };
            // Down the rear edge, along the bottom through the tub's own rows, and up the front
            // edge, 2 mm outside the skin. The margins of 0.001 keep the two corner points from
            // coming twice.
            for (int c = 6; c >= 1; --c) line.push_back(at(a, c));
            for (float z : tub.z)
                if (z > a + 0.001f && z < b - 0.001f) line.push_back(at(z, 1));
            for (int c = 1; c <= 6; ++c) line.push_back(at(b, c));
            m.Tube(line, 0.0065f, 4);
        }

    // windows and roof
    const House house(k, tub.Point((k.cowl + k.rear) / 2, 6).x);
    Skinning glass(8, house.Columns(), true);
    for (int r = 0; r < glass.rows; ++r)
        for (int c = 0; c < glass.columns; ++c) glass.At(r, c) = house.At(r, c);
    glass.Draw([&](int r, int c) -> Skinning::Cell {
        const char what = house.Cell(c);
        // The cell that starts at the front's middle point already lies on the left, though its
        // source point does not say so.
        const bool left = house.Source(c).second || (c % glass.columns) >= house.Half() - 1;
        const bool painted = roof == look.paint;
        if (r == 0 || r > 2 || what == 'p')
            return {painted ? &body.dye : &body.plain,
                    roof,
                    Surface::Gloss,
                    r > 4 ? 0.f : 0.035f,
                    0xe8e4da,
                    &body.plain};
        // Panes of doors are put on the door's part, so that they swing with it.
        Node& n =
            what == 'g'
                ? body
                : v[what == 'f' ? (left ? "DoorL" : "DoorR") : (left ? "DoorBackL" : "DoorBackR")];
        return {&n.clear, kPane, Surface::Gloss};
    });
    { // the ceiling
        std::vector<Vec3> ceiling;
        for (int c = 0; c < glass.columns; ++c)
            ceiling.push_back(glass.At(4, c) * Vec3{0.97f, 1, 0.985f} - Vec3{0, 0.02f, 0});
        float turn = 0;
        // The sum of cross products tells which way round the outline runs. Positive would face
        // up, so it is reversed to be seen from the seats.
        for (size_t c = 0; c < ceiling.size(); ++c)
            turn += Cross(ceiling[c], ceiling[(c + 1) % ceiling.size()]).y;
        if (turn > 0) std::reverse(ceiling.begin(), ceiling.end());
        m.Ink(0xe8e4da).Fan(ceiling);
    }

    // floor, bulkheads, dashboard
    const float floor = FloorOf(k), in = W - 0.10f;
    m.Ink(0x4a4e5c).Box({-in, std::min(floor, k.floor) - 0.03f, k.rear + 0.04f},
                        {in, floor, k.cowl + 0.12f});
    // Cabs that sit far forward have no room for the wall before the cowl. With a cowl of 1.56 and
    // a half length of 1.70 it stands at 1.54 instead of 1.60, still behind the nose.
    const float wall = std::min(k.cowl + 0.04f, L - 0.16f);
    m.Ink(kInside).Box({-in, k.floor, wall}, {in, k.belt - 0.10f, wall + 0.04f});
    m.Box({-in, k.floor, k.rear + 0.02f}, {in, k.belt - 0.03f, k.rear + 0.07f});
    m.Ink(0x4c505e, Surface::Satin)
        .RoundBox({-in, k.belt - 0.24f, k.cowl - 0.22f}, {in, k.belt + 0.005f, k.cowl + 0.02f},
                  0.05f);
    m.Ink(kDark).Box({-W * 0.72f, std::min(k.floor, floor) - 0.05f, end + 0.14f},
                     {W * 0.72f, std::min(k.floor + 0.02f, floor - 0.01f), L - 0.14f}); // underside
    // The outer foot has room beside the wheel.
    const float sx = std::min(W * (k.boxy ? 0.50f : 0.46f), W - 0.45f),
                wide = std::min(0.25f, sx - 0.07f);
    for (size_t row = 0; row < k.rows.size(); ++row)
        for (float s : kSides)
            CarSeat(m, {s * sx, k.pan, k.rows[row]}, row ? sx - 0.02f : wide,
                    row ? kUpright : k.lean, kCloth);
    {
        const Vec3 reach =
            k.lean > kUpright ? Vec3{0, 0.43f, 0.35f - kCloser} : Vec3{0, 0.34f, 0.44f};
        Node& wheel = v.Part("SteeringWheel", Vec3{sx, k.pan, k.rows[0]} + reach, {},
                             {-62, 0, 0}); // on the right, as in Japan
        Hoop(wheel.plain.Ink(kDark, Surface::Satin), 0.165f, 0.015f, 16, 5);
        for (float a : {90.f, 210.f, 330.f})
            wheel.plain.Rod({0, 0, 0}, {0.16f * std::cos(Rad(a)), 0, 0.16f * std::sin(Rad(a))},
                            0.018f, 0.012f, 5, false);
        wheel.plain.Rod({0, -0.10f, 0}, {0, 0.012f, 0}, 0.030f, 0.034f, 8);
    }

    // the face: round eyes, a grille that smiles; the back
    const float nose = tub.High(L) + 0.02f, ground = k.floor + 0.12f;
    Node& head = v.Part("HeadLamp");
    Node& tail = v.Part("TailLamp");
    Node& brake = v.Part("BrakeLamp");
    // The lit lamps are separate hidden parts laid a few millimetres over the dull ones, so that
    // showing a part is enough to light it. The brake lamp is 1 mm larger than the tail lamp and
    // covers it when both are shown.
    for (Node* n : {&head, &tail, &brake}) n->hidden = true;
    for (float s : kSides) {
        const float hx = s * W * 0.62f, hy = Blend(ground, nose, 0.66f),
                    size = look.roundLamps ? std::min(0.115f, (nose - ground) * 0.30f) : 0.075f;
        auto lamp = [&](Mesh& at, Color c, Surface surface, float grow) {
            if (look.roundLamps)
                at.Ink(c, surface)
                    .Ball({hx, hy, L + 0.008f}, {size + grow, size + grow, 0.055f + grow}, 12, 6);
            else {
                Local slant(at, Move({hx, hy, L - 0.045f}) * Tilt(0, s * 20, s * 8));
                at.Ink(c, surface)
                    .RoundBox({-0.17f - grow, -0.045f - grow, -0.06f},
                              {0.17f + grow, 0.045f + grow, 0.055f + grow}, 0.03f);
            }
        };
        if (look.roundLamps)
            m.Ink(0xaab4c2, Surface::Gloss)
                .Ball({hx, hy, L - 0.012f}, {size * 1.20f, size * 1.20f, 0.045f}, 14, 6);
        lamp(m, 0xfff8e0, Surface::Gloss, 0);
        lamp(head.plain, 0xfff6cc, Surface::Lamp, 0.004f);
        // Nothing is put on the back of a cab: its tail and brake parts exist but get no shape
        // here, and the loop below skips bumper and plate too.
        if (tub.cab) continue;
        const float ty = Blend(ground, tub.High(-L), 0.62f), tx = s * W * 0.72f;
        m.Ink(0xb8322e, Surface::Gloss)
            .RoundBox({tx - 0.085f, ty - 0.07f, -L - 0.012f}, {tx + 0.085f, ty + 0.08f, -L + 0.08f},
                      0.025f);
        tail.plain.Ink(0xff4a3c, Surface::Lamp)
            .RoundBox({tx - 0.088f, ty - 0.005f, -L - 0.017f},
                      {tx + 0.088f, ty + 0.083f, -L + 0.06f}, 0.025f);
        brake.plain.Ink(0xff2a1c, Surface::Lamp)
            .RoundBox({tx - 0.089f, ty - 0.074f, -L - 0.018f},
                      {tx + 0.089f, ty + 0.084f, -L + 0.06f}, 0.025f);
    }
    head.Note("light", "spot 0 0 1");
    for (float e : {-1.f, 1.f}) {
        if (e < 0 && tub.cab) continue;
        Mesh& bumper = look.bumper
                           ? m.Ink(look.bumper, look.chrome ? Surface::Gloss : Surface::Satin)
                           : body.dye.Ink(look.paint, Surface::Gloss);
        bumper.RoundBox({-W * 0.93f, k.floor - 0.01f, e * L - 0.11f},
                        {W * 0.93f, k.floor + 0.15f, e * L + 0.05f}, 0.05f);
        Node& plate =
            v.Part(e > 0 ? "PlateFront" : "PlateBack",
                   {0, k.floor + (e > 0 ? 0.015f : 0.20f), e * (L + (e > 0 ? 0.054f : 0.016f))}, {},
                   {0, e > 0 ? 0.f : 180.f, 0});
        plate.plain.Ink(0xfdfdf8).Box({-0.175f, -0.005f, -0.03f}, {0.175f, 0.125f, 0});
        Words(plate, look.plate, 0.105f, 0x2f7a4a, 0xfdfdf8, Move({0, 0.006f, 0.002f}), 0.33f);
    }
    m.Ink(kDark, Surface::Satin)
        .RoundBox({-W * 0.32f, Blend(ground, nose, 0.42f), L - 0.06f},
                  {W * 0.32f, Blend(ground, nose, 0.68f), L + 0.010f}, 0.03f);
    if (look.chrome)
        for (int i = 0; i < 3; ++i)
            m.Ink(0xe6eaf2, Surface::Gloss)
                .Box({-W * 0.31f, Blend(ground, nose, 0.46f + 0.08f * float(i)), L},
                     {W * 0.31f, Blend(ground, nose, 0.49f + 0.08f * float(i)), L + 0.016f});
    for (float s : kSides) {
        Node& d = v[s < 0 ? "DoorL" : "DoorR"];
        const float my = k.belt + 0.06f, mz = k.doorA - 0.10f;
        d.dye.Ink(look.paint, Surface::Gloss)
            .Ball({s * (W + 0.045f), my, mz}, {0.085f, 0.060f, 0.045f}, 9, 6);
        d.plain.Ink(kDark).Rod({s * (W - 0.06f), my - 0.02f, mz}, {s * W, my, mz}, 0.018f, 0.018f,
                               5);
        // Takes its x from the tub's curve at that height, so the handle lies on the skin. It is
        // drawn on the door's own part and moves with it.
        auto handle = [&](Node& n, float z) {
            const float hy = k.belt - 0.13f, hx = tub.Side(z, hy);
            n.plain.Ink(look.chrome ? 0xe6eaf2 : 0xd5dae2, Surface::Gloss)
                .RoundBox({s * hx - 0.014f, hy, z - 0.07f},
                          {s * hx + 0.014f, hy + 0.03f, z + 0.07f}, 0.012f);
        };
        handle(d, k.post + 0.14f);
        if (four) handle(v[s < 0 ? "DoorBackL" : "DoorBackR"], k.doorC + 0.14f);
    }

    // wheels, each in a dark arch
    const Mesh rim =
        Tyre(k.wheel, 0.095f + (k.wheel - 0.29f) * 0.4f, look.chrome ? 0xe6eaf2 : 0xcfd5de, 5);
    for (float z : {k.front, k.back})
        for (float s : kSides) {
            const float x = s * (W - 0.115f);
            // The rear axle of a cab lies behind its shell, where there is nothing to hollow out;
            // the wheels are added all the same.
            if (z > end) WheelHouse(m, s * (W - 0.1475f), z, 0.225f, tub.Arch() * 0.995f, k.wheel);
            Node& w = v.Part(std::string("Wheel") + (z > 0 ? "F" : "B") + (s < 0 ? "L" : "R"),
                             {x, k.wheel, z});
            w.plain.frame = Turn(s < 0 ? 180 : 0);
            w.plain.Add(rim);
            w.Note("wheel", z > 0 ? "steer" : "drive");
        }

    // Places: the driver's for each body height, the passengers'. Of all clips only that of grown
    // drivers leans back by itself.
    const Vec3 left{-sx, k.pan, k.rows[0]}, right{sx, k.pan, k.rows[0]};
    const bool isLow = k.lean > kUpright;
    // With a lean of 25 the tilt is 16 degrees for small drivers and 19.2 for the passenger in
    // front. The grown drivers' places get none, as their clip brings its own.
    const float tilt = k.lean - kUpright, passengersTilt = 1.2f * tilt; // their legs are longer
    v.Part("m_SitPosL", left);
    const Vec3 grown = right - Vec3{0, isLow ? kSinks : 0, 0};
    v.Part("m_SitPosR", grown);
    v.Part("m_SitPosR_Girl", grown + Vec3{0, 0, 0.02f});
    const float back = isLow ? kCloser : 0; // small ones do not lean, and need room at the wheel
    SmallDriversSeat(v, "m_SitPosR_Child", right, {0, 0.05f, 0.12f - back}, tilt);
    SmallDriversSeat(v, "m_SitPosR_CatButler", right, {0, isLow ? 0.19f : 0.24f, 0.16f - back},
                     tilt);
    v.Part("m_MountParent");
    v.Part("SitPosition", left);
    v.Part("SitPoints[0]", right);
    v.Part("SitPoints[1]", left, {}, {-passengersTilt, 0, 0});
    // Places 0 and 1 are the driver and the front passenger; back rows count on from 2.
    int place = 2;
    for (size_t row = 1; row < k.rows.size(); ++row)
        for (float s : kSides)
            v.Part("SitPoints[" + std::to_string(place++) + "]", {s * sx, k.pan, k.rows[row]});
    // With back rows the last place is on the right, which relies on kSides ending with the
    // positive side. Without them it is the front passenger on the left, who takes the strap with
    // the left hand.
    const float window = place > 2 ? 1 : -1; // beside the last one
    Strap(v, "SitPoints[" + std::to_string(place - 1) + "]", window > 0 ? "rightHand" : "leftHand",
          {window * (house.high * 0.92f - sx), 0.63f, 0.12f}, k.height - 0.12f - k.pan,
          passengersTilt);
    // With a short bonnet this moves the smoke out before the nose: a cowl of 1.56 gives 2.16,
    // against 1.40 from the length. A longer bonnet, with cowl 1.02 and half length 2.18, keeps it
    // at 1.88, above the bonnet.
    const float burns = k.cowl + 0.6f; // before the cab, where there is no bonnet
    v.Part("DamageSmokeTrm", {0, nose, std::max(L - 0.3f, burns)});
    v.Part("DamageFireTrm", {0, Blend(nose, k.belt, 0.5f), std::max(L - 0.5f, burns)});
    v.Part("BrokenFireTrm", {0, k.belt, 0});
    v.Part("Exhaust", {-W * 0.5f, k.floor, end - 0.04f})
        .plain.Ink(kSteel, Surface::Gloss)
        .Rod({0, 0, 0.14f}, {0, 0, 0}, 0.026f, 0.030f, 8);
    v.Part("SpotLight", {0, k.hood + 0.05f, L + 0.05f});

    std::string doors = "doors 0.5\n";
    // Goes by name: a part whose name starts with "Door" is moved, and a final L decides the sign,
    // so that both sides swing outwards as mirror images.
    for (const Node& n : v.nodes)
        if (n.name.starts_with("Door"))
            doors += "  " + n.name + " turn 0 0 0 0  1 0 " + (n.name.back() == 'L' ? "62" : "-62") +
                     " 0\n";
    v.Moves(doors);

    // bodies for the physics: the tub, the cabin; a wide zone in which the car can be entered
    body.Solid({k.width * 0.98f, k.belt - k.floor, L - end},
               {0, (k.belt + k.floor) / 2, (L + end) / 2});
    body.Solid({house.high * 2, k.height - k.belt, k.brow - k.crest},
               {0, (k.height + k.belt) / 2, (k.brow + k.crest) / 2});
    // Reaches 1.6 m beyond each side and 1.2 m beyond each end. It uses the full length, so on
    // cabs it covers what stands behind as well.
    v.Part("Reach").Zone({k.width + 3.2f, 1.8f, k.length + 2.4f}, {0, 0.9f, 0});
    return v;
}

} // namespace art
