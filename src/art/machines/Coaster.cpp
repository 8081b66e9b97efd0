/*
 * Turns a few plan points into a closed roller coaster track and draws the cars that ride it. Line
 * resamples the curve into steps and stores a frame for each, with bank and roll already in it; At
 * and Speed then read these frames by distance in metres. CoasterTrack builds its own Line from
 * the plan and sets rails, ties, lamps, columns and colliders along it. Heights are absolute, with
 * kGround as the foot of the columns and the base for head clearance.
 */
#include "art/machines/Rides.h"

namespace art {

namespace {
constexpr Color kWhite = 0xfdfbf5, kSteel = 0xc9ced8, kDark = 0x3a3e4c;
constexpr float kGround = 7.8f; // the park's plateau

// Equal to "coaster" in the town plan.
constexpr Vec3 kPlan[] = {
    {-199, 9.4f, -44},  {-225, 10, -44},  {-246, 16, -50},    {-262, 27, -74},
    {-264, 36, -110},   {-262, 30, -146}, {-252, 16, -176},   {-236, 10.5f, -200},
    {-208, 13, -214},   {-190, 22, -206}, {-196, 28, -194},   {-214, 24, -198},
    {-232, 15, -212},   {-252, 11, -214}, {-268, 12, -196},   {-270, 13, -150},
    {-270, 12, -90},    {-266, 11, -50},  {-250, 10.5f, -28}, {-220, 10.5f, -22},
    {-190, 10.5f, -24}, {-176, 10, -34},  {-182, 9.4f, -44}};
// The climb passes the same z at x -262 to -264, so Line also tests for x below -268 and rolls
// just the way back at x -270.
constexpr float kRollAt = -146,
                kRollEnd =
                    -98; // z: the stretch of the straight way back on which the track turns over

// Over the meadow the track is as low as chests and heads; in the station one steps over it.
void BarLowTrack(Node& track, const Line& line) {
    // A piece gets a box while its underside, 0.57 m below the rails, is at most 1.9 m above the
    // ground: track up to 7.8 + 1.9 + 0.57 = 10.27 m. The plan's 9.4 m points are barred, those at
    // 10.5 m stay free.
    constexpr float kPiece = 1.5f, kHead = 1.9f, kUnder = 0.57f, kOver = 0.07f, kHalf = 0.62f;
    constexpr Bounds kStation{{-208, kGround, -48}, {-190, kGround + 6, -40}};
    for (float metres = 0; metres < line.Length(); metres += kPiece) {
        const Mat4 at = line.At(metres);
        const Vec3 middle = at[3].Xyz();
        if (middle.y - kUnder > kGround + kHead || kStation.Has(middle)) continue;
        track.colliders.push_back({Collider::Box,
                                   Apply(at, {0, (kOver - kUnder) / 2, 0}),
                                   AnglesOf(RotationOf(at)),
                                   {2 * kHalf, kOver + kUnder, kPiece}});
    }
}

} // namespace

std::span<const Vec3> CoasterPlan() { return kPlan; }

Line::Line(std::span<const Vec3> points) {
    const std::vector<Vec3> fine = Bent(points, 60, true);
    std::vector<Vec3> p; // equal steps
    float due = 0, gone = 0;
    for (size_t i = 0; i < fine.size(); ++i) {
        const Vec3 a = fine[i], b = fine[(i + 1) % fine.size()];
        const float d = Distance(a, b);
        // due carries over from one fine segment to the next, so the spacing stays kStep across
        // their joints. A segment of length zero adds no point, as due is already at or past gone,
        // and the division by d is not reached.
        for (; due < gone + d; due += kStep) p.push_back(Blend(a, b, (due - gone) / d));
        gone += d;
    }
    const int n = int(p.size());
    auto at = [&](int i) { return p[size_t((i + n) % n)]; };
    std::vector<float> lean;
    for (int i = 0; i < n; ++i) { // bank as the speed asks, smoothed over the length of a train
        const Vec3 a = Normalize(at(i) - at(i - 4)), b = Normalize(at(i + 4) - at(i));
        // The signed turn between the headings before and after the point, in radians per metre,
        // with the speed of a fall from 38 m. At a height of 10 m v2 is 549; a curve of 40 m
        // radius then asks for atan(1.4) = 0.95, of which three quarters, 0.71 rad or 41 degrees,
        // are used.
        const float bend = std::atan2(a.z * b.x - a.x * b.z, a.x * b.x + a.z * b.z) / (4 * kStep),
                    v2 = 2 * 9.8f * std::max(38 - p[size_t(i)].y, 2.f);
        lean.push_back(std::clamp(std::atan(v2 * bend / 9.8f) * 0.75f, -1.1f, 1.1f));
    }
    for (int i = 0; i < n; ++i) {
        float bank = 0;
        for (int k = -14; k <= 14; ++k) bank += lean[size_t((i + k + n) % n)] / 29;
        const Vec3 z = Normalize(at(i + 2) - at(i - 2)), side = Normalize(Cross(Vec3{0, 1, 0}, z)),
                   flat = Cross(z, side);
        Vec3 here = p[size_t(i)];
        float roll = 0;
        if (here.x < -268 && here.z > kRollAt && here.z < kRollEnd)
            roll = 2 * kPi * Ramp(kRollAt, kRollEnd, here.z);
        const float q = bank + roll;
        const Vec3 y = flat * std::cos(q) + side * std::sin(q), x = Cross(y, z);
        // The first term turns the track about a point 1.25 m above it, the second lifts the roll
        // by up to 3.2 m. Upside down and without bank the track stands 2.5 + 3.2 = 5.7 m above
        // its line.
        here += (flat - y) * 1.25f +
                flat * (1.6f * (1 - std::cos(roll))); // riders' hearts stay on the line
        place_.push_back(Mat4{Vec4{x, 0}, Vec4{y, 0}, Vec4{z, 0}, Vec4{here, 1}});
        // Has to follow push_back, so that place_[0] exists on the first pass. top_ ends at the
        // distance of the highest place, where Speed changes from the chain to free running.
        if (here.y > place_[size_t(top_ / kStep)][3].y) top_ = kStep * float(i);
    }
}

Mat4 Line::At(float metres) const {
    // Adding n before the second fmod brings negative distances into range too. The frames are
    // blended column by column without renormalizing, which relies on neighbours being a short
    // step apart.
    const float n = float(place_.size()), f = std::fmod(std::fmod(metres / kStep, n) + n, n);
    const size_t i = size_t(f) % place_.size(), j = (i + 1) % place_.size();
    Mat4 m;
    for (int c = 0; c < 4; ++c)
        m[c] = place_[i][c] * (1 - (f - float(i))) + place_[j][c] * (f - float(i));
    return m;
}

float Line::Speed(float metres) const {
    const float gone = std::fmod(metres, Length());
    if (gone < top_) return 5; // the chain
    // At a height of 10 m: sqrt(19.6 * 28) = 23.4, times 0.78 gives 18.3 m/s. The limit of 0.5
    // keeps the root's argument positive even above 38 m, and 4 m/s is the slowest a train gets.
    return std::max(std::sqrt(2 * 9.8f * std::max(38 - At(metres)[3].y, 0.5f)) * 0.78f, 4.f);
}

Model CoasterTrack() {
    const Line line(kPlan);
    Model v;
    Mesh& m = v.Root().plain;
    const int n = int(line.Length() / 1.5f);
    auto at = [&](int i) { return line.At(line.Length() * float(i) / float(n)); };
    std::vector<Vec3> rail[3];
    for (int i = 0; i < n; ++i) {
        const Mat4 q = at(i);
        rail[0].push_back(Apply(q, {-0.55f, 0, 0}));
        rail[1].push_back(Apply(q, {0.55f, 0, 0}));
        rail[2].push_back(Apply(q, {0, -0.42f, 0}));
    }
    for (int k = 0; k < 3; ++k)
        m.Ink(k < 2 ? 0xe8566a : 0xf5c542, Surface::Gloss)
            .Tube(rail[k], k < 2 ? 0.065f : 0.15f, k < 2 ? 5 : 6, -1, true);
    m.Ink(0xf5c542, Surface::Gloss);
    for (int i = 0; i < n; ++i) {
        m.Rod(rail[0][size_t(i)], rail[2][size_t(i)], 0.045f, 0.06f, 3, false);
        m.Rod(rail[1][size_t(i)], rail[2][size_t(i)], 0.045f, 0.06f, 3, false);
    }
    Mesh& lights = NightLights(v, "LightLineYuenchi").Ink(0xffe9b0, Surface::Lamp);
    for (int i = 0; i < n; ++i)
        Bulbs(lights, Apply(at(i), {-1.6f, -0.2f, 0}), Apply(at(i), {1.6f, -0.2f, 0}), 2, 0.2f);
    for (int i = 0; i < n; i += 6) { // columns, where no other track is in the way
        const Vec3 top = rail[2][size_t(i)],
                   across = Normalize(Cross(Vec3{0, 1, 0}, at(i)[2].Xyz()));
        bool clear = true;
        for (int k = 0; k < n; ++k) {
            const Vec3 d = rail[2][size_t(k)] - top;
            // Another stretch of track more than 1.5 m lower and within sqrt(7.5) = 2.7 m sideways
            // rules the column out, as it would stand in that track.
            clear = clear && !(d.y < -1.5f && d.x * d.x + d.z * d.z < 7.5f);
        }
        if (!clear || top.y < kGround + 0.8f) continue;
        const float high = top.y - kGround;
        const bool over = at(i)[1].y < 0.5f; // the train hangs here: a gate around it
        for (float s : kSides) {
            // A gate has its feet 3 m out, a column under 9 m stands straight below the spine, and
            // higher ones are splayed: 2.6 m to each side at 20 m.
            const Vec3 foot =
                           Vec3{top.x, kGround, top.z} + across * (over       ? s * 3
                                                                   : high < 9 ? 0
                                                                              : s * high * 0.13f),
                       head = over ? foot + Vec3{0, high + 0.6f, 0} : top;
            m.Ink(kWhite, Surface::Gloss).Rod(foot, head, high < 9 ? 0.17f : 0.20f, 0.14f, 7, over);
            if (over) m.Rod(head, top, 0.14f, 0.14f, 7, false);
            m.Ink(0xcdc6ba).Box(foot - Vec3{0.35f, 0.1f, 0.35f}, foot + Vec3{0.35f, 0.15f, 0.35f});
            v.Root().Solid({0.4f, std::min(high, 3.f), 0.4f},
                           foot + Vec3{0, std::min(high, 3.f) / 2, 0});
            // Below 9 m both sides have the same foot and head, so a second pass would only double
            // the column and its collider.
            if (!over && high < 9) break;
        }
    }
    BarLowTrack(v.Root(), line);
    return v;
}

// One car; six make a train, 2.9 m apart.
Model CoasterCar(bool first) {
    constexpr float Bench = 0.22f + kLegs;
    Model v;
    Mesh& m = v.Root().plain;
    const Color paint = first ? 0x5cb0ea : 0x7fc4f0;
    m.Ink(kDark, Surface::Satin).Box({-0.50f, 0.08f, -1.15f}, {0.50f, 0.20f, 1.15f});
    for (float x : kSides)
        for (float z : {-0.8f, 0.8f}) {
            m.Ink(kDark).Rod({x * 0.50f, 0.10f, z}, {x * 0.62f, 0.10f, z}, 0.12f, 0.12f, 10);
            m.Rod({x * 0.50f, -0.14f, z}, {x * 0.62f, -0.14f, z}, 0.07f, 0.07f, 8);
            m.Ink(kSteel, Surface::Gloss)
                .Box({x * 0.66f - 0.02f, -0.16f, z - 0.06f}, {x * 0.66f + 0.02f, 0.14f, z + 0.06f});
        }
    m.Ink(paint, Surface::Gloss);
    Hollow(m,
           {{0.16f, 0.62f, 1.16f, 0, 0.6f},
            {0.38f, 0.74f, 1.26f, 0, 0.6f},
            {0.90f, 0.78f, 1.28f, -0.02f, 0.6f}},
           20, 0.06f, 0xe4ecf4);
    // Only the first car has room for it: the nose reaches z 2.18, while the chassis of a car 2.9
    // m ahead already begins at 2.9 - 1.15 = 1.75.
    if (first) { // a friendly dolphin's nose
        Along(m,
              {{0.98f, 0.54f, 0.50f, 0.24f},
               {1.25f, 0.58f, 0.58f, 0.33f},
               {1.62f, 0.60f, 0.42f, 0.27f},
               {1.90f, 0.56f, 0.24f, 0.15f},
               {2.10f, 0.54f, 0.13f, 0.075f},
               {2.18f, 0.54f, 0.04f, 0.03f}},
              14, 0);
        Along(m.Ink(kWhite, Surface::Gloss),
              {{1.2f, 0.40f, 0.44f, 0.16f},
               {1.62f, 0.45f, 0.32f, 0.15f},
               {1.92f, 0.49f, 0.18f, 0.09f},
               {2.08f, 0.51f, 0.08f, 0.04f}},
              12, 0);
        Eyes(m, {0, 0.74f, 1.52f}, 0.36f, 0.075f, 0x2a2c38, {0, 0.2f, 1});
        m.Ink(0xffb8c8, Surface::Gloss);
        for (float s : kSides) m.Ball({s * 0.36f, 0.60f, 1.62f}, {0.05f, 0.04f, 0.07f}, 7, 4);
    }
    m.Ink(0xff9a4a, Surface::Satin)
        .RoundBox({-0.62f, Bench - 0.20f, -0.66f}, {0.62f, Bench, -0.21f}, 0.05f);
    m.RoundBox({-0.62f, Bench - 0.08f, -0.82f}, {0.62f, Bench + 0.40f, -0.64f}, 0.07f);
    for (float s : kSides)
        m.RoundBox({s * 0.32f - 0.18f, Bench + 0.34f, -0.80f},
                   {s * 0.32f + 0.18f, Bench + 0.54f, -0.66f}, 0.06f);
    // The node sits at the hinge and the pipe is drawn around it, so a turn about x swings the bar
    // up. The angle of -55 stands here and in the Moves text below; keep the two equal.
    Node& bar = v.Part("LapBar", {0, Bench + 0.04f, 0.42f}).Note("door", "turn x -55");
    bar.plain.Ink(kDark, Surface::Satin);
    Pipe(bar.plain,
         {{-0.60f, -0.08f, 0}, {-0.60f, 0.18f, -0.28f}, {0.60f, 0.18f, -0.28f}, {0.60f, -0.08f, 0}},
         0.035f, 7);
    v.Part("SitPoints[0]", {0.31f, Bench, -0.40f});
    v.Part("SitPoints[1]", {-0.31f, Bench, -0.40f});
    v.Root().Solid({1.5f, 0.7f, 2.4f}, {0, 0.45f, 0});
    v.Moves("open .6\n  LapBar turn 0 0 0 0  1 -55 0 0\n");
    return v;
}

} // namespace art
