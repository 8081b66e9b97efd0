// What stands by the water: ways out of it, and what gives each shore its character.
#include "art/town/Jobs.h"
#include "art/town/Outdoors.h"

namespace art::town {

namespace {

// Both users wrap the index with % 5, so a change in the number of paints means changing
// BathingHut's caller and CatchFlags too.
constexpr Color kPaints[] = {0xf0685a, 0x5fb7a8, 0xffc23a, 0x5a8fd0, 0xf59bbb};

// Up along a wall that is too high to climb, to a landing whose middle is `top`.
void WaterSteps(Site& s, Vec3 top, float yaw, float surface, float bed) {
    // The flight starts 1.6 under the surface, so that a swimmer can get onto it, and climbs 0.55
    // for each metre forward. With the surface at 24.2 the foot is at 22.6; a top at 28.1 then
    // gives a rise of 5.5 and a run of 10. The start lies 11 behind the top, because the landing
    // is 2 deep and `top` is its middle.
    constexpr float kHalf = 1, kSlope = 0.55f;
    constexpr int kProps = 6;
    const float foot = surface - 1.6f, rise = top.y - foot, run = rise / kSlope;
    const Vec3 start = Away({top.x, foot, top.z}, yaw, -run - kHalf);
    Steps(s, start, yaw, 2 * kHalf, run, rise, 0xd6cfc0);
    Mesh& m = s.Open(top.x, top.z).mesh[Solid].Ink(0xcbc3b2);
    // The frame turns with the flight but stays at height 0, so the y values below are heights of
    // the world while z counts along the run.
    m.frame = Move({start.x, 0, start.z}) * Turn(yaw);
    // One centimetre narrower than the flight, which keeps its sides off the planes of the steps'
    // sides.
    m.Box({0.01f - kHalf, bed - 0.2f, 0.01f}, {kHalf - 0.01f, foot - 0.3f, run - 0.01f});
    m.Box({-kHalf, bed - 0.2f, run}, {kHalf, top.y, run + 2 * kHalf});
    // The mesh is shared with whatever else is drawn around this spot, so the frame must go back
    // to none.
    m.frame = {};
    // Adds a solid block from the bed up to `height`, between two distances along the run. The
    // height must lie above the bed, or the half height turns negative; the lowest prop therefore
    // needs a bed more than 1.62 below the surface.
    const auto prop = [&](float from, float to, float height) {
        s.Block(Away({start.x, (bed + height) / 2, start.z}, yaw, (from + to) / 2),
                {kHalf, (height - bed) / 2, (to - from) / 2}, yaw, Layer::Ground);
    };
    prop(run, run + 2 * kHalf, top.y);
    for (int i = 0; i < kProps; ++i) { // nobody swims under it
        const float share = float(i) / kProps;
        // The top follows the lower end of its sixth of the run, less 2 cm, and so stays beneath
        // the slope. With a rise of 5.5 the second prop ends about 0.9 above the foot.
        prop(run * share, run * (share + 1.f / kProps), foot + rise * share - 0.02f);
    }
}

// The ground is measured 0.1 beyond the side of the landing, not at its middle: a landing around x
// = -314 ends at -313, and the sample is taken at -312.9. The third flight is turned by -90, so
// there the sideways step is along z, from 457 to 455.9.
void Moat(Site& s) {
    constexpr float kSurface = 24.2f, kBed = 22.2f;
    for (const float z : {500.f, 560.f})
        WaterSteps(s, {-314, s.land.Height(-312.9f, z), z}, 0, kSurface, kBed);
    WaterSteps(s, {-385, s.land.Height(-385, 455.9f), 457}, -90, kSurface, kBed);
}

// The ball's middle is 0.15 of its size above the ground and its half height at least 0.55 of it,
// so the lower part is buried and no gap shows on a slope. Small rocks up to 0.6 get no block and
// can be walked through; larger ones get one smaller than the ball's longest reach.
void Rock(Site& s, float x, float z, float size, Chance& dice) {
    const Vec3 at{x, s.land.Height(x, z) + 0.15f * size, z};
    s.Open(x, z)
        .mesh[Solid]
        .Ink(Mixed(0xc4bcae, 0x8f8a84, dice.Unit()))
        .Ball(at, Vec3{1, dice.Between(0.55f, 0.9f), dice.Between(0.7f, 1)} * size, 6, 4);
    if (size > 0.6f) s.Block(at, Vec3{0.65f, 0.55f, 0.55f} * size, 0, Layer::Furniture);
}

// Draws seven blades of thickness size.x that lean outwards: a foot 0.5 from the middle has its
// tip at 0.8. Each foot takes its own ground height and is sunk by 0.2, so a tuft also fits a
// slope. The length counts from the sunk foot, hence a size.y of 2 shows 1.3 to 2 less those 0.2.
void Tuft(Site& s, float x, float z, Color color, Vec2 size, Chance& dice) {
    Mesh& m = s.Open(x, z).mesh[Solid];
    m.lod = Mesh::Near;
    for (int i = 0; i < 7; ++i) {
        const Vec3 aside{dice.Between(-0.6f, 0.6f), 0, dice.Between(-0.6f, 0.6f)};
        const Vec3 foot{x + aside.x, s.land.Height(x + aside.x, z + aside.z) - 0.2f, z + aside.z};
        const Vec3 tip = foot + aside * 0.6f + Vec3{0, size.y * dice.Between(0.65f, 1), 0};
        Spike(m.Ink(Lighter(color, dice.Between(0, 0.25f))), foot, tip, size.x);
    }
    // Later shapes go into this same mesh and would otherwise inherit Near.
    m.lod = Mesh::Both;
}

// Goes from the water towards the land, and adorns the spot where it comes out.
void Bank(Site& s, Vec3 water, Vec3 land, Chance& dice) {
    // About two samples per metre: 16 m across give 32. Points less than half a metre apart give
    // none, and then nothing is placed.
    const int steps = int(Distance(water, land) * 2);
    for (int i = 0; i < steps; ++i) {
        const Vec3 p = Blend(water, land, float(i) / float(steps));
        bool isPaved = false;
        const float ground = s.land.Height(p.x, p.z, &isPaved);
        // Still too deep, so go on towards the land. The first spot that is shallow enough ends
        // the walk, whatever comes of it.
        if (ground < water.y - 0.15f) continue;
        // A paved or steep shore stays bare: if the ground leaps from below the water to more than
        // 0.4 above it between two samples, nothing is put there.
        if (isPaved || ground > water.y + 0.4f) return;
        if (dice.Unit() < 0.25f) return Rock(s, p.x, p.z, dice.Between(0.4f, 1), dice);
        return Tuft(s, p.x, p.z, 0x8fb44e, {0.1f, 2}, dice);
    }
}

// Beach

Building BathingHut(Color paint) {
    // Built around its own origin with the floor's top at 0.12 and the door towards z; Beach turns
    // it by 180.
    Building hut;
    Carpenter c(hut);
    c.Box({-1.35f, -0.6f, -1.3f}, {1.35f, 0.12f, 1.9f}, 0xd8a870);
    for (int i = 0; i < 7; ++i) {
        const float x = -1.12f + 0.32f * float(i);
        // Seven strips of 0.32 cover -1.12 to 1.12, and both outer ones have the hut's paint
        // because even strips take it. Faces between neighbours, as well as top and bottom, are
        // left out since they can't be seen.
        c.Box({x, 0.12f, -1.1f}, {x + 0.32f, 2.3f, 1.1f}, i % 2 ? pal::kWhite : paint,
              Surface::Matt, kNoBottom | kNoTop | (i > 0 ? kNoLeft : 0) | (i < 6 ? kNoRight : 0));
    }
    c.Box({-0.42f, 0.13f, 1.09f}, {0.42f, 2, 1.14f}, Darker(paint, 0.2f));
    hut.solid.Ink(0xcfeaf4, Surface::Gloss)
        .Rod({0, 1.55f, 1.13f}, {0, 1.55f, 1.16f}, 0.16f, 0.16f, 10);
    Building roof;
    Carpenter(roof).Gable({0, 2.3f, 0}, 1.1f, 1.12f, 0.8f, paint, 0.25f);
    hut.Add(roof, Turn(90));
    return hut;
}

void Raft(Site& s, float x, float z) {
    const float y = s.plan.sea;
    Mesh& m = s.Open(x, z).mesh[Solid];
    m.Ink(0xffc23a, Surface::Satin)
        .RoundBox({x - 2.2f, y - 0.3f, z - 2.2f}, {x + 2.2f, y + 0.26f, z + 2.2f}, 0.15f);
    m.Ink(0xe2b888).Box({x - 2, y + 0.2f, z - 2}, {x + 2, y + 0.3f, z + 2});
    m.Ink(pal::kWhite).Rod({x + 1.8f, y, z - 1.8f}, {x + 1.8f, y + 3, z - 1.8f}, 0.04f, 0.03f, 5);
    m.Ink(0xf0685a).Box({x + 1, y + 2.4f, z - 1.81f}, {x + 1.8f, y + 2.95f, z - 1.79f});
    // Its top at 0.3 is that of the planks, not that of the float, which ends at 0.26.
    s.Box({x - 2.2f, y - 0.3f, z - 2.2f}, {x + 2.2f, y + 0.3f, z + 2.2f}, Layer::Furniture);
}

void Starfish(Site& s, float x, float z, Chance& dice) {
    Mesh& m = s.Open(x, z).mesh[Solid].Ink(dice.Pick({0xf0805a, 0xf59bbb, 0xffb04a}));
    const Vec3 at{x, s.land.Height(x, z) + 0.02f, z};
    // Five arms 72 degrees apart look the same again after a turn of 72, so a wider range would
    // add nothing.
    const float turn = dice.Between(0, 72);
    m.lod = Mesh::Near;
    for (int i = 0; i < 5; ++i) Spike(m, at, Away(at, turn + 72 * float(i), 0.17f), 0.05f);
    m.lod = Mesh::Both;
}

// Something for divers to find.
void SeaBed(Site& s) {
    Chance dice(3);
    for (int i = 0; i < 90; ++i) {
        const float x = dice.Between(-100, 170), z = dice.Between(-322, -288);
        Rock(s, x, z, dice.Between(0.5f, 1.3f), dice);
        Tuft(s, x + 1.5f, z + 0.6f, 0x2f9a62, {0.16f, 2.2f}, dice);
        Tuft(s, x - 1.3f, z - 0.9f, dice.Pick({0xff6a8a, 0xff9a4a, 0xb87ae8}), {0.2f, 1}, dice);
    }
}

void Beach(Site& s) {
    int huts = 0;
    // The counter runs on through the three groups, so the second one starts with the fifth paint
    // instead of repeating the first.
    for (const float first : {-148.f, -8.f, 135.f})
        for (int i = 0; i < 4; ++i) {
            const float x = first + 3.3f * float(i), z = -246.7f;
            Put(s, BathingHut(kPaints[huts++ % 5]), x, z, 180, {1.15f, 1.2f, 1.15f});
            // Must match the floor box in BathingHut: -0.6 to 0.12 has its middle at -0.24 and a
            // half height of 0.36, and -1.3 to 1.9 has its middle at 0.3, which the turn by 180
            // makes -0.3.
            s.Block({x, s.land.Height(x, z) - 0.24f, z - 0.3f}, {1.35f, 0.36f, 1.6f}, 180,
                    Layer::Steps); // its deck
        }
    Raft(s, 30, -292), Raft(s, -70, -296);
    Chance dice(23);
    for (float x = -250; x < 176; x += dice.Between(5, 14))
        Starfish(s, x, dice.Between(-265, -261), dice);
    for (const float x : {-290.f, -276.f, 266.f, 340.f, 430.f})
        for (int i = 0; i < 7; ++i) {
            const Vec2 at{x + dice.Between(-5, 5), dice.Between(-277, -260)};
            Rock(s, at.x, at.y, dice.Between(0.7f, 2.4f), dice);
        }
}

// Harbour

void Tetrapod(Site& s, Vec3 at, Chance& dice) {
    // One leg points up and three go out and down by 0.43 over 1.22, which makes them about 1.29
    // long and spreads the four nearly evenly. The turn about the upright needs no more than 120
    // degrees, as the lower legs repeat after that.
    Mesh& m = s.Open(at.x, at.z).mesh[Solid].Ink(Mixed(0xd6d2c8, 0xaaa69e, dice.Unit()));
    m.frame =
        Move(at) * Euler({dice.Between(-40, 40), dice.Between(0, 120), dice.Between(-40, 40)});
    m.Rod({}, {0, 1.3f, 0}, 0.5f, 0.3f, 5);
    for (const float yaw : {0.f, 120.f, 240.f})
        m.Rod({}, Away({0, -0.43f, 0}, yaw, 1.22f), 0.5f, 0.3f, 5);
    m.frame = {};
}

// The flags of a good catch, on a line from lamp to lamp.
void CatchFlags(Site& s, Vec3 from, Vec3 to) {
    Mesh& m = s.Open(from.x, from.z).mesh[Solid];
    m.Ink(pal::kWhite).Rod(from, to, 0.018f, 0.018f, 4, false);
    for (int i = 0; i < 7; ++i) {
        // Dividing by 8 keeps the seven flags off both ends of the line. A flag's half height
        // equals the 0.36 it is lowered by, so its upper edge touches the line.
        const Vec3 at = Blend(from, to, (float(i) + 1) / 8) - Vec3{0, 0.36f, 0};
        // The start of the line shifts the colours: 188, 204 and 222 begin with paints 3, 4 and 2.
        // A negative x would give a negative index.
        m.Ink(kPaints[(i + int(from.x)) % 5])
            .Box(at - Vec3{0.55f, 0.36f, 0.006f}, at + Vec3{0.55f, 0.36f, 0.006f});
        m.Ink(pal::kWhite).Rod(at - Vec3{0, 0, 0.014f}, at + Vec3{0, 0, 0.014f}, 0.2f, 0.2f, 8);
    }
}

void Net(Site& s, float x, float z, Color yarn) {
    Mesh& m = s.Open(x, z).mesh[Solid];
    m.Ink(yarn).Ball({x, 0.05f, z}, {1.1f, 0.45f, 0.8f}, 8, 4);
    m.Ink(0xff8a3a, Surface::Satin);
    for (int i = 0; i < 5; ++i) m.Ball(Away({x, 0.3f, z}, 70 * float(i), 0.7f), Vec3{0.14f}, 6, 4);
    s.Box({x - 0.8f, 0, z - 0.6f}, {x + 0.8f, 0.45f, z + 0.6f}, Layer::Furniture);
}

void Tyre(Site& s, Vec3 at) {
    std::vector<Vec3> round;
    // Eight points 45 degrees apart in the plane of x and y; the first isn't repeated at the end.
    for (int i = 0; i < 8; ++i)
        round.push_back(at + Vec3{std::cos(kPi * float(i) / 4), std::sin(kPi * float(i) / 4), 0} *
                                 0.34f);
    s.Open(at.x, at.z).mesh[Solid].Ink(0x3a3d48).Tube(round, 0.12f, 4, -1, true);
}

void Harbour(Site& s) {
    WaterSteps(s, {186.5f, 0, -263}, -90, s.plan.sea, -5);
    WaterSteps(s, {240, 0, -276}, 0, s.plan.sea, -5);
    for (float x = 198; x < 240; x += 4.5f) Tyre(s, {x, -0.9f, -262.07f});
    // Neighbouring lines share an x, so the flags run on without a gap from 188 to 238.
    for (const auto [x0, x1] : {Vec2{188, 204}, {204, 222}, {222, 238}})
        CatchFlags(s, {x0, 3.1f, -260}, {x1, 3.1f, -260});
    Net(s, 227, -252.4f, 0x3f8f80), Net(s, 229.8f, -251.9f, 0xb8604a), Net(s, 185, -254, 0x3f6fa0);
    Chance dice(9);
    for (float z = -270; z > -305; z -= 1.9f) Tetrapod(s, {246.9f + dice.Unit(), -1.8f, z}, dice);
    // Tetrapod adds no solid part of its own, so this one box stands for the whole row and must be
    // moved along with it.
    s.Box({246, -6, -305}, {248.4f, -1.4f, -269}, Layer::Furniture);
}

// River and lake

constexpr Vec3 kUp{0, 1, 0}, kHalfDeck{0, 0, 1.3f};

// The deck's width lies along z and the half lengths are b.x - a.x, so a span must run along x
// with b on the greater side. The second quad lists its corners the other way round in order to
// face down.
void Span(Site& s, Vec3 a, Vec3 b, Color planks) {
    Mesh& m = s.Open(a.x, a.z).mesh[Solid].Ink(planks);
    const Vec3 middle = (a + b) / 2, low = kUp * -0.25f;
    m.Quad(a + kHalfDeck, b + kHalfDeck, b - kHalfDeck, a - kHalfDeck);
    m.Quad(a - kHalfDeck + low, b - kHalfDeck + low, b + kHalfDeck + low, a + kHalfDeck + low);
    s.Ramp(middle, {kHalfDeck.z, std::abs(b.y - a.y) / 2, (b.x - a.x) / 2}, b.y > a.y ? 90 : -90);
    m.Ink(pal::kVermilion, Surface::Satin);
    for (const Vec3 edge : {kHalfDeck, -kHalfDeck}) {
        m.Rod(a + edge + low / 2, b + edge + low / 2, 0.2f, 0.2f, 4, false);
        for (const float high : {0.5f, 1.f})
            m.Rod(a + edge + kUp * high, b + edge + kUp * high, 0.055f, 0.055f, 5, false);
        s.Block(middle + edge + kUp * 0.5f, {(b.x - a.x) / 2, 0.5f, 0.06f}, 0, Layer::Wall);
    }
}

// A carrying post is thicker below and goes down to 0.3 under the ground or river bed; the others
// begin at the deck.
void Post(Site& s, Vec3 at, bool carries) {
    Mesh& m = s.Open(at.x, at.z).mesh[Solid].Ink(pal::kVermilion, Surface::Satin);
    const float foot = carries ? s.land.Height(at.x, at.z) - 0.3f : at.y;
    m.Rod({at.x, foot, at.z}, at + kUp * 1.15f, carries ? 0.2f : 0.08f, 0.08f, 6, false);
    m.Ink(pal::kGold, Surface::Gloss).Ball(at + kUp * 1.22f, {0.11f, 0.14f, 0.11f}, 6, 3);
}

// An arch from bank to bank, along x.
void Footbridge(Site& s, float x, float z) {
    constexpr int kSpans = 12;
    constexpr float kReach = 19, kRise = 1.9f;
    const auto deck = [&](int i) {
        // The term 4t(1 - t) is 0 at both banks and 1 in the middle, where the deck is 1.9 above
        // the line between them. At i = 3, t is 0.25: 9.5 before the middle and 1.425 up. Spans
        // meet without a gap because neighbours ask for the same point.
        const float t = float(i) / kSpans;
        const float ends = Blend(s.land.Height(x - kReach, z), s.land.Height(x + kReach, z), t);
        return Vec3{x + kReach * (2 * t - 1), ends - 0.05f + kRise * 4 * t * (1 - t), z};
    };
    for (int i = 0; i < kSpans; ++i) Span(s, deck(i), deck(i + 1), i % 2 ? 0xc99a66 : 0xd6a872);
    // Thirteen posts stand along either edge; numbers 0, 4, 8 and 12 reach the ground.
    for (int i = 0; i <= kSpans; ++i)
        for (const Vec3 edge : {kHalfDeck, -kHalfDeck}) Post(s, deck(i) + edge, i % 4 == 0);
}

void River(Site& s) {
    Chance dice(31);
    const std::vector<Vec3>& line = s.plan.river;
    // Starts with the second stretch and ends at the first point at or beyond z = -215. Writing i
    // + 1 < size() also holds for an empty line, where size() - 1 would wrap round.
    for (size_t i = 1; i + 1 < line.size() && line[i].z > -215; ++i)
        for (const float share : {0.2f, 0.3f, 0.7f})
            for (const float side : {-16.f, 16.f}) {
                const Vec3 p = Blend(line[i], line[i + 1], share);
                Bank(s, p, p + Vec3{side, 0, 0}, dice);
            }
    Footbridge(s, 511, 60);
}

void GateInWater(Site& s, float x, float z) {
    constexpr float kWidth = 8;
    const Vec3 foot{x, s.land.Height(x, z) - 0.2f, z};
    s.Add(Torii(kWidth), foot, 0);
    // The two legs are solid but not the opening, so one can pass through the gate.
    for (const float side : {-kWidth / 2, kWidth / 2})
        s.Box(foot + Vec3{side - 0.35f, 0, -0.35f}, foot + Vec3{side + 0.35f, 7, 0.35f});
}

void Lake(Site& s) {
    // The plan must have a pond with this id, for the result is used at once.
    const Pond& lake = *std::ranges::find(s.plan.ponds, "lake", &Pond::id);
    const Vec3 middle{690, lake.surface, 1170};
    const Rect pier = s.plan.FindThing("pier").rect;
    Chance dice(17);
    for (size_t i = 0; i < lake.shape.size(); ++i) {
        // The modulo joins the last corner to the first and so closes the shore.
        const Vec2 a = lake.shape[i], way = lake.shape[(i + 1) % lake.shape.size()] - a;
        const bool isByHotel = a.y > pier.z0;
        // The shore on the pier's side is planted every 2 to 6 m, the rest every 2 to 36. An edge
        // of no length skips the loop, so the division below never meets a zero.
        for (float t = 0; t < Length(way); t += dice.Between(2, isByHotel ? 6 : 36)) {
            const Vec2 q = a + way * (t / Length(way));
            const Vec3 edge{q.x, lake.surface, q.y};
            // Walks outwards along the ray from the middle through the shore: where that is 200 m
            // away, from 6 m before the edge to 6 m behind it.
            if (!pier.Has(q.x, q.y, 4))
                Bank(s, Blend(middle, edge, 0.97f), Blend(middle, edge, 1.03f), dice);
        }
    }
    GateInWater(s, 740, 1428);
}

} // namespace

void WatersideJobs(std::vector<Job>& jobs) {
    // The list compiles while its functions share one signature. Those that use chance make their
    // own dice with a fixed number, so a change in one job doesn't shift what another draws.
    for (auto* job : {Moat, Beach, SeaBed, Harbour, River, Lake}) jobs.push_back(job);
}

} // namespace art::town
