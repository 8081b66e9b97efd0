/*
 * Builds the meshes of a clothed body in the T-pose: lofts of rings for trunk, limbs and skirt,
 * then details laid on them. The lofts are drawn inside Part, which gives new vertices their bone
 * weights from their positions, by fixed ramps or through curtains of swinging joints. Dress fixes
 * the order: the skirt's joints come first, since tops and belts hang on them, then trunk and
 * skirt leave behind the two hulls on which patches, stars and sashes find their places. SetCut
 * stands apart and turns one piece of a description into numbers and colours of a cut.
 */
#include "art/people/Tailor.h"

#include <algorithm>
#include <array>
#include <functional>

namespace art {

namespace {

// the T-pose (adult metres)

Skin TorsoSkin(Vec3 p) {
    // The weights add up to 1 only because no ramp begins before the one below it has ended: spine
    // is done at 1.10, chest starts at 1.13. At y 1.12 the Spine has all, at 1.30 the Chest.
    // Ranges that overlap would give more than 1.
    const float spine = Ramp(1.00f, 1.10f, p.y), chest = Ramp(1.13f, 1.26f, p.y),
                neck = Ramp(1.405f, 1.44f, p.y), head = Ramp(1.45f, 1.49f, p.y);
    return Weights({{Hips, 1 - spine},
                    {Spine, spine * (1 - chest)},
                    {Chest, chest * (1 - neck)},
                    {Neck, neck * (1 - head)},
                    {Head, head}});
}
Skin ArmSkin(Vec3 p) {
    // A bool added to a bone steps from left to right, so each right bone has to follow its left
    // one directly in the enum. Positive x is the right side.
    const bool r = p.x > 0;
    const float x = std::abs(p.x), arm = Ramp(0.11f, 0.20f, x), elbow = Ramp(0.385f, 0.455f, x),
                wrist = Ramp(0.645f, 0.675f, x);
    return Weights({{ShoulderL + r, 1 - arm},
                    {ArmL + r, arm * (1 - elbow)},
                    {ElbowL + r, elbow * (1 - wrist)},
                    {WristL + r, wrist}});
}
Skin SleeveSkin(Vec3 p) { // the bag of a wide sleeve: on the forearm above, hanging below
    const bool r = p.x > 0;
    const float free = Ramp(1.37f, 1.22f, p.y);
    return Weights({{ElbowL + r, 1 - free}, {kSleeveL + r, free}});
}
Skin LegSkin(
    Vec3 p) { // high up, the inner sides are also drawn by the other leg, like real trousers
    const bool r = p.x > 0;
    const float leg = 1 - Ramp(0.86f, 0.95f, p.y), knee = 1 - Ramp(0.445f, 0.515f, p.y),
                ankle = 1 - Ramp(0.075f, 0.105f, p.y);
    // At x 0 and from 0.80 up this is 0.5, so such a point follows both thighs alike, whichever
    // side it is counted to. It is nothing below 0.58, so the branch may leave out the knee, whose
    // ramp has ended at 0.515.
    const float other = 0.5f * Ramp(0.09f, 0, std::abs(p.x)) * Ramp(0.58f, 0.80f, p.y);
    if (other > 0)
        return Weights({{Hips, 1 - leg}, {LegL + r, leg * (1 - other)}, {LegR - r, leg * other}});
    return Weights({{Hips, 1 - leg},
                    {LegL + r, leg * (1 - knee)},
                    {KneeL + r, knee * (1 - ankle)},
                    {AnkleL + r, ankle}});
}
Skin SeatSkin(
    Vec3 p) { // trousers between the legs: in front with both thighs, behind with the hips
    // Behind z -0.04 nothing goes to the legs, so the seat stays with the hips when the thighs
    // rise. At the switch to the trunk, at 0.94, both sides give the Hips everything, and the
    // cloth does not tear.
    const float legs = Ramp(0.93f, 0.82f, p.y) * Ramp(-0.04f, 0.03f, p.z),
                right = Ramp(-0.10f, 0.10f, p.x);
    return p.y > 0.94f
               ? TorsoSkin(p)
               : Weights({{Hips, 1 - legs}, {LegR, legs * right}, {LegL, legs * (1 - right)}});
}
Skin SkirtSkin(Vec3 p) { // hangs from the hips, is carried by both thighs, then both shins
    // Hips give way to the thighs between 0.98 and 0.72, these have all down to 0.50, then the
    // shins take up to 0.8 at 0.30. As shin is 0 wherever legs is below 1, the first branch need
    // not name it.
    const float legs = 1 - Ramp(0.72f, 0.98f, p.y), right = Ramp(-0.07f, 0.07f, p.x),
                shin = 0.8f * (1 - Ramp(0.30f, 0.50f, p.y));
    if (legs < 1)
        return Weights({{Hips, 1 - legs}, {kSkirtR, legs * right}, {kSkirtL, legs * (1 - right)}});
    return Weights({{kSkirtR, right * (1 - shin)},
                    {kSkirtL, (1 - right) * (1 - shin)},
                    {KneeR, right * shin},
                    {KneeL, (1 - right) * shin}});
}
Skin CapeSkin(Vec3 p) {
    // The pieces meet where their weights agree: at 1.30 the Chest has all, at 0.95 the Hips.
    // Further down the skirt bones get at most 0.6, so the cape follows the legs less than a skirt
    // does.
    const float high = Ramp(0.95f, 1.3f, p.y), legs = 0.6f * Ramp(0.74f, 0.50f, p.y),
                right = Ramp(-0.10f, 0.10f, p.x);
    return p.y > 1.30f ? TorsoSkin(p)
           : p.y > 0.95f
               ? Weights({{Chest, high}, {Hips, 1 - high}})
               : Weights(
                     {{Hips, 1 - legs}, {kSkirtR, legs * right}, {kSkirtL, legs * (1 - right)}});
}

float AngleOf(Vec3 p) { return std::atan2(p.x, p.z) * 180 / kPi; } // about the body, 0 in front

// Blends the first row at or past the place with the one before; multiplied by way, a falling
// table is searched like a rising one. Outside the table the end values hold. It takes at least
// two rows, and neighbours with different x. In LegRadius y 0.78 lies halfway from 0.86 to 0.70,
// which gives 0.0695.
template <size_t N>
float Between(const float (&rows)[N][2], float at) { // a table of x, y; x rising or falling
    const float way = rows[1][0] > rows[0][0] ? 1.f : -1.f;
    size_t i = 1;
    while (i + 1 < N && rows[i][0] * way < at * way) ++i;
    return Blend(rows[i - 1][1], rows[i][1],
                 std::clamp((at - rows[i - 1][0]) / (rows[i][0] - rows[i - 1][0]), 0.f, 1.f));
}

// Draws one body in one set of clothes. The stored functions capture this and the curtains are
// built on drapes, so an object has to stay where it was made: a copy's functions would still ask
// the first one. Palette and meshes are held by reference and have to outlive it.
class Tailor {
public:
    Tailor(const Body& b, const Cut& c, const Print& print, const Palette& colors, Mesh& m,
           Mesh& skirtMesh)
        : b_(b), c_(c), print_(print), colors_(colors), m_(m), k_(skirtMesh) {}

    // It stands before the curtains because members are built in the order of their declaration,
    // and theirs take it. OnLoose also reads its last entry to see whether the next piece goes on
    // from there.
    std::vector<Drape> drapes; // of what has been drawn

    void HangSkirt(); // first: what is worn over it hangs on it, too
    void Torso();
    void Legs();
    void Arms();
    void Skirt();
    void Strew(); // the pattern
    void Detail(const Piece& p);

private:
    const Body b_;
    const Cut c_;
    Print print_;
    const Palette& colors_;
    Mesh &m_, &k_;
    // Torso fills chest_ and Skirt fills lap_, both with rings from the bottom up, which the
    // searches by height rely on.
    Hull chest_, lap_; // the outermost cloth, for details

    // Far away nothing swings.
    Curtain skirt_{drapes, SkirtSkin}, cape_{drapes, CapeSkin};
    std::array<Curtain, 2> sleeves_{Curtain{drapes, SleeveSkin}, Curtain{drapes, SleeveSkin}};
    // The skirt's joints are hung by their angle about the body, so a point is looked up by its
    // own.
    const std::function<Skin(Vec3)> onSkirt_ = [this](Vec3 p) {
        return skirt_.SkinAt(AngleOf(p), p);
    };
    const std::function<Skin(Vec3)> onSleeve_ = [this](Vec3 p) {
        return sleeves_[p.x > 0].SkinAt(0, p);
    };
    // The end of a top goes with the skirt that lies on it or below it.
    const std::function<Skin(Vec3)> onBody_ = [this](Vec3 p) {
        return c_.skirtHem > 0 && p.y < 1 ? onSkirt_(p) : TorsoSkin(p);
    };
    const std::function<Skin(Vec3)>& On(bool skirt) const { return skirt ? onSkirt_ : onBody_; }
    void HangSleeves(float end);
    void HangCape(float top, float bottom, float wide);
    std::function<Skin(Vec3)> OnApron(std::span<const Vec3> lines, float lift);

    // Ends that hang loose: of a scarf, of a tail. A piece that begins where the last one begins or
    // ends hangs on the same.
    std::vector<Curtain> loose_;
    std::function<Skin(Vec3)> OnLoose(Drape drape, Curtain::AtRest atRest);
    std::function<Skin(Vec3)> HangShape(const Piece& p, Vec3 somewhere);

    int Sides(int n) const {
        // For n 12 this gives 12, 9 or 6 sides; the lower bounds keep thin limbs from collapsing:
        // 6 becomes 5, then 4.
        return b_.detail == 2 ? n : b_.detail == 1 ? std::max(n * 3 / 4, 5) : std::max(n / 2, 4);
    }
    float Fat(float y) const {
        // The belly gets the most: with a build of 0.5 the factor is 1.19 at 1.05 and 1.08 above
        // 1.30. A build of 0 leaves the tables as they are, a negative one makes the body thinner.
        return 1 + b_.build * (0.16f + 0.22f * Ramp(1.30f, 1.08f, y) * Ramp(0.80f, 1.0f, y));
    }
    // From 4 mm for tight cloth to 2 cm at loose 1. Arms tells cloth from skin by this distance,
    // so it has to stay above 0.003.
    float Air() const { return 0.004f + 0.016f * c_.loose; }
    bool Gown() const { return c_.skirtHem > 0 && c_.joined > 0; }
    bool IsOverSkirt() const { return c_.skirtHem > 0 && !Gown() && c_.hem < 0.96f; }
    bool LongSkirt() const {
        return c_.skirtHem > 0 && c_.skirtHem < 0.30f;
    } // hides the legs down to the shins
    bool CoversKnees() const { return c_.skirtHem > 0 && c_.skirtHem < 0.38f; } // bends over them
    // Crawling legs leave gaps in it: what it hides has no open ends.
    bool ShortSkirt() const { return b_.detail && c_.skirtHem > 0 && !LongSkirt(); }
    Tint Edge() const { return c_.trim; }

    // Draws with skin weights computed from where things are.
    template <class S, class F> void Part(Mesh& mesh, S skinAt, F draw) {
        // Just the vertices that draw adds get weights, and only after it is done, when their
        // positions are final. They are reached by index, since they may move in memory while the
        // mesh grows. What is drawn outside of Part has to set its skin itself, as Shape does.
        const size_t first = mesh.vertices.size();
        draw();
        for (size_t i = first; i < mesh.vertices.size(); ++i)
            mesh.vertices[i].skin = skinAt(mesh.vertices[i].pos);
    }
    // Trousers are three lofts pushed into each other; around the hips they share one roundness, so
    // that no seam shows.
    void ShadeAsHips(size_t first) {
        for (size_t i = first; i < m_.vertices.size(); ++i) {
            Vertex& v = m_.vertices[i];
            // The small y keeps the vector from being zero on the axis, where it could not be
            // normalized. From 0.84 up 92 percent of the normal is this shared one, below 0.66
            // none.
            const Vec3 round = Normalize(Vec3{v.pos.x * 0.7f, 0.004f, v.pos.z});
            v.normal = Normalize(Blend(v.normal, round, 0.92f * Ramp(0.66f, 0.84f, v.pos.y)));
        }
    }
    // A limb is cloth and skin in one loft; only its skin shines softly.
    void Limb(std::span<const Ring> rings, int n, bool isClosed = false) {
        const size_t first = m_.vertices.size();
        m_.surface = Surface::Matt;
        m_.Loft(rings, n, isClosed);
        for (size_t i = first; i < m_.vertices.size(); ++i)
            if (m_.vertices[i].color == colors_.dyes[Tint::Skin])
                m_.vertices[i].surface = Surface::Satin;
    }
    // Where one layer of a limb ends and the next begins: a step, then a sharp edge.
    struct Layer {
        // Metres beyond the bare limb; below 0 it lies inside.
        float extra;
        Color color;
    };
    // Makes the rings of a limb at the places in rows and steps, and doubles one wherever layer
    // answers differently just before and just after it. The rows have to run in one direction, up
    // or down; the result runs the same way.
    template <class Ringer, class Layers>
    std::vector<Ring> Layered(std::vector<float> rows, std::vector<float> steps, Ringer ring,
                              Layers layer) {
        const float way = rows.back() > rows.front() ? 1.f : -1.f;
        // A step within 1 cm of either end, or past it, is dropped. This reads the ends of rows,
        // so it has to come before rows are taken out.
        std::erase_if(steps, [&](float s) {
            return s * way < rows.front() * way + 0.01f || s * way > rows.back() * way - 0.01f;
        });
        // A row closer than 16 mm to a step gives way to it, or the loft would get a sliver
        // between them. A sleeve of 0.5 ends at 0.4075, so the arm's row at 0.42 goes.
        std::erase_if(rows, [&](float r) {
            return std::any_of(steps.begin(), steps.end(),
                               [&](float s) { return std::abs(s - r) < 0.016f; });
        });
        rows.insert(rows.end(), steps.begin(), steps.end());
        std::sort(rows.begin(), rows.end(), [&](float a, float b) { return a * way < b * way; });
        std::vector<Ring> out;
        for (size_t i = 0; i < rows.size(); ++i) {
            // Asking 2 mm to either side avoids the question of what belongs to the border itself.
            // At a sleeve's end the first ring is as wide as the cloth, the second lies on the
            // skin at the same place and is creased, which makes the flat edge between them. The
            // very first row has nothing before it and stays single.
            const Layer next = layer(rows[i] + 0.002f * way), last = layer(rows[i] - 0.002f * way);
            if (i && (next.color != last.color || next.extra != last.extra))
                out.push_back(ring(rows[i], last.extra, next.color));
            out.push_back(ring(rows[i], next.extra, next.color));
            out.back().crease = i && (next.color != last.color || next.extra != last.extra);
        }
        return out;
    }

    std::vector<Ring> TorsoRings(float extra, float from, float to) const;
    bool Onesie() const { return c_.plump > 0; }
    Ring SkirtRing(float y) const;
    float Waist() const { return Gown() ? 1.09f : 1.05f; }
    float TrouserEnd() const { // height; below a long skirt nobody sees what the legs wear
        // Below 0 no length is named: then it is 1 without a skirt and 0.42 under one, which ends
        // at 0.88 - 0.8 * 0.42 = 0.544. A long skirt with its hem at 0.10 brings that down to
        // 0.16, so the cloth inside it reaches nearly to the hem.
        const float length = c_.trouser >= 0 ? c_.trouser : c_.skirtHem > 0 ? 0.42f : 1;
        return std::min(length > 0.95f ? 0.075f : Blend(0.88f, 0.08f, length),
                        LongSkirt() ? c_.skirtHem + 0.06f : 1.f);
    }
    Ring ChestRing(float y) const;
    // Below a skirt: close to the body, and in a colour that nobody notices when it moves. Far away
    // that is the skirt's own: the simple shape does not hide everything.
    float LegAir() const {
        return c_.skirtHem > 0 ? -0.004f : 0.006f + 0.022f * c_.wide + 0.022f * c_.plump;
    }
    Color LegColor() const {
        // Named trousers keep their colour under a skirt that shows them. Otherwise the skirt's
        // colour is taken, darkened only if the skirt is short and seen from near.
        return c_.skirtHem <= 0 || (c_.trouser >= 0 && !LongSkirt())
                   ? colors_(c_.legs)
                   : Darker(colors_(c_.skirt), LongSkirt() || !b_.detail ? 0 : 0.25f);
    }

    void Motif(Mesh& mesh, const Hull::Spot& s, float size);
    static std::vector<float> CutsBetween(Vec3 last, Vec3 next, const Hull& hull, bool skirt);
    void Star(const Piece& p);
    void Patch(const Piece& p);
    void Dot(const Piece& p);
    void Sash(const Piece& p);
    void Panel(const Piece& p);
    void Cuff(const Piece& p);
    void LegBand(const Piece& p);
    void Stripe(const Piece& p);
    void Cape(const Piece& p);
    void Shape(const Piece& p);

    float ArmRadius(float x) const {
        constexpr float rows[][2] = {{0.090f, 0.024f}, {0.125f, 0.033f}, {0.175f, 0.043f},
                                     {0.24f, 0.044f},  {0.375f, 0.037f}, {0.42f, 0.036f},
                                     {0.465f, 0.036f}, {0.66f, 0.027f}};
        return Between(rows, x) * (b_.female ? 0.92f : 1) * (1 + 0.2f * b_.build) +
               0.016f * c_.plump;
    }
    float LegRadius(float y) const {
        constexpr float rows[][2] = {{0.97f, 0.035f},  {0.92f, 0.062f},  {0.86f, 0.072f},
                                     {0.70f, 0.067f},  {0.535f, 0.053f}, {0.48f, 0.050f},
                                     {0.425f, 0.050f}, {0.30f, 0.047f},  {0.07f, 0.034f}};
        return Between(rows, y) * (1 + 0.18f * b_.build);
    }
    static float LegZ(float y) { // calves lie behind knees and ankles
        constexpr float rows[][2] = {{0.48f, 0}, {0.425f, -0.006f}, {0.30f, -0.006f}, {0.07f, 0}};
        return Between(rows, y);
    }
    static float LegX(float y) { return Blend(0.070f, 0.085f, Ramp(0.95f, 0.6f, y)); }
    Ring LegRing(float side, float y, float extra, Color color = 0) const {
        // Further down the inner side stops at the middle plane; from 0.80 up it passes it by 22
        // mm, so the legs run into each other. At y 0.535 with build 0 and an extra of 0.006 the
        // ring goes from 0.026 to 0.144.
        const float r = LegRadius(y) + extra, outer = LegX(y) + r,
                    inner = Blend(std::max(LegX(y) - r, 0.f), -0.022f,
                                  Ramp(0.68f, 0.80f, y)); // thighs meet
        // The first half-axis changes its sign with the side, so whoever wants a width needs its
        // absolute value, as Strew does.
        return FlatRing({side * (outer + inner) / 2, y, LegZ(y)}, -side * (outer - inner) / 2,
                        r * 1.04f, color);
    }
    Ring ArmRing(float side, float x, float extra, float bell = 0, Color color = 0) const {
        const float y = 1.37f - 0.014f * Ramp(0.19f, 0.09f, x), r = ArmRadius(x) + extra;
        // The bell goes downwards: the middle sinks by 0.85 of it while the half-height grows by
        // all of it. A bell of 0.06 lifts the upper edge by 9 mm and lowers the under side by 11
        // cm.
        return {{side * x, y - bell * 0.85f, 0}, {0, 0, r + bell * 0.25f}, {0, r + bell, 0}, color};
    }
};

// Rings of the trunk from bottom to top, cut at from and to, with the rows of the table in
// between. Rows too close to a cut are left out: from 0.93 to 1.04 there are three rings, at 0.93,
// 1.00 and 1.04. extra is the distance from the body.
std::vector<Ring> Tailor::TorsoRings(float extra, float from, float to) const {
    struct Row {
        float y, rx, rz, fx;
    }; // fx: change for women
    constexpr Row rows[] = {{0.50f, 0.160f, 0.130f, 0},        {0.84f, 0.148f, 0.112f, 0},
                            {0.93f, 0.138f, 0.103f, 0.002f},   {1.00f, 0.125f, 0.095f, 0},
                            {1.09f, 0.117f, 0.090f, -0.012f},  {1.28f, 0.136f, 0.095f, -0.010f},
                            {1.365f, 0.137f, 0.080f, -0.008f}, {1.402f, 0.114f, 0.062f, -0.006f},
                            {1.420f, 0.060f, 0.052f, 0}};
    std::vector<Ring> rings;
    auto add = [&](float y) {
        size_t i = 1;
        while (i + 1 < std::size(rows) && rows[i].y < y) ++i;
        const Row &lo = rows[i - 1], &hi = rows[i];
        // Outside the table the measures of its end rows hold. top falls to 0 at 1.42, so build,
        // cloth and stuffing all vanish at the neckline and the layers meet there on the same
        // ring.
        const float t = std::clamp((y - lo.y) / (hi.y - lo.y), 0.f, 1.f), wide = Fat(y),
                    top = Ramp(1.42f, 1.35f, y);
        const float rx = Blend(lo.rx + (b_.female ? lo.fx : 0), hi.rx + (b_.female ? hi.fx : 0), t),
                    rz = Blend(lo.rz, hi.rz, t);
        // Thickest round the belly, 0.016 + 0.058 = 7.4 cm at plump 1. The ring also moves forward
        // by a quarter of it, so more shows in front than behind.
        const float stuffed =
            c_.plump * (0.016f + 0.058f * Ramp(1.36f, 1.10f, y) * Ramp(0.74f, 0.98f, y));
        Ring r = FlatRing({0, y, 0.004f + stuffed * 0.25f},
                          rx * Blend(1, wide, 0.8f * top) + (extra + stuffed) * top,
                          rz * Blend(1, wide, top) + (extra + stuffed) * top);
        r.square = 0.10f;
        rings.push_back(r);
    };
    add(from);
    for (const Row& r : rows)
        if (r.y > from + 0.02f && r.y < to - 0.012f) add(r.y);
    add(to);
    return rings;
}

// Draws the seat of the trousers, the top and the neck, and leaves the top's hull in chest_. It
// asks SkirtRing how wide the skirt will be, but needs nothing that Skirt draws, so it may run
// before it.
void Tailor::Torso() {
    if (c_.hem > 0.84f && !Onesie() && c_.skirtHem <= 0) // trousers up to the waist, closed below
        Part(m_, SeatSkin, [&] {
            const float wide = Fat(0.9f),
                        cloth = LegAir(); // as wide as the legs that come out of it
            // Under a top that covers it the seat lies 1 cm inside the body's measures. With a hem
            // above 0.95 it is seen, and lies outside with 0.4 of the legs' cloth.
            auto pelvis =
                TorsoRings(c_.hem > 0.95f ? 0.001f + 0.4f * cloth : -0.010f, 0.93f, 1.04f);
            pelvis.insert(pelvis.begin(),
                          {FlatRing({0, 0.780f, -0.030f}, 0.050f * wide, 0.020f * wide),
                           FlatRing({0, 0.804f, -0.022f}, 0.110f * wide + 0.5f * cloth,
                                    0.038f * wide + 0.7f * cloth),
                           FlatRing({0, 0.870f, -0.003f}, 0.138f * wide + 0.8f * cloth,
                                    0.068f * wide + 0.8f * cloth, 0, 0.3f)});
            const size_t first = m_.vertices.size();
            m_.Ink(LegColor()).Loft(pelvis, Sides(10), true);
            ShadeAsHips(first);
        });

    Part(m_, onBody_, [&] {
        chest_.rings = TorsoRings(Air(), Onesie() ? 0.82f : std::max(c_.hem, 0.80f), 1.420f);
        for (Ring& r : chest_.rings) {
            const float low = Ramp(1.05f, 0.98f, r.c.y);
            if (Onesie()) continue;
            if (IsOverSkirt()) {
                // A top that hangs over the skirt takes the skirt's width plus 17 mm, blended in
                // from 1.05 down to 0.98. Its own width would let a flared skirt come through.
                const Ring s = SkirtRing(r.c.y);
                r.u.x = Blend(r.u.x, s.u.x + 0.017f, low);
                r.v.z = Blend(r.v.z, s.v.z + 0.017f, low);
            } else if (c_.skirtHem > 0 || c_.hem > 0.95f)
                r.u *= 1 - 0.12f * low, r.v *= 1 - 0.12f * low; // tucked in
            else
                r.u *= 1 + 0.25f * c_.loose * Ramp(1.0f, 0.85f, r.c.y),
                    r.v *= 1 + 0.25f * c_.loose * Ramp(1.0f, 0.85f, r.c.y);
        }
        // From here on the drawn rings are a copy. chest_ keeps its lower rows, so that details
        // still find a place below the cut and ChestRing can work out the ring at 1 m, however
        // much has been erased from top.
        std::vector<Ring> top = chest_.rings;
        if (c_.skirtHem > 0 && !IsOverSkirt()) { // no longer than needed, or it looks out behind
            constexpr float kEnd = 1;            // below, legs lift it with the skirt
            std::erase_if(top, [](const Ring& r) { return r.c.y <= kEnd; });
            top.insert(top.begin(), ChestRing(kEnd));
        }
        // A ring of half the width goes in below the first one. A onesie's lies deeper, at 0.755,
        // with 0.5 * 0.62 = 0.31 of the width, which rounds it off. Elsewhere the old first ring
        // is creased, and that has to happen before the insertion moves it.
        Ring under = top.front(); // closed round the hips: who bends over lets nobody see through
        under.u *= 0.5f;
        under.v *= 0.5f;
        if (Onesie()) { // round below, the legs come out of it
            under.c.y = 0.755f;
            under.u *= 0.62f;
            under.v *= 0.62f;
        } else
            top.front().crease = true;
        top.insert(top.begin(), under);
        m_.Ink(colors_(c_.top), c_.top.surface).Loft(top, Sides(12), ShortSkirt());

        const Ring neck[] = {FlatRing({0, 1.395f, -0.002f}, 0.052f, 0.050f),
                             FlatRing({0, 1.43f, 0}, 0.043f, 0.044f),
                             FlatRing({0, 1.49f, 0.004f}, 0.040f, 0.042f)};
        m_.Ink(colors_.dyes[Tint::Skin], Surface::Satin).Loft(neck, Sides(7));
    });
}

// Each leg is one loft from the hip down, with trousers or hidden cloth, skin, sock and boot as
// its layers, and a shoe set over its end. layer and steps have to name the same borders: a border
// without its step would be smeared over the stretch between two rows.
void Tailor::Legs() {
    const float bottom = TrouserEnd();
    const float sockTop = 0.07f + c_.sock, cloth = LegAir();
    const Color under = LegColor(), skin = colors_.dyes[Tint::Skin];
    auto layer = [&](float y) -> Layer {
        // The order of the questions is the order of the layers: a boot covers whatever is in it,
        // and widens by 0.4 of the trousers' cloth where they reach into it.
        if (y < c_.boot) return {0.010f + (bottom < y ? 0.4f * cloth : 0), colors_(c_.shoes)};
        if (y > bottom && c_.skirtHem > 0)
            return {cloth - (LongSkirt() ? 0.025f * Ramp(0.28f, 0.40f, y)
                                         : 0.016f * Ramp(0.60f, 0.80f, y)),
                    under};
        // The cloth thins out to nothing at 0.92, where the seat takes over.
        if (y > bottom) return {cloth * Ramp(0.92f, 0.80f, y), under};
        return y < sockTop ? Layer{0.002f, colors_(c_.socks)} : Layer{0, skin};
    };
    std::vector<float> rows{0.97f, 0.92f, 0.86f, 0.70f, 0.535f, 0.48f, 0.425f, 0.30f, 0.07f};
    // Takes off 0.97 and 0.92, so it has to run while the list still starts with them.
    if (c_.skirtHem > 0) rows.erase(rows.begin(), rows.begin() + 2); // the seat is the skirt's
    if (LongSkirt()) rows = {0.40f, 0.30f, 0.07f}; // no knees that could poke through
    if (bottom < 0.2f) std::erase(rows, 0.30f);
    std::vector<float> steps;
    // A border is a step only where it can be seen: the trousers' end above the boot, the sock's
    // top between boot and trousers. Trousers that end at 0.075 get no step; their edge is made
    // below.
    if (c_.boot < bottom && bottom > 0.08f) steps.push_back(bottom);
    if (c_.boot > 0.08f) steps.push_back(c_.boot);
    if (sockTop < bottom && sockTop > c_.boot) steps.push_back(sockTop);
    for (float s : {-1.f, 1.f})
        Part(m_, LegSkin, [&] {
            const size_t first = m_.vertices.size();
            auto ring = [&](float y, float extra, Color color) {
                return LegRing(s, y, extra, color);
            };
            std::vector<Ring> rings = Layered(rows, steps, ring, layer);
            // The last ring is replaced by one at 0.075 as wide as the cloth, which wide flares by
            // another 1 cm, and a second at the same height draws in to 1 mm off the skin.
            if (bottom <= 0.08f && c_.boot < 0.08f) { // long trousers end in an edge above the shoe
                rings.back() = ring(0.075f, cloth + 0.010f * c_.wide, under);
                rings.push_back(ring(0.075f, 0.001f, colors_(c_.socks)));
                rings.back().crease = true;
            }
            Limb(rings, Sides(7), ShortSkirt());
            ShadeAsHips(first);

            // With thick at 0.020 nothing is raised; 0.05 lifts the second and third ring to 0.05
            // and 0.09. The top ring stays at 0.100, so thick has to stay below 0.06 for the rings
            // to keep their order.
            const float cx = s * 0.088f, up = c_.thick - 0.020f,
                        fat = 0.012f * c_.plump; // a stack of foot-shaped rings
            const Color shoe = colors_(c_.shoes);
            Ring foot[] = {
                FlatRing({cx, 0.000f, 0.040f}, 0.047f + fat, 0.124f + fat, colors_(c_.sole), 0.15f),
                FlatRing({cx, 0.020f + up, 0.041f}, 0.050f + fat, 0.128f + fat, shoe, 0.15f),
                FlatRing({cx, 0.060f + up, 0.026f}, 0.045f + fat, 0.098f + fat, 0, 0.1f),
                FlatRing({cx, 0.100f, -0.004f}, 0.040f + fat, 0.046f + fat)};
            foot[1].crease = true;
            m_.Ink(shoe, Surface::Satin).Loft(foot, Sides(8), true);
        });
}

void Tailor::Arms() {
    // From 0.16 at sleeve 0 to 0.655 at 1. Strew and Cuff repeat this blend and have to change
    // with it.
    const float end = Blend(0.16f, 0.655f, c_.sleeve); // where the sleeve ends
    const Color cloth = colors_(c_.sleeves), skin = colors_.dyes[Tint::Skin],
                hand = colors_(c_.hands);
    for (float s : {-1.f, 1.f})
        Part(m_, ArmSkin, [&] {
            auto layer = [&](float x) -> Layer {
                return x < end && c_.sleeve > 0 ? Layer{Air(), cloth}
                                                : Layer{0, x > 0.62f ? hand : skin};
            };
            auto ring = [&](float x, float extra, Color color) {
                // Cloth is known by its extra, 4 mm or more, and skin by 0, so only the sleeve
                // widens. The puff is full at 0.18 and fades towards the sleeve's end or 0.30,
                // whichever is further out.
                const float bell = extra > 0.003f ? c_.bell * 0.075f * Ramp(0.25f, 0.65f, x) : 0;
                const float puff = extra > 0.003f ? c_.puff * 0.045f * Ramp(0.11f, 0.18f, x) *
                                                        Ramp(std::max(0.30f, end), 0.19f, x)
                                                  : 0;
                Ring r = ArmRing(s, x, extra + puff, bell, color);
                r.c.y += puff * 0.35f;
                return r;
            };
            // Layered drops steps within 1 cm of the last row, 0.66, so the step of a long sleeve
            // is held at 0.648. The row at 0.66 then goes, being 12 mm away, and the loft ends
            // there, just past the start of the palm at 0.645.
            std::vector<Ring> rings =
                Layered({0.090f, 0.125f, 0.152f, 0.180f, 0.24f, 0.375f, 0.42f, 0.465f, 0.66f},
                        {std::min(end, 0.648f)}, ring, layer);
            for (size_t i = 1; i < rings.size(); ++i) // the sleeve's edge
                if (rings[i].crease) {
                    // The creased ring lies on the skin; the one before it is the sleeve's rim at
                    // the same place, so that one gets the edge's colour and 6 percent more width.
                    // A belled sleeve shows a dark inside there instead of the trim.
                    rings[i - 1].color = c_.bell > 0 ? Darker(cloth, 0.35f) : colors_(Edge());
                    rings[i - 1].u *= 1.06f;
                    rings[i - 1].v *= 1.06f;
                }
            Limb(rings, Sides(6));

            const float y = 1.37f, fat = 0.006f * c_.plump; // a mitten with a thumb, palm down
            const Ring palm[] = {
                {{s * 0.645f, y, 0}, {0, 0, 0.023f + fat}, {0, 0.020f + fat, 0}},
                {{s * 0.680f, y - 0.001f, 0.002f}, {0, 0, 0.034f + fat}, {0, 0.021f + fat, 0}},
                {{s * 0.735f, y - 0.005f, 0}, {0, 0, 0.039f + fat}, {0, 0.020f + fat, 0}},
                {{s * 0.786f, y - 0.013f, -0.002f}, {0, 0, 0.032f + fat}, {0, 0.014f + fat, 0}},
                {{s * 0.806f, y - 0.018f, -0.003f}, {0, 0, 0.010f}, {0, 0.002f, 0}}};
            m_.Ink(hand, Surface::Satin);
            if (b_.detail)
                m_.Loft(palm, Sides(6));
            else
                m_.Loft(std::array{palm[0], palm[2], palm[4]}, 4);
            const Ring thumb[] = {
                {{s * 0.670f, y - 0.004f, 0.018f}, {0.012f, 0, 0}, {0, 0.013f, 0}},
                {{s * 0.700f, y - 0.008f, 0.045f}, {0.012f, 0, 0.006f}, {0, 0.012f, 0}},
                {{s * 0.722f, y - 0.011f, 0.058f}, {0.001f, 0, 0}, {0, 0.001f, 0}}};
            if (b_.detail == 2) m_.Loft(thumb, 4);
        });
    // Has to come before the bag is drawn, as onSleeve_ looks up its weights in the curtains that
    // this fills.
    if (c_.hang > 0) HangSleeves(end);
    if (c_.hang > 0) // the bag below a kimono's sleeve
        for (float s : {-1.f, 1.f})
            Part(m_, onSleeve_, [&] {
                auto ring = [&](float y, float x0, float x1, float z) {
                    return Ring{
                        {s * (x0 + x1) / 2, y, 0}, {(x1 - x0) / 2, 0, 0}, {0, 0, z}, 0, 0.7f};
                };
                // The heights fall from ring to ring only if hang is more than 0.17, since the
                // third lies at 1.20 and the fourth at 1.37 - hang. The sleeve has to end beyond
                // 0.45, or the lowest ring has no width.
                const Ring bag[] = {ring(1.355f, 0.41f, end, 0.036f),
                                    ring(1.32f, 0.405f, end + 0.004f, 0.034f),
                                    ring(1.20f, 0.40f, end + 0.004f, 0.020f),
                                    ring(1.37f - c_.hang, 0.41f, end, 0.016f),
                                    ring(1.355f - c_.hang, 0.43f, end - 0.02f, 0.010f)};
                m_.Ink(cloth).Loft(bag, 8, false, true);
            });
}

// The body's ring near this height, plus a flare that grows downwards. Below 0.90 the measures at
// 0.90 are kept, so a long skirt does not follow the widening lower rows of the trunk's table.
Ring Tailor::SkirtRing(float y) const {
    const Ring body =
        TorsoRings(0.012f + 0.016f * c_.loose, std::max(y - 0.005f, 0.90f), std::max(y, 0.905f))[0];
    const float length = Waist() - c_.skirtHem, t = std::clamp((Waist() - y) / length, 0.f, 1.f);
    // With the waist at 1.05 and the hem at 0.55 a flare of 1 adds 0.105 at the hem. Halfway down
    // round 0 gives half of that, 0.0525, and round 1 gives 0.074: the root lets it open earlier.
    // The hem has to lie below the waist, as the length is a divisor.
    const float out = 0.21f * c_.flare * length * std::pow(t, 1 - 0.5f * c_.round);
    return FlatRing({0, y, 0.004f}, body.u.x + out, body.v.z + out);
}

// Their joints lie where the thighs begin to carry the cloth, where they do so alone, and below the
// knees. Those in front lie on the thighs.
void Tailor::HangSkirt() {
    if (!b_.detail || c_.skirtHem <= 0) return;
    const float hem = c_.skirtHem;
    std::vector<float> rows{1.01f, 0.80f, hem};
    if (CoversKnees()) rows.insert(rows.end() - 1, 0.40f);
    for (const float angle : {-155.f, -90.f, -30.f, 0.f, 30.f, 90.f, 155.f, 180.f}) {
        const bool isBehind = std::abs(angle) > 90; // who sits does so on a thin layer
        Drape drape{DrapeKind::Skirt, Hips, angle};
        // Starts from the thigh's radius and some cloth. The loop lowers it to the least distance
        // that a joint below the waist has from the leg's axis, so it does not exceed the room
        // that there is in the T-pose.
        drape.offLegs = LegRadius(rows[1]) + (isBehind ? 0.04f : 0.05f);
        for (const float y : rows) {
            const Ring ring = SkirtRing(y);
            const Vec3 out{ring.u.x * std::sin(Rad(angle)), 0, ring.v.z * std::cos(Rad(angle))};
            drape.strand.joints.push_back(ring.c + out);
            if (y < rows[0])
                drape.offLegs =
                    std::min(drape.offLegs, std::hypot(std::abs(out.x) - LegX(y), out.z));
        }
        skirt_.Hang(angle, std::move(drape));
    }
    // The angles rise from -155 to 180; the full circle joins the last strand to the first over
    // the 25 degrees that are left.
    skirt_.Close(360);
}

void Tailor::HangSleeves(float end) {
    if (!b_.detail) return;
    for (const float side : {-1.f, 1.f}) {
        // The middle of the bag, which begins at 0.41. Strand and bag share their lower end, 1.355
        // - hang, and the key 0 is the one under which onSleeve_ asks.
        const float x = side * (0.41f + end) / 2;
        const Vec3 path[] = {{x, 1.32f, 0}, {x, 1.355f - c_.hang, 0}};
        Drape drape{DrapeKind::Sleeve, Chest, 90 * side, Strand::Along(path, 1)};
        drape.offLegs = 0.13f; // with a skirt on them
        sleeves_[side > 0].Hang(0, std::move(drape));
    }
}

void Tailor::HangCape(float top, float bottom, float wide) {
    if (!b_.detail) return;
    const float high = std::min(top, 1.30f);
    // The keys are shares of the half-width, as Cape asks with x / wide. The strand in the centre
    // ends 16 cm behind the middle of the body, those at 0.9 end 0.16 - 0.07 * 0.81 = 10 cm behind
    // it, so the cape curves round the back.
    for (const float across : {-0.9f, 0.f, 0.9f}) {
        const float back = 0.16f - 0.07f * across * across;
        const Vec3 path[] = {{across * wide * 0.7f, high, -back * 0.7f},
                             {across * wide, bottom, -back}};
        Drape drape{DrapeKind::Cape, Chest, 180, Strand::Along(path, 2)};
        drape.offLegs = 0.08f; // who gets up from the ground kicks it
        cape_.Hang(across, std::move(drape));
    }
}

// An apron over trousers lies on both thighs, as a skirt's front does. Lines: y, and x at both ends.
std::function<Skin(Vec3)> Tailor::OnApron(std::span<const Vec3> lines, float lift) {
    if (!b_.detail) return SkirtSkin;
    // In a line x is the height, y and z are the two ends across. The last line's z serves as
    // half-width and later as a divisor, so it must not be 0; the keys from -1 to 1 take the apron
    // to lie evenly about the middle.
    const float top = lines.front().x, hem = lines.back().x, wide = lines.back().z;
    Curtain apron{drapes, SkirtSkin};
    for (const float across : {-1.f, -0.57f, 0.f, 0.57f, 1.f}) {
        Drape drape{DrapeKind::Apron, Hips, 0};
        drape.offLegs = LegRadius(0.80f) + LegAir() + 0.03f;
        for (const float y : {std::min(top, 1.01f), 0.80f, hem})
            drape.strand.joints.push_back(lap_.At(across * wide, y, lift, false).pos);
        apron.Hang(across, std::move(drape));
    }
    // The curtain is copied into the function, since the local one ends here.
    return [apron, wide](Vec3 p) { return apron.SkinAt(p.x / wide, p); };
}

std::function<Skin(Vec3)> Tailor::OnLoose(Drape drape, Curtain::AtRest atRest) {
    if (!b_.detail) return atRest;
    // A strand that starts within 5 cm of either end of the one hung last goes on from it. Two
    // ends that leave the same knot therefore share their joints, and nothing new is hung for the
    // second.
    const auto isOnLast = [&] {
        const std::vector<Vec3>&last = drapes.back().strand.joints, &next = drape.strand.joints;
        return std::min(Distance(last.back(), next.front()), Distance(last.front(), next.front())) <
               0.05f;
    };
    const bool goesOn = !loose_.empty() && isOnLast();
    if (!goesOn) loose_.emplace_back(drapes, atRest).Hang(0, std::move(drape));
    // A copy, because loose_ may move its curtains when it grows.
    return [curtain = loose_.back()](Vec3 p) { return curtain.SkinAt(0, p); };
}

void Tailor::Skirt() {
    lap_.rings.clear();
    if (c_.skirtHem <= 0) { // an apron's lower half lies over the thighs
        // Nothing is drawn here: this is a bare hull 3 cm or more off the body, so that details
        // laid on a skirt have a place without one.
        lap_.rings = TorsoRings(0.030f + 0.016f * c_.loose, 0.50f, 1.05f);
        return;
    }
    for (float t : {1.f, 0.7f, 0.4f, 0.15f, 0.f})
        lap_.rings.push_back(SkirtRing(Blend(Waist(), c_.skirtHem, t)));
    const Color cloth = colors_(c_.skirt), frill = colors_(c_.frill);
    // With the waist at 1.05, a top down to 0.90 and the hem at 0.55 this is 0.15 / 0.5 = 0.3 of
    // the skirt's length.
    const float covered =
        IsOverSkirt() ? (Waist() - c_.hem) / (Waist() - c_.skirtHem) : 0; // by the top
    Part(k_, onSkirt_, [&] {
        std::vector<Ring> rings;
        auto add = [&](float t, float out = 0) {
            Ring& r = rings.emplace_back(SkirtRing(Blend(Waist(), c_.skirtHem, t)));
            r.u.x += out;
            r.v.z += out;
            r.pleat = c_.pleat * Ramp(0, 0.4f, t);
            if (t < covered) // two layers would cross when a leg lifts them
                r.u *= 0.8f, r.v *= 0.8f;
        };
        const int tiers = int(c_.tiers);
        if (tiers > 0)
            for (int i = 0; i < tiers; ++i) { // each a short skirt over the next, with a light edge
                const float from = float(i) / float(tiers), to = float(i + 1) / float(tiers),
                            edge = 0.04f / (Waist() - c_.skirtHem);
                // A tier ends 24 mm further out than the next one begins at the same height, so
                // that one comes out from under its edge. Two tiers on a skirt 0.5 long have rings
                // at 0, 0.42 and 0.5, then at 0.5, 0.92 and 1.
                add(from);
                add(to - edge, 0.014f);
                rings.back().color = frill;
                add(to, 0.024f);
                rings.back().crease = true;
                rings.back().color = Darker(cloth, 0.3f);
            }
        else {
            std::vector<float> rows{0, 0.16f, 0.45f};
            // 0.37, 0.58 and 0.79 are also shares at which Strew places its motifs, so change both
            // together: between two rings the loft is straight, and a motif would sink in or
            // float.
            if (print_.points || CoversKnees()) // it bends at the knees, and motifs lie on these
                rows = {0, 0.16f, 0.37f, 0.58f, 0.79f};
            if (covered > 0) {
                // Rows under the top go and two close ones take their place: covered 0.3 turns 0,
                // 0.16, 0.45 into 0.27, 0.30, 0.45. add still narrows the first, the second has
                // the full width, so the skirt opens just at the top's hem.
                std::erase_if(rows, [&](float t) { return t < covered + 0.05f; });
                rows.insert(rows.begin(), {covered - 0.03f, covered});
            }
            for (const float t : rows) add(t);
            if (frill != cloth) {
                add(1 - 0.045f / (Waist() - c_.skirtHem));
                rings.back().crease = true;
                rings.back().color = frill;
            }
            add(1);
        }
        // Pleats get a number of sides that four divides: 20, then 15 cut to 12, then 10 cut to 8.
        const int sides = c_.pleat > 0 ? Sides(20) / 4 * 4 : Sides(14);
        k_.Ink(cloth, c_.skirt.surface).Loft(rings, sides);

        // It is closed around the legs by more of the same cloth: whoever sits, falls or stands on
        // their hands shows nothing else.
        std::array lining{rings.back(), rings.back()};
        // The second ring is narrower and 3 cm higher than the hem, so the two make a shallow
        // funnel that closes the skirt from below.
        lining[1].u *= 0.45f;
        lining[1].v *= 0.45f;
        lining[1].c.y += 0.03f;
        for (Ring& ring : lining) ring.color = 0;
        std::vector<uint32_t>& corners = k_.lists[Mesh::Both];
        const size_t first = corners.size();
        k_.Ink(Darker(cloth, 0.15f)).Loft(lining, sides, false, true);

        // A lap turns some of it over, and folded shins a gown.
        constexpr float kKnee = 0.55f;
        const auto isLow = [&](uint32_t corner) { return k_.vertices[corner].pos.y < kKnee; };
        // Adds a turned copy of each triangle of the lining, and of each one that lies wholly
        // below 0.55, so they are seen from both sides. The end is taken before the loop, so the
        // copies are not turned again.
        for (size_t i = 0, end = corners.size(); i < end; i += 3)
            if (i >= first || std::all_of(&corners[i], &corners[i] + 3, isLow))
                k_.Tri(corners[i], corners[i + 2], corners[i + 1]);
    });
}

// Lays a flat star or polygon on a spot, spanned by two directions at right angles to its normal.
// A normal straight up would give no side direction, so it belongs on cloth that stands more or
// less upright. Shape and colours come from print_, not from the caller.
void Tailor::Motif(Mesh& mesh, const Hull::Spot& s, float size) {
    const Vec3 side = Normalize(Cross(Vec3{0, 1, 0}, s.normal)), up = Cross(s.normal, side);
    const auto lay = [&](float r, float lift, Color color, uint32_t corners, bool star) {
        const uint32_t first = uint32_t(mesh.vertices.size());
        for (uint32_t i = 0; i < corners; ++i) {
            // The quarter turn of 1.57 puts the first corner at the top. Of a star the odd corners
            // are pulled in to inner.
            const float a = 2 * kPi * float(i) / float(corners) + 1.57f,
                        q = star && i % 2 ? r * print_.inner : r;
            mesh.Put(s.pos + s.normal * lift + side * (q * std::cos(a)) + up * (q * std::sin(a)),
                     s.normal, color);
        }
        for (uint32_t i = 1; star && i < corners; i += 2) // its tips
            mesh.Tri(first + i, first + (i + 1) % corners, first + (i + 2) % corners);
        // The tips leave the middle of a star open, and this fan fills it over the inner corners.
        // Five points make 10 corners, hence 5 tips and 3 triangles from corner 1: to 3 and 5, 5
        // and 7, 7 and 9. Other shapes fan out from corner 0.
        for (uint32_t step = star ? 2 : 1, i = step; i + step < corners; i += step)
            mesh.Tri(first + star, first + star + i, first + star + i + step);
    };
    mesh.surface = Surface::Matt;
    const bool star = print_.inner < 1;
    lay(size, 0.0045f, colors_(print_.color), uint32_t(print_.points) * (star ? 2 : 1), star);
    // The heart lies 1.5 mm above the motif, so the two do not flicker through each other.
    if (print_.heart.dye || print_.heart.color != print_.color.color)
        lay(size * 0.34f, 0.0060f, colors_(print_.heart), 4, false);
}

void Tailor::Strew() {
    if (c_.skirtHem <= 0)
        Part(m_, LegSkin, [&] { // pyjamas
            int row = 0;
            for (float y = 0.20f; y < 0.80f; y += 0.17f, ++row)
                for (float s : {-1.f, 1.f}) {
                    const Ring r = LegRing(s, y, LegAir());
                    for (int i : {0, 1}) {
                        const float a = (row % 2 ? 0.5f : -0.2f) + kPi * float(i);
                        const Vec3 out{s * std::sin(a + 0.4f), 0, std::cos(a + 0.4f)};
                        Motif(m_, {r.c + Vec3{out.x * std::abs(r.u.x), 0, out.z * r.v.z}, out},
                              print_.size * 0.7f);
                    }
                }
        });
    if (c_.skirtHem > 0)
        Part(k_, onSkirt_, [&] {
            bool isOdd = true;
            for (const float t : {0.92f, 0.79f, 0.58f, 0.37f}) {
                const float y = Blend(Waist(), c_.skirtHem, t);
                // The ring 2 cm higher gives the slope: where the skirt widens downwards, the
                // normals tilt up by as much.
                const Ring r = SkirtRing(y), above = SkirtRing(y + 0.02f);
                const float slope = (r.u.x - above.u.x) / 0.02f;
                for (int i = 0; i < 4; ++i) {
                    const float a = kPi / 2 * (float(i) + (isOdd ? 0.5f : 0.1f)) + 0.6f;
                    // Divided by the half-axes this is the normal of the ellipse; the plain
                    // direction would lean off the cloth, as the skirt is wider than deep.
                    const Vec3 out = Normalize(Vec3{std::cos(a) / r.u.x, 0, std::sin(a) / r.v.z});
                    Motif(k_,
                          {r.c + r.u * std::cos(a) + r.v * std::sin(a),
                           Normalize(out + Vec3{0, slope, 0})},
                          print_.size * (i % 2 ? 0.8f : 1.1f));
                }
                isOdd = !isOdd;
            }
        });
    Part(m_, TorsoSkin, [&] {
        // z is no place here: 0 means the front, 1 the back.
        for (Vec3 q : {Vec3{0.075f, 1.29f, 0}, Vec3{-0.02f, 1.20f, 0}, Vec3{-0.06f, 1.31f, 1},
                       Vec3{0.06f, 1.24f, 1}})
            Motif(m_, chest_.At(q.x, q.y, 0, q.z > 0), print_.size * 0.75f);
    });
    if (c_.hang <= 0) return;
    Part(m_, onSleeve_, [&] {
        const float end = Blend(0.16f, 0.655f, c_.sleeve);
        for (float s : {-1.f, 1.f})
            for (float z : {-1.f, 1.f})
                for (int i : {0, 1}) {
                    // A bag shorter than 0.3 gets the lower motif alone.
                    if (!i && c_.hang < 0.3f) continue;
                    const float t = i ? 0.72f : 0.36f, deep = Blend(0.022f, 0.019f, t);
                    Motif(m_,
                          {{s * (0.41f + (end - 0.41f) * (i ? 0.36f : 0.66f)), 1.36f - c_.hang * t,
                            z * deep},
                           {0, 0, z}},
                          print_.size * (i ? 1.1f : 0.8f));
                }
    });
}

// Where the way from one line of a patch to the next must bend: with the body below it, and often
// enough to follow the limbs.
std::vector<float> Tailor::CutsBetween(Vec3 last, Vec3 next, const Hull& hull, bool skirt) {
    // Shares of the way, rising and ending in 1, so next itself is among the lines. For a patch's
    // first line last and next are the same: the division gives infinity or NaN, which passes
    // neither test, and the result is just 1.
    std::vector<float> cuts;
    for (const Ring& ring : hull.rings)
        if (const float t = (ring.c.y - last.x) / (next.x - last.x); t > 0.06f && t < 0.94f)
            cuts.push_back(t);
    const float slant = std::max(std::abs(next.y - last.y), std::abs(next.z - last.z)),
                drop = skirt ? 0 : std::abs(next.x - last.x);
    // Steps are about 6 cm across or 15 cm down; the 0.2 lets a little more pass without another
    // one. A drop of 0.40 gives 2.67 - 0.2, hence 3 steps, while one of 0.17 stays whole. On a
    // skirt the drop adds no steps, as its rings make the cuts.
    const int steps = std::max(1, int(std::ceil(std::max(slant / 0.062f, drop / 0.15f) - 0.2f)));
    for (int i = 1; i < steps; ++i) {
        const float t = float(i) / float(steps);
        // An even cut closer than 0.6 of a step to one from a ring is left out, or two rows would
        // lie almost on each other.
        if (std::ranges::none_of(cuts, [&](float c) { return std::abs(c - t) * steps < 0.6f; }))
            cuts.push_back(t);
    }
    std::ranges::sort(cuts);
    cuts.push_back(1);
    return cuts;
}

// A share of the way from one x to another, as somebody walks who goes round the body: what bends
// with it has its columns closer together at the sides.
static float Round(const Hull& hull, float y, float from, float to, float share) {
    // Above the last ring or below the first, both neighbours are the same one, and the 1e-5 keeps
    // the division from being by zero. The hull needs at least one ring.
    const auto high = std::ranges::find_if(hull.rings, [&](const Ring& r) { return r.c.y > y; });
    const Ring& above = high == hull.rings.end() ? hull.rings.back() : *high;
    const Ring& below = high == hull.rings.begin() ? above : *std::prev(high);
    const float t = std::clamp((y - below.c.y) / std::max(above.c.y - below.c.y, 1e-5f), 0.f, 1.f),
                wide = std::max(Blend(below.u.x, above.u.x, t), 1e-5f);
    const auto angle = [&](float x) { return std::asin(std::clamp(x / wide, -1.f, 1.f)); };
    const float first = angle(from), last = angle(to);
    if (last - first < 1e-3f) return Blend(from, to, share);
    // Equal steps of angle, not of x: on a ring of half-width 0.1, a quarter of the way from -0.1
    // to 0.1 is at -45 degrees, so at -0.071 and not at -0.05. Angles that hardly differ were sent
    // off before, as this would be close to 0 / 0.
    const float way = (std::sin(Blend(first, last, share)) - std::sin(first)) /
                      (std::sin(last) - std::sin(first));
    return Blend(from, to, way);
}

// patch y x0 x1, y x0 x1 ... from the top; back; over the skirt; lift; columns
void Tailor::Patch(const Piece& p) {
    const bool back = p.Has("back"), skirt = p.Has("skirt");
    // Of the piece's placement just the shift and the mirroring count. A mirrored patch swaps its
    // two ends, which is why they are sorted again before the vertices are put.
    const float flip = p.at[0].x < 0 ? -1.f : 1.f, dx = p.at[3].x, dy = p.at[3].y,
                lift = p.Get("lift", 0.005f);
    const int columns = int(p.Get("columns", 2)), rows = int(p.numbers.size()) / 3;
    const bool isFree = p.Has("swings") || (skirt && c_.skirtHem <= 0); // one sees its back, too
    const Hull& hull = skirt ? lap_ : chest_;
    std::vector<Vec3> lines; // y, x0, x1
    for (int r = 0; r < rows; ++r) {
        const Vec3 next{p.numbers[size_t(r * 3)] + dy, p.numbers[size_t(r * 3 + 1)] * flip + dx,
                        p.numbers[size_t(r * 3 + 2)] * flip + dx};
        const Vec3 last = lines.empty() ? next : lines.back();
        for (const float t : CutsBetween(last, next, hull, skirt))
            lines.push_back(Blend(last, next, t));
    }
    // The weights are chosen before anything is drawn: a swinging end gets a curtain of its own,
    // an apron without a skirt hangs on the thighs, the rest goes with skirt or body.
    std::function<Skin(Vec3)> on = On(skirt);
    if (p.Has("swings")) {
        const auto middle = [&](Vec3 line) {
            return hull.At((line.y + line.z) / 2, line.x, lift, back).pos;
        };
        const Vec3 path[] = {middle(lines.front()), middle(lines.back())};
        const size_t bones = Distance(path[0], path[1]) > 0.1f ? 2 : 1;
        on = OnLoose({DrapeKind::Scarf, Chest, back ? 180.f : 0.f, Strand::Along(path, bones)},
                     TorsoSkin);
    } else if (skirt && !back && c_.skirtHem <= 0)
        on = OnApron(lines, lift);
    Part(m_, on, [&] {
        m_.Ink(colors_(p.TintAt(0)), p.TintAt(0).surface);
        const uint32_t first = uint32_t(m_.vertices.size()), n = uint32_t(columns + 1);
        for (uint32_t r = 0; r < lines.size(); ++r) {
            const float x0 = std::min(lines[r].y, lines[r].z),
                        x1 = std::max(lines[r].y, lines[r].z);
            for (int i = 0; i <= columns; ++i) {
                const float x = Round(hull, lines[r].x, x0, x1, float(i) / float(columns));
                const auto s = hull.At(x, lines[r].x, lift, back);
                m_.Put(s.pos, s.normal, m_.color);
            }
            for (uint32_t i = 0; r && i + 1 < n; ++i) {
                const uint32_t a = first + (r - 1) * n + i, q = a + n;
                const auto out = [&](uint32_t from, uint32_t to) {
                    const float z = m_.vertices[from].pos.z + m_.vertices[to].pos.z;
                    return back ? -z : z;
                };
                // Folded the other way it would cut into the body.
                const bool isFolded = out(a + 1, q) > out(a, q + 1);
                const std::array corners = isFolded ? std::array{a, q, a + 1, a + 1, q, q + 1}
                                                    : std::array{a, q, q + 1, a, q + 1, a + 1};
                for (size_t k = 0; k < corners.size(); k += 3) {
                    // The winding decides from which side a triangle is seen. Cloth that lies on
                    // the body needs just its outer side, free cloth gets both.
                    if (isFree || !back) m_.Tri(corners[k], corners[k + 1], corners[k + 2]);
                    if (isFree || back) m_.Tri(corners[k], corners[k + 2], corners[k + 1]);
                }
            }
        }
    });
}

void Tailor::Dot(const Piece& p) { // dot x y radius
    const float x = p.Arg(0), y = p.Arg(1), r = p.Arg(2);
    Piece q = p;
    // A hexagon as three lines of a patch: r wide at y + r and y - r, twice that at y. With x 0
    // and a radius of 0.01 they go from -0.005 to 0.005, from -0.01 to 0.01, and from -0.005 to
    // 0.005 again.
    q.numbers = {y + r, x - r * 0.5f, x + r * 0.5f, y,           x - r,
                 x + r, y - r,        x - r * 0.5f, x + r * 0.5f};
    // 2 mm more than a patch has by default, so a dot on a patch lies above it.
    if (!q.Has("lift")) q.options.push_back({"lift", {0.007f}});
    Patch(q);
}

void Tailor::Star(const Piece& p) { // star x y radius; inner: 0.4 a star, 0.6 a flower
    // Motif reads from print_, so the star's own shape and colours are put there for one call and
    // the pattern comes back afterwards. With a single tint the heart is like the rest.
    const Print was = print_;
    print_ = {int(p.Get("points", 5)), p.Get("inner", 0.42f), 0, p.TintAt(0),
              p.TintAt(1, p.TintAt(0))};
    const bool skirt = p.Has("skirt");
    Part(m_, On(skirt), [&] {
        Motif(m_,
              (skirt ? lap_ : chest_).At(p.Arg(0), p.Arg(1), p.Get("lift", 0.004f), p.Has("back")),
              p.Arg(2));
    });
    print_ = was;
}

Ring Tailor::ChestRing(float y) const {
    // Above or below the hull the half-axes of its end ring hold. It needs chest_ with at least
    // two rings, so nothing may ask before Torso has filled it.
    size_t i = 1;
    while (i + 1 < chest_.rings.size() && chest_.rings[i].c.y < y) ++i;
    const Ring &lo = chest_.rings[i - 1], &hi = chest_.rings[i];
    const float t = std::clamp((y - lo.c.y) / (hi.c.y - lo.c.y), 0.f, 1.f);
    Ring r = lo;
    r.c.y = y;
    r.u = Blend(lo.u, hi.u, t);
    r.v = Blend(lo.v, hi.v, t);
    return r;
}

void Tailor::Sash(
    const Piece& p) { // sash y half-width extra: a band round the body, over the skirt if need be
    const float y = p.Arg(0), half = p.Arg(1), extra = p.Arg(2, 0.010f);
    std::vector<Ring> rings;
    for (float at : {y - half, y, y + half}) {
        if (at == y && half < 0.03f) continue;
        Ring r = ChestRing(at);
        // Below the waist the larger of trunk and skirt counts in each direction, so the band lies
        // outside of both.
        if (c_.skirtHem > 0 && at < Waist()) {
            const Ring s = SkirtRing(at);
            r.u.x = std::max(r.u.x, s.u.x);
            r.v.z = std::max(r.v.z, s.v.z);
        }
        r.u.x += extra;
        r.v.z += extra;
        rings.push_back(r);
    }
    Part(m_, y < 1 ? onBody_ : TorsoSkin, // a belt does not slip
         [&] { m_.Ink(colors_(p.TintAt(0)), p.TintAt(0).surface).Loft(rings, Sides(12)); });
}

void Tailor::Panel(const Piece& p) { // panel degrees: the skirt's front (or back) in another colour
    const float reach = Rad(p.Arg(0)), side = p.Has("back") ? -1.f : 1.f;
    const Color cloth = colors_(c_.skirt), color = colors_(p.TintAt(0));
    // Works on the triangles of the finished skirt, so Skirt has to run before.
    for (size_t i = 0; i < k_.lists[Mesh::Both].size(); i += 3) {
        float lo = kPi, hi = -kPi; // both halves of a square have the same middle
        for (size_t j : {i, i + 1, i + 2}) {
            const Vec3 q = k_.vertices[k_.lists[Mesh::Both][j]].pos;
            const float a = std::atan2(q.x, side * q.z);
            lo = std::min(lo, a);
            hi = std::max(hi, a);
        }
        // A span of more than 2 marks a triangle across the seam at 180 degrees, whose middle
        // would come out near 0. Corners from 0.1 to 0.5 have their middle at 0.3, about 17
        // degrees, and are taken for a panel of 20.
        if (hi - lo > 2 || std::abs(lo + hi) / 2 > reach) continue;
        for (size_t j : {i, i + 1, i + 2}) {
            Vertex v = k_.vertices[k_.lists[Mesh::Both][j]];
            if (v.color != cloth) break; // frills stay
            v.color = color;
            // The corner gets a vertex of its own, or neighbours that share the old one would
            // change colour, too. v is a copy, so it survives when the vertices move in memory.
            k_.lists[Mesh::Both][j] = uint32_t(k_.vertices.size());
            k_.vertices.push_back(v);
        }
    }
}

void Tailor::Cuff(const Piece& p) { // cuff x length extra: a band round both arms
    for (float s : {-1.f, 1.f})
        Part(m_, ArmSkin, [&] {
            // A cuff that begins on the sleeve lies on its cloth, so the sleeve's air is added.
            const float x = p.Arg(0), end = x + p.Arg(1),
                        extra =
                            p.Arg(2, 0.006f) + (x < Blend(0.16f, 0.655f, c_.sleeve) ? Air() : 0);
            std::vector<Ring> r{ArmRing(s, x, extra)};
            for (const float elbow : {0.42f, 0.465f}) // it bends with the arm
                if (elbow > x + 0.01f && elbow < end - 0.01f) r.push_back(ArmRing(s, elbow, extra));
            r.push_back(ArmRing(s, end, extra + p.Get("wide", 0)));
            r.push_back(ArmRing(s, end, 0));
            m_.Ink(colors_(p.TintAt(0)), p.TintAt(0).surface).Loft(r, Sides(6));
        });
}

void Tailor::LegBand(const Piece& p) { // legband y height extra: round both legs
    for (float s : {-1.f, 1.f})
        Part(m_, LegSkin, [&] {
            // Under a skirt LegAir is below 0 and counts as 0 here, so the band keeps its full
            // extra over the leg.
            const float y = p.Arg(0), extra = p.Arg(2, 0.006f) + std::max(LegAir(), 0.f);
            const Ring r[] = {LegRing(s, y + p.Arg(1), extra), LegRing(s, y, extra)};
            m_.Ink(colors_(p.TintAt(0)), p.TintAt(0).surface).Loft(r, Sides(7));
        });
}

void Tailor::Stripe(const Piece& p) { // stripe half-width: down both trouser legs
    const float w = p.Arg(0, 0.011f), bottom = TrouserEnd() + 0.01f;
    for (float s : {-1.f, 1.f})
        Part(m_, LegSkin, [&] {
            m_.Ink(colors_(p.TintAt(0)), p.TintAt(0).surface);
            // Strips of 20 cm follow the changing width of the leg; a rest of 5 cm or less is left
            // out. On long trousers the bottom is 0.085 and the strips run from 0.90 to 0.10.
            for (float y0 = 0.90f; y0 > bottom + 0.05f; y0 -= 0.2f) {
                const float y1 = std::max(y0 - 0.2f, bottom), lift = LegAir() + 0.003f;
                const float x0 = s * (LegX(y0) + LegRadius(y0) + lift),
                            x1 = s * (LegX(y1) + LegRadius(y1) + lift);
                const Vec3 q[4] = {{x0, y0, -w}, {x1, y1, -w}, {x1, y1, w}, {x0, y0, w}};
                if (s > 0)
                    m_.Quad(q[0], q[3], q[2], q[1]);
                else
                    m_.Quad(q[0], q[1], q[2], q[3]);
            }
        });
}

void Tailor::Cape(
    const Piece& p) { // cape top bottom half-width: a sheet behind the back, two-sided
    const float top = p.Arg(0, 1.412f), bottom = p.Arg(1, 0.42f), wide = p.Arg(2, 0.26f),
                shoulders = p.Get("from", 0.125f),
                away = p.Get("away", 0.15f) * std::max(Fat(0.9f), 1.f);
    // The strands have to hang before the sheet is drawn, as its weights are looked up in them.
    HangCape(top, bottom, wide);
    Part(
        m_, [&](Vec3 q) { return cape_.SkinAt(q.x / wide, q); },
        [&] {
            constexpr int N = 5, M = 7;
            for (int face : {0, 1}) {
                const uint32_t first = uint32_t(m_.vertices.size());
                m_.Ink(face ? colors_(p.TintAt(1, p.TintAt(0))) : colors_(p.TintAt(0)),
                       p.TintAt(0).surface);
                if (face && p.tints.size() < 2) m_.color = Darker(m_.color, 0.3f);
                for (int i = 0; i <= N; ++i)
                    for (int j = 0; j <= M; ++j) {
                        // The power sets the rows closer together at the shoulders: the first of
                        // five steps goes 0.2 ^ 1.5 = 0.09 of the way. The folds grow from nothing
                        // at the top to 12 mm at the hem.
                        const float t = std::pow(float(i) / N, 1.5f), u = float(j) / M * 2 - 1,
                                    w = Blend(shoulders, wide, t),
                                    fold = 0.012f * std::sin(u * 9) * t;
                        Vec3 q{u * w, Blend(top, bottom, t),
                               -Blend(0.035f, away, std::sqrt(t)) + 0.07f * u * u * (1 - 0.3f * t) +
                                   fold};
                        // Behind is negative z, so the minimum takes what lies further back: the
                        // cape's own curve, or the back plus a lift that grows from 36 to 56 mm
                        // towards the hips.
                        if (q.y > 0.90f)
                            q.z = std::min(
                                q.z,
                                chest_.At(q.x, q.y, 0.036f + 0.020f * Ramp(1.15f, 0.98f, q.y), true)
                                    .pos.z);                    // over the back
                        if (c_.skirtHem > 0 && q.y < Waist()) { // and over the skirt
                            const Ring r = SkirtRing(q.y);
                            // Takes the skirt's back as an ellipse with 3 cm of room. x is the
                            // share of its half-width; past the side the root is held at 0.
                            const float x = q.x / (r.u.x + 0.03f);
                            q.z = std::min(q.z,
                                           -0.036f - r.v.z * std::sqrt(std::max(1 - x * x, 0.f)));
                        }
                        m_.Put(q + Vec3{0, 0, face ? 0.004f : 0.f},
                               {u * 0.5f, 0.1f, face ? 1.f : -1.f}, m_.color);
                    }
                for (uint32_t i = 0; i < N; ++i)
                    for (uint32_t j = 0; j < M; ++j) {
                        const uint32_t a = first + i * (M + 1) + j, q = a + M + 1;
                        if (face)
                            m_.Tri(a, q, q + 1), m_.Tri(a, q + 1, a + 1);
                        else
                            m_.Tri(a, q + 1, q), m_.Tri(a, a + 1, q + 1);
                    }
            }
        });
}

// A tube hangs along its own path, a bag below the place that it names; others sit on the end of
// the last one. What leads downwards keeps off the body.
std::function<Skin(Vec3)> Tailor::HangShape(const Piece& p, Vec3 somewhere) {
    const auto atHips = [](Vec3) { return Weights({{Hips, 1}}); };
    std::vector<Vec3> path;
    // Skips the first number, then reads points in threes and moves them by the piece's placement.
    for (size_t i = 1; i + 2 < p.numbers.size(); i += 3)
        path.push_back(Apply(p.at, {p.numbers[i], p.numbers[i + 1], p.numbers[i + 2]}));
    // Three numbers after swings say where the piece hangs from; the path then leads from there to
    // its origin. The option is used unchecked, so this is only for pieces that have it.
    if (const std::vector<float>& from = *p.Option("swings"); from.size() == 3)
        path = {{from[0], from[1], from[2]}, p.at[3].Xyz()};
    // Without a path a stub of 1 cm upwards is made at the shape's first vertex. It can go on from
    // the strand before it; on its own it counts as a tail, since it does not lead down.
    if (path.size() < 2) path = {somewhere, somewhere + Vec3{0, 0.01f, 0}};
    const bool isTail = path.back().y >= path.front().y;
    return OnLoose({isTail ? DrapeKind::Tail : DrapeKind::Scarf, Hips,
                    isTail ? 180 : AngleOf(path.back()), Strand::Along(path, isTail ? 2 : 1)},
                   atHips);
}

void Tailor::Shape(const Piece& p) { // anything else, carried by one bone
    struct Carrier {
        std::string_view name;
        int bone;
    }; // of a pair the left one: the side follows from where the shape lies
    // -1 and -2 are no bones: they send each vertex through the weights of the skirt or the body.
    // A piece that names nothing goes on the chest.
    constexpr Carrier carriers[] = {{"", Chest},
                                    {"chest", Chest},
                                    {"hips", Hips},
                                    {"spine", Spine},
                                    {"neck", Neck},
                                    {"head", Head},
                                    {"shoulder", ShoulderL},
                                    {"arm", ArmL},
                                    {"elbow", ElbowL},
                                    {"wrist", WristL},
                                    {"leg", LegL},
                                    {"knee", KneeL},
                                    {"ankle", AnkleL},
                                    {"skirt", -1},
                                    {"body", -2}};
    const auto* carrier = std::find_if(std::begin(carriers), std::end(carriers),
                                       [&](const Carrier& q) { return q.name == p.on; });
    if (carrier == std::end(carriers))
        throw std::runtime_error("there is no bone \"" + p.on + "\"");
    if (carrier->bone == -1 && c_.skirtHem <= 0) // legs would come through
        throw std::runtime_error("there is no skirt that carries the " + p.verb);
    const size_t first = m_.vertices.size();
    DrawShape(m_, p, colors_);
    const bool isOnTorso =
        carrier->bone == Chest || carrier->bone == Spine || carrier->bone == Hips;
    // Stretches the shape as the trunk is stretched, less and less from 1.35 up to 1.42. This
    // comes before the weights, which are taken from the final places.
    for (size_t i = first; isOnTorso && i < m_.vertices.size(); ++i) { // stout or thin
        Vec3& at = m_.vertices[i].pos;
        const float wide = Blend(1, Fat(at.y), Ramp(1.42f, 1.35f, at.y));
        at.x *= wide, at.z *= wide;
    }
    float x = 0;
    for (size_t i = first; i < m_.vertices.size(); ++i) x += m_.vertices[i].pos.x;
    if (p.Has("swings")) {
        const auto on = HangShape(p, m_.vertices[first].pos);
        for (size_t i = first; i < m_.vertices.size(); ++i)
            m_.vertices[i].skin = on(m_.vertices[i].pos);
        return;
    }
    // Adds 1 for the right one of a pair, if the vertices lie more to positive x. The test rests
    // on the order of the enum: what follows ShoulderL comes in pairs, and so do the bones from
    // LegL to AnkleR.
    const int bone = carrier->bone,
              right = bone >= ShoulderL || (bone >= LegL && bone <= AnkleR) ? x > 0 : 0;
    for (size_t i = first; i < m_.vertices.size(); ++i)
        m_.vertices[i].skin = bone == -1   ? onSkirt_(m_.vertices[i].pos)
                              : bone == -2 ? onBody_(m_.vertices[i].pos)
                                           : Weights({{bone + right, 1}});
}

void Tailor::Detail(const Piece& p) {
    using Draw = void (Tailor::*)(const Piece&);
    constexpr std::pair<std::string_view, Draw> verbs[] = {
        {"patch", &Tailor::Patch},     {"dot", &Tailor::Dot},       {"star", &Tailor::Star},
        {"sash", &Tailor::Sash},       {"panel", &Tailor::Panel},   {"cuff", &Tailor::Cuff},
        {"legband", &Tailor::LegBand}, {"stripe", &Tailor::Stripe}, {"cape", &Tailor::Cape}};
    // Shapes are sorted out first, whatever their verb; the table is for the rest, and a verb that
    // is in neither is an error.
    if (p.shape) return Shape(p);
    for (auto [verb, draw] : verbs)
        if (p.verb == verb) return (this->*draw)(p);
    throw std::runtime_error("clothes know no \"" + p.verb + "\"");
}

} // namespace

Clothes Dress(const Body& body, const Cut& cut, std::span<const Piece> details,
              std::span<const Piece> extra, const Print& print, const Palette& colors) {
    Clothes out;
    Tailor t(body, cut, print, colors, out.body, out.skirt);
    t.HangSkirt();
    t.Torso();
    t.Legs();
    t.Arms();
    t.Skirt();
    // Far away there are no details, and as nothing has been hung, the drapes may stay empty.
    if (!body.detail) return out;
    if (print.points) t.Strew();
    for (const Piece& p : details) t.Detail(p);
    // The tailor holds a reference to out.body, so the finished mesh is put aside in out.extra
    // while the second list is drawn into the empty one; the second swap puts both in their
    // places. A panel in that list still colours the one skirt.
    std::swap(out.body, out.extra);
    for (const Piece& p : extra) t.Detail(p);
    std::swap(out.body, out.extra);
    out.drapes = std::move(t.drapes);
    return out;
}

// False means that the verb is none of these and the cut has not changed. An unknown option of a
// known verb throws, by then with the colours already set.
bool SetCut(Cut& cut, const Piece& p) {
    struct Number {
        std::string_view verb, option;
        float Cut::*value;
    };
    constexpr Number numbers[] = {
        {"top", "sleeve", &Cut::sleeve},   {"top", "bell", &Cut::bell},
        {"top", "puff", &Cut::puff},       {"top", "hang", &Cut::hang},
        {"top", "hem", &Cut::hem},         {"top", "loose", &Cut::loose},
        {"top", "plump", &Cut::plump},     {"legs", "long", &Cut::trouser},
        {"legs", "wide", &Cut::wide},      {"skirt", "hem", &Cut::skirtHem},
        {"skirt", "flare", &Cut::flare},   {"skirt", "pleat", &Cut::pleat},
        {"skirt", "round", &Cut::round},   {"skirt", "tiers", &Cut::tiers},
        {"skirt", "joined", &Cut::joined}, {"socks", "high", &Cut::sock},
        {"shoes", "boot", &Cut::boot},     {"shoes", "thick", &Cut::thick}};
    struct Colour {
        std::string_view verb;
        Tint Cut::*value[3];
    }; // a missing colour is like the one before it
    constexpr Colour colours[] = {{"top", {&Cut::top, &Cut::trim, &Cut::sleeves}},
                                  {"legs", {&Cut::legs}},
                                  {"skirt", {&Cut::skirt, &Cut::frill}},
                                  {"socks", {&Cut::socks}},
                                  {"shoes", {&Cut::shoes, &Cut::sole}},
                                  {"gloves", {&Cut::hands}}};
    bool known = false;
    for (const Colour& c : colours) {
        if (c.verb != p.verb) continue;
        known = true;
        // The slots end at the first null, and without tints all colours stay. Two tints on a top
        // give cloth and trim, and the sleeves follow the cloth, not the trim. A sole without a
        // tint keeps what it had.
        for (size_t i = 0; i < 3 && c.value[i] && !p.tints.empty(); ++i) {
            if (i < p.tints.size())
                cut.*c.value[i] = p.tints[i];
            else if (c.value[i] == &Cut::sleeves)
                cut.sleeves = cut.top;
            else if (c.value[i] != &Cut::sole)
                cut.*c.value[i] = p.tints[i - 1];
        }
    }
    if (!known) return false;
    for (const auto& option : p.options) {
        const std::string& word = option.first;
        const std::vector<float>& value = option.second;
        const auto* n = std::find_if(std::begin(numbers), std::end(numbers), [&](const Number& q) {
            return q.verb == p.verb && q.option == word;
        });
        if (n == std::end(numbers)) throw std::runtime_error(p.verb + " knows no \"" + word + "\"");
        // An option without a value means 1.
        cut.*n->value = value.empty() ? 1 : value[0];
    }
    return true;
}

} // namespace art
