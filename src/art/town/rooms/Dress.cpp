/*
 * Furnishes a room by chance: Dress makes a Dresser, which walks along the four walls and then, if
 * asked, scatters rugs with low tables over the floor. What was standing is gathered once, when
 * the Dresser is made, so a room's own furniture has to be in place before Dress is called. Later
 * only Floor adds to that list. Wall pieces keep apart because the walk moves on past each one,
 * and rugs stay 1 m from the walls.
 */
#include "art/town/rooms/Decor.h"

namespace art::town {

namespace {

// Nothing is put before doors, stairs and named points.
class Dresser {
public:
    Dresser(In& in, const Dressing& with) : in_(in), with_(with), taken_(TakenFloor(in)) {}
    void Walls();
    void Floor();

private:
    In& in_;
    const Dressing with_;
    std::vector<Rect> taken_;

    bool IsFree(const Rect& spot) const {
        return std::ranges::none_of(taken_, [&](const Rect& t) { return t.Meets(spot); });
    }
    // Mind the order: `deep` is the far edge as measured from the wall and `from` the near one,
    // the reverse of StripAlong.
    Rect Strip(Side side, float a, float b, float deep, float from = 0) const {
        return StripAlong(in_.floor, side, a, b, from, deep);
    }
    bool Fits(Side side, float a, float b, float deep) const;
    bool IsHung(Side side, float a, float b) const;
    void FillWall(Side side, float a, float b);
    void Cabinet(Side side, float a, float b);
    void LampOrFlowers(float x, float z);
    void Books(Side side, float from, Vec2 middle);
    void LowTable(float x, float z);
    void FloorCushions(float x, float z);
};

void Dresser::Walls() {
    constexpr float kHair = 0.001f; // rounding does not decide about one more try
    for (Side side : {North, West, South, East}) {
        const auto [lo, hi] = EndsOf(in_.floor, side);
        for (float u = lo + 0.4f; u < hi - 0.4f - kHair;) {
            // The narrow width is for a plant, which gets more depth in the test below; the others
            // are for shelves and cabinets. A failed try moves on by 0.3 and draws a new width.
            const float wide = in_.dice.Pick({0.62f, 1.3f, 1.5f, 1.9f});
            if (!Fits(side, u, u + wide, wide < 1 ? 0.62f : 0.45f)) {
                u += 0.3f;
                continue;
            }
            FillWall(side, u, u + wide);
            // With the default gap of 2.4, the next thing follows after 0.48 to 2.4.
            u += wide + in_.dice.Between(with_.gap * 0.2f, with_.gap);
        }
    }
}

bool Dresser::Fits(Side side, float a, float b, float deep) const {
    // The start needs no such test, as Walls begins 0.4 from the corner.
    return b < EndsOf(in_.floor, side).second - 0.3f &&
           IsFree(Strip(side, a - 0.12f, b + 0.12f, deep));
}

bool Dresser::IsHung(Side side, float a, float b) const {
    return std::ranges::any_of(in_.hung, [&](const auto& h) {
        // Something hung up to 0.9 beyond either end still counts: for 2 to 3.3 that is from 1.1
        // to 4.2.
        return h.first == side && h.second > a - 0.9f && h.second < b + 0.9f;
    });
}

void Dresser::FillWall(Side side, float a, float b) {
    const float middle = (a + b) / 2;
    // Decides on shelves and pictures only. Where the wall is not bare, a cabinet can still stand,
    // but nothing goes above it.
    const bool isBare = in_.IsBareWall(side, middle, 0.7f, b - a, 1.3f) && !IsHung(side, a, b);
    if (b - a < 1) {
        const Vec2 foot = Strip(side, a, b, 0.4f).Middle();
        return in_.Plant(foot.x, foot.y);
    }
    if (isBare && in_.dice.Unit() < 0.3f) return in_.Shelf(side, a, b, 0.32f, 1.7f, 4, with_.wood);
    Cabinet(side, a, b);
    if (isBare) in_.Picture(side, middle, 1.35f, 0.9f, 0.62f);
}

void Dresser::Cabinet(Side side, float a, float b) {
    const Color wood = with_.wood;
    // The front panel reaches 0.015 beyond the body, and the top juts out 0.03 at both ends, so
    // their faces stay apart.
    const Rect body = Strip(side, a, b, 0.38f, 0.006f),
               front = Strip(side, a + 0.04f, b - 0.04f, 0.395f, 0.36f),
               top = Strip(side, a - 0.03f, b + 0.03f, 0.42f, 0.003f);
    in_.Box(body, 0, 0.62f, wood);
    in_.Box(front, 0.08f, 0.56f, Lighter(wood, 0.35f), false);
    in_.Box(top, 0.62f, 0.655f, Darker(wood, 0.1f), false, Surface::Satin);
    const Vec2 middle = Strip(side, a, b, 0.4f).Middle();
    const float end = in_.dice.Pick({a + 0.25f, b - 0.25f});
    const Vec2 spot = IsAlongX(side) ? Vec2{end, middle.y} : Vec2{middle.x, end};
    LampOrFlowers(spot.x, spot.y);
    // Books go to the half without the lamp. For a cabinet from 2 to 3.3, a lamp at 3.05 puts them
    // from 2.15 to about 2.47, and a lamp at 2.25 from 2.75 to about 3.07. That is the narrowest
    // cabinet, and nothing collides or hangs over.
    Books(side, end > (a + b) / 2 ? a + 0.15f : (a + b) / 2 + 0.1f, middle);
}

void Dresser::LampOrFlowers(float x, float z) {
    in_.m.Ink(in_.dice.Pick({pal::kWhite, 0x5f8fb0u, 0xe8c48au}), Surface::Satin)
        .Rod(in_.At(x, z, 0.655f), in_.At(x, z, 0.9f), 0.09f, 0.06f, 10);
    // The number is drawn before hasLamps is looked at, so a draw is used up either way. Without
    // lamps there are always flowers.
    if (in_.dice.Unit() < 0.5f && with_.hasLamps) {
        in_.m.Ink(0xffe6b8, Surface::Lamp)
            .Rod(in_.At(x, z, 0.93f), in_.At(x, z, 1.14f), 0.19f, 0.12f, 12);
        return;
    }
    for (int i = 0; i < 4; ++i) {
        // The first ball is the green one in the centre, a little lower; the other three stand
        // round it, since 2.1 radians is about a third of a turn.
        const float out = i ? 0.09f : 0, turn = 2.1f * float(i);
        in_.m.Ink(i ? in_.dice.Pick({0xff9ab8u, 0xffd84au, 0xfdfbf5u}) : pal::kLeaf)
            .Ball(in_.At(x + out * std::cos(turn), z + out * std::sin(turn), i ? 1.06f : 0.98f),
                  {0.09f, 0.08f, 0.09f}, 5, 3);
    }
}

void Dresser::Books(Side side, float from, Vec2 middle) {
    for (int i = 0; i < 5; ++i) {
        const float u = from + 0.065f * float(i), high = in_.dice.Between(0.18f, 0.27f);
        const Color c = in_.dice.Pick({0xe0604au, 0x5a8fd0u, 0x67b558u, 0xf5c542u, 0xf2f0eau});
        const Rect book = IsAlongX(side) ? Rect{u, middle.y - 0.09f, u + 0.055f, middle.y + 0.09f}
                                         : Rect{middle.x - 0.09f, u, middle.x + 0.09f, u + 0.055f};
        in_.Box(book, 0.655f, 0.655f + high, c, false);
    }
}

void Dresser::Floor() {
    constexpr float kHalf = 1.15f;
    constexpr int kTries = 60, kMost = 5;
    const Rect q = in_.floor.Grown(-1.0f);
    for (int tries = 0, put = 0; tries < kTries && put < kMost; ++tries) {
        // In a narrow room the upper limit would fall below the lower one; max makes them equal,
        // and the test below then rejects the spot. A floor 4 wide leaves 2 after the margin, too
        // little for the rug's 2.3.
        const float x = in_.dice.Between(q.x0 + kHalf, std::max(q.x0 + kHalf, q.x1 - kHalf)),
                    z = in_.dice.Between(q.z0 + kHalf, std::max(q.z0 + kHalf, q.z1 - kHalf));
        const Rect spot{x - kHalf, z - kHalf, x + kHalf, z + kHalf};
        if (spot.x1 > q.x1 + 0.01f || spot.z1 > q.z1 + 0.01f || !IsFree(spot.Grown(0.9f))) continue;
        if (std::ranges::any_of(in_.rugs, [&](const Rect& r) { return r.Meets(spot, 0.3f); }))
            continue;
        in_.Rug(spot, with_.cloth, Lighter(with_.cloth, 0.6f));
        LowTable(x, z);
        FloorCushions(x, z);
        // Together with the 0.9 tested above, this keeps two rugs about 3.4 apart.
        taken_.push_back(spot.Grown(2.5f));
        ++put;
    }
}

void Dresser::LowTable(float x, float z) {
    constexpr float kRug = 0.02f;
    in_.m.Ink(with_.wood, Surface::Satin)
        .Rod(in_.At(x, z, kRug + 0.27f), in_.At(x, z, kRug + 0.32f), 0.5f, 0.5f, 16);
    for (int i = 0; i < 3; ++i) {
        // 2.09 radians is a third of a turn. The legs splay from 0.3 under the top to 0.33 at the
        // rug, and their upper ends reach 0.01 into the top.
        const float c = std::cos(2.09f * float(i)), s = std::sin(2.09f * float(i));
        in_.m.Rod(in_.At(x + 0.33f * c, z + 0.33f * s, kRug),
                  in_.At(x + 0.3f * c, z + 0.3f * s, kRug + 0.28f), 0.025f, 0.03f, 5, false);
    }
    // One plain block stands in for the round table. Its height of 0.34 is that of the table top,
    // kRug + 0.32, on which the cup and the book lie.
    in_.Solid(x - 0.42f, z - 0.42f, x + 0.42f, z + 0.42f, 0, 0.34f);
    in_.m.Ink(pal::kWhite, Surface::Gloss)
        .Rod(in_.At(x + 0.15f, z, kRug + 0.32f), in_.At(x + 0.15f, z, kRug + 0.41f), 0.035f, 0.045f,
             8);
    in_.Box(x - 0.3f, z - 0.16f, x - 0.06f, z + 0.16f, 0.34f, 0.37f,
            in_.dice.Pick({pal::kVermilion, pal::kRoofBlue, pal::kLeaf, pal::kGold}), false);
}

void Dresser::FloorCushions(float x, float z) {
    const float turn = in_.dice.Between(0, 360);
    for (int i = 0; i < 3; ++i) {
        const float yaw = turn + 120 * float(i);
        // The distance is negative, so the cushion lies behind the table as seen along `yaw`, and
        // the seat looks towards it. 0.82 plus the radius of 0.27 is 1.09, which stays on the rug,
        // 1.15 to each side, whatever the turn.
        const Vec3 at = Away({x, 0, z}, yaw, -0.82f);
        in_.m
            .Ink(in_.dice.Pick({0xf2803au, 0x5a8fd0u, 0x67b558u, 0xf59bbbu, 0xffc23au}),
                 Surface::Satin)
            .Rod(in_.At(at.x, at.z, 0.022f), in_.At(at.x, at.z, 0.122f), 0.27f, 0.25f, 12);
        in_.Seat(at.x, at.z, yaw, 0.12f);
    }
}

} // namespace

void Dress(In& in, const Dressing& with) {
    Dresser dresser(in, with);
    dresser.Walls();
    if (with.hasTables) dresser.Floor();
}

} // namespace art::town
