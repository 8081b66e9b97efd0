/*
 * Draws one staircase, with a single flight or with two and a landing between, and adds its
 * blocks, its ramps and the railing round the hole in the floor above. DrawStairs builds a
 * Staircase and draws it at once: the flights come first, then the balustrade. The methods share
 * one mesh and work in coordinates of the flight, which m_.frame turns into those of the town.
 * StairHole and LiftHole work in plan coordinates instead and tell where floors stay open.
 */
#include "art/shapes/Forms.h"
#include "art/town/Side.h"
#include "art/town/frame/Parts.h"

namespace art::town {

namespace {

bool LeadsAhead(const Stairs& stairs) { // along the axis, from its lower end to its upper one
    // With yaws in right angles one term is about 0, so the other decides: 0 and 90 give 1, 180
    // and 270 give -1.
    return std::cos(Rad(stairs.yaw)) + std::sin(Rad(stairs.yaw)) > 0;
}

float LengthOf(const Stairs& stairs) {
    return IsAlongZ(stairs.yaw) ? stairs.rect.Depth() : stairs.rect.Width();
}

// Where the first flight begins, if a second one leads back; beyond it is a landing.
float StartOf(const Stairs& stairs) {
    // Length 5, run 3 and width 1.2 leave 0.8 before the first step and a landing 1.2 deep; a
    // narrower flight still gets a landing of 1, if the length allows.
    return stairs.back ? std::max(0.f, LengthOf(stairs) - stairs.run - std::max(stairs.width, 1.f))
                       : 0;
}

// The first of two flights runs on the side of the lower coordinate: to the right (1) or left.
float SideOfFirst(const Stairs& stairs) {
    const float turn = Rad(stairs.yaw),
                right = IsAlongZ(stairs.yaw) ? std::cos(turn) : -std::sin(turn);
    // At yaw 0 the right is towards higher x, so the first flight runs left (-1); at 180 it runs
    // right (1), and so stays on the same side of the plan.
    return right < 0 ? 1 : -1;
}

struct Slope { // from z0 to z1 it rises from y0 to y1
    float z0, z1, y0, y1;
};

// Drawn in a frame whose z leads up the first flight, x to its right; its foot is at z = 0.
class Staircase {
public:
    Staircase(const Frame& frame, const Stairs& stairs);
    void Draw();

private:
    const Frame& frame_;
    const Stairs& stairs_;
    Mesh& m_;
    const Vec2 middle_;
    const float length_, half_, rise_; // half_: of its width
    const float first_;                // on which side the first of two flights runs: 1 or -1
    const Color tread_, riser_;
    // Declared last, as members are initialised in this order and its transform needs m_, middle_
    // and length_.
    const Local here_;

    void DrawFlight();
    void DrawTwoFlights();
    void DrawLanding(float edge, float high);
    void DrawSteps(float x0, float x1, const Slope& way);
    void DrawStep(const Rect& at, float top, bool isAhead);
    void DrawPosts(Vec3 from, Vec3 to, float high, float pitch);
    void DrawRail(Vec3 from, Vec3 to);
    void DrawHandrail(float x, const Slope& way);
    void DrawBalustrade();
    void Guard(Vec2 from, Vec2 to);
    float ClosedBelow(const Rect& at, float y) const;
    bool HasWallBeside(float side) const;
    bool IsLowest() const;
    bool LeadsOn() const;
};

Staircase::Staircase(const Frame& frame, const Stairs& stairs)
    : frame_(frame), stairs_(stairs),
      m_(frame.site.Inside(frame.house, frame.house.FloorAt(stairs.y0), stairs.rect).mesh[Solid]),
      middle_(stairs.rect.Middle()), length_(LengthOf(stairs)),
      half_((IsAlongZ(stairs.yaw) ? stairs.rect.Width() : stairs.rect.Depth()) / 2),
      rise_(stairs.y1 - stairs.y0), first_(SideOfFirst(stairs)),
      tread_(frame.house.kind == "school" ? 0xd9d2c4 : 0xc8935c),
      riser_(frame.house.kind == "school" ? 0xf2ece0 : 0xe8c593),
      here_(m_, Move(Away({middle_.x, stairs.y0, middle_.y}, stairs.yaw, -length_ / 2)) *
                    Turn(stairs.yaw)) {}

void Staircase::Draw() {
    stairs_.back ? DrawTwoFlights() : DrawFlight();
    DrawBalustrade();
}

void Staircase::DrawFlight() {
    const Slope up{0, stairs_.run, 0, rise_};
    const float x = half_ - 0.001f;
    DrawSteps(-x, x, up);
    // Up to this rise there is neither a handrail nor, in DrawBalustrade, a guard.
    if (rise_ <= 1.5f) return;
    DrawHandrail(0.03f - x, up);
    DrawHandrail(x - 0.03f, up);
}

void Staircase::DrawTwoFlights() {
    const float start = StartOf(stairs_), edge = start + stairs_.run, landing = rise_ / 2;
    // The inner edge of both flights: half_ 1.2 and width 1 give 0.2, while too great a width is
    // cut so that a gap of 0.1 stays between them.
    const float inner = half_ - std::min(stairs_.width, half_ - 0.05f);
    const Slope ways[] = {{start, edge, 0, landing}, {edge, start, landing, rise_}};
    for (const Slope& way : ways) {
        const float side = way.y0 == 0 ? first_ : -first_;
        DrawSteps(side > 0 ? inner : -half_, side > 0 ? half_ : -inner, way);
        DrawHandrail(side * std::max(inner - 0.03f, 0.03f), way);
    }
    DrawLanding(edge, landing);
}

void Staircase::DrawLanding(float edge, float high) {
    const Rect r{-half_, edge, half_, length_};
    m_.Ink(tread_).Box({r.x0, ClosedBelow(r, high - 0.2f), r.z0}, {r.x1, high, r.z1});
    frame_.site.Block(Apply(m_.frame, {0, high - 0.1f, r.Middle().y}), {half_, 0.1f, r.Depth() / 2},
                      stairs_.yaw, Layer::Ground);
}

void Staircase::DrawSteps(float x0, float x1, const Slope& way) {
    constexpr float kHighest = 0.185f;
    // A rise of 3 needs 17 steps of 0.176, as 16 would each be higher than kHighest.
    const int count = std::max(2, int(std::ceil((way.y1 - way.y0) / kHighest)));
    const auto z = [&](int i) { return Blend(way.z0, way.z1, float(i) / float(count)); };
    const bool isAhead = way.z1 > way.z0;
    for (int i = 0; i < count; ++i)
        DrawStep({x0, std::min(z(i), z(i + 1)), x1, std::max(z(i), z(i + 1))},
                 Blend(way.y0, way.y1, float(i + 1) / float(count)), isAhead);
    // The half sizes are positive whichever way the flight runs, so the turn by 180 tells which
    // end is high.
    frame_.site.Ramp(Apply(m_.frame, {(x0 + x1) / 2, (way.y0 + way.y1) / 2, (way.z0 + way.z1) / 2}),
                     {(x1 - x0) / 2, (way.y1 - way.y0) / 2, std::abs(way.z1 - way.z0) / 2},
                     stairs_.yaw + (isAhead ? 0 : 180));
}

void Staircase::DrawStep(const Rect& at, float top, bool isAhead) {
    constexpr float kTread = 0.035f, kNose = 0.02f, kDeep = 0.35f, kFloor = 0.001f;
    const float foot = std::max(ClosedBelow(at, top - kDeep), kFloor);
    m_.Ink(riser_).Box({at.x0, foot, at.z0}, {at.x1, top - kTread, at.z1}, kNoTop);
    const Vec3 lo{at.x0, top - kTread, at.z0 - (isAhead ? kNose : 0)},
        hi{at.x1, top, at.z1 + (isAhead ? 0 : kNose)};
    m_.Ink(tread_).Box(lo, hi);
    frame_.site.Block(Apply(m_.frame, (lo + hi) / 2), (hi - lo) / 2, stairs_.yaw, Layer::Steps);
}

// Where nobody fits in below, it is closed down to the floor, if there is one.
float Staircase::ClosedBelow(const Rect& at, float y) const {
    constexpr float kHeadroom = 1.9f, kFloor = 0.001f;
    // On the lowest stairs a landing at 1.5 has its underside at 1.3 and is closed; one at 2.2 has
    // 2 below it and stays open. Besides returning the lower edge this adds a block, so call it
    // once for a piece.
    if (!IsLowest() || y > kHeadroom) return y;
    if (y > kFloor)
        frame_.site.Block(Apply(m_.frame, {at.Middle().x, y / 2, at.Middle().y}),
                          {at.Width() / 2, y / 2, at.Depth() / 2}, stairs_.yaw, Layer::Wall);
    return kFloor;
}

void Staircase::DrawPosts(Vec3 from, Vec3 to, float high, float pitch) {
    constexpr float kHalf = 0.014f;
    // A length of 3.2 at pitch 0.3 gives 10 gaps and 11 posts, with one at either end.
    const int count = std::max(2, int(std::hypot(to.x - from.x, to.z - from.z) / pitch));
    m_.Ink(0xf4f0e6);
    for (int i = 0; i <= count; ++i) {
        const Vec3 foot = Blend(from, to, float(i) / float(count));
        m_.Box(foot - Vec3{kHalf, 0, kHalf}, foot + Vec3{kHalf, high, kHalf}, kNoTop | kNoBottom);
    }
}

void Staircase::DrawRail(Vec3 from, Vec3 to) {
    m_.Ink(pal::kDarkWood, Surface::Satin).Rod(from, to, 0.032f, 0.032f, 6);
}

void Staircase::DrawHandrail(float x, const Slope& way) {
    const Vec3 from{x, way.y0, way.z0}, to{x, way.y1, way.z1}, up{0, 0.88f, 0};
    DrawRail(from + up, to + up);
    const Seen near(m_, Mesh::Near);
    DrawPosts(from, to, 0.86f, 0.3f);
}

void Staircase::Guard(Vec2 from, Vec2 to) {
    DrawPosts({from.x, rise_, from.y}, {to.x, rise_, to.y}, 0.93f, 0.28f);
    DrawRail({from.x, rise_ + 0.95f, from.y}, {to.x, rise_ + 0.95f, to.y});
    const Vec2 middle = (from + to) / 2;
    // The margin of 0.03 keeps the block from being flat across the guard; from and to must lie
    // along x or z, or the box covers more than the rail.
    frame_.site.Block(
        Apply(m_.frame, {middle.x, rise_ + 0.5f, middle.y}),
        {std::abs(to.x - from.x) / 2 + 0.03f, 0.5f, std::abs(to.y - from.y) / 2 + 0.03f},
        stairs_.yaw, Layer::Wall);
}

// Round the hole above, open where one steps off.
void Staircase::DrawBalustrade() {
    const Rect hole = StairHole(stairs_);
    const float length = IsAlongZ(stairs_.yaw) ? hole.Depth() : hole.Width();
    if (stairs_.back) {
        // Just before the hole begins. The guard spans the side of the first flight and leaves the
        // second one's side open to step off; where further stairs begin here, it would bar the
        // way to them.
        const float z = length_ - length - 0.05f;
        if (!LeadsOn()) Guard({first_ * 0.15f, z}, {first_ * half_, z});
        return;
    }
    if (rise_ <= 1.5f) return;
    for (const float side : kSides) {
        const float x = side * (half_ + 0.05f);
        if (!HasWallBeside(side)) Guard({x, 0}, {x, length});
    }
    Guard({-half_, -0.05f}, {half_, -0.05f});
}

// A space on the upper level that holds the middle of the stairs but not a point 0.35 beside them
// ends in between, so a wall is taken to stand there. This needs frame_.spaces to be filled.
bool Staircase::HasWallBeside(float side) const {
    const Vec3 beside = Apply(m_.frame, {side * (half_ + 0.35f), 0, stairs_.run / 2});
    return std::ranges::any_of(frame_.spaces, [&](const Frame::Space& above) {
        return std::abs(above.y0 - stairs_.y1) < 0.3f && above.rect.Has(middle_.x, middle_.y) &&
               !above.rect.Has(beside.x, beside.z);
    });
}

bool Staircase::IsLowest() const {
    return std::ranges::none_of(frame_.site.plan.stairs, [&](const Stairs& other) {
        return std::abs(other.y1 - stairs_.y0) < 0.1f && other.rect.Has(middle_.x, middle_.y);
    });
}

bool Staircase::LeadsOn() const {
    return std::ranges::any_of(frame_.site.plan.stairs, [&](const Stairs& next) {
        return std::abs(next.y0 - stairs_.y1) < 0.1f && next.rect.Has(middle_.x, middle_.y);
    });
}

} // namespace

void DrawStairs(const Frame& frame, const Stairs& stairs) { Staircase(frame, stairs).Draw(); }

Rect StairHole(const Stairs& stairs) {
    const float start = StartOf(stairs), end = stairs.back ? LengthOf(stairs) : stairs.run;
    Rect hole = stairs.rect;
    float &lo = IsAlongZ(stairs.yaw) ? hole.z0 : hole.x0,
          &hi = IsAlongZ(stairs.yaw) ? hole.z1 : hole.x1;
    if (LeadsAhead(stairs)) {
        // hi comes first, as it needs the untouched lo: z from 10 to 15 with start 0.8 and end 5
        // becomes 10.8 to 15, or 10 to 14.2 if the stairs lead the other way.
        hi = lo + end;
        lo += start;
    } else {
        lo = hi - end;
        hi -= start;
    }
    return hole;
}

Rect LiftHole(const Plan& plan) { return plan.FindThing("lift").rect.Grown(-0.12f); }

} // namespace art::town
