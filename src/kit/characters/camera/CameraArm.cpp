#include "kit/characters/camera/CameraArm.h"

#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/models/Opening.h"

#include <algorithm>
#include <array>
#include <optional>
#include <utility>

namespace {

// In lengths of the arm.
constexpr float kLean = 0.25f;     // how far it leans away from a wall
constexpr float kRise = 0.2f;      // how far it rises where there is no room behind
constexpr float kBeside = 0.07f;   // from the figure's middle to its sides
constexpr float kShoulder = 0.17f; // to its side where it is near, and would hide what is ahead

// With its back to a wall the figure would be too near to be seen: so it is seen from the side, or
// from above where there is no room there either.
constexpr float kLittle = 0.36f, kNone = 0.2f; // shares of the arm that are free
constexpr float kMore = 0.5f;                  // better with a wall ahead, too
constexpr float kNose = 0.8f;                  // metres from the figure to that wall
constexpr float kAbove = 0.5f;                 // in lengths of the arm
constexpr float kDown = 80;                    // degrees
constexpr float kStep = 15;                    // degrees round the figure
constexpr float kRather = 2;                   // steps farther it goes to stay on the same side
constexpr float kNearer = 0.4f;                // at its side, in lengths of the arm

// Whoever walks wants to see the way: then it only draws near.
constexpr float kWalk = 0.4f, kSoon = 0.3f; // metres a second; seconds of standing still
constexpr float kTowards = 0.5f;            // share of a step: whoever comes closer sees no way

constexpr float kAside = 0.7f;             // of a way ahead: what lies beyond is hardly in view
constexpr float kWall = 0.3f, kInRoom = 1; // metres: how thick, and least room before it
constexpr float kInDoorway = 0.4f;         // metres from its middle

// Seconds after which a third of a way is left.
constexpr float kSlowly = 0.2f, kSwings = 0.14f;
constexpr float kNears = 0.07f, kLeaves = 0.1f; // in two steps
constexpr float kHurries = 0.5f;                // of that time
constexpr float kGlides = 0.05f;   // past whatever comes between all of a sudden, in two steps
constexpr float kBacksOff = 0.09f; // the same once nothing does any more
constexpr float kMoment = 0.35f;
constexpr float kMostAhead = 45; // degrees

constexpr float kUnseen = 1e-5f; // metres, and shares of the arm

constexpr uint32_t kWalls = Layer::kGround & ~Layer::Bit(Layer::LooseProp);

float YawBetween(Quat from, Quat to) { return WrappedAngle(AnglesOf(to).y - AnglesOf(from).y); }

bool IsSame(const CameraArm::Reach& a, const CameraArm::Reach& b) {
    return Distance(a.from, b.from) < kUnseen && Distance(a.offset, b.offset) < kUnseen &&
           Distance(a.look.Xyz(), b.look.Xyz()) < kUnseen && a.radius == b.radius &&
           a.ignored == b.ignored && a.round == b.round;
}

float Room(const CameraArm::Reach& wish, Vec3 from, Vec3 way, float most) {
    if (most <= 0) return 0;
    const auto hit = Game::Instance().physics.SphereCast(from, wish.radius, way, most,
                                                         {.mask = kWalls, .ignore = wish.ignored});
    return hit ? hit->distance : most;
}

// Of the way from the figure to a lens.
float SharePassed(const CameraArm::Reach& wish, Vec3 lens) {
    const float far = Length(lens);
    return far > 0 ? Room(wish, wish.from, lens / far, far) / far : 1;
}

bool IsFree(const CameraArm::Reach& wish, Vec3 lens) {
    return Game::Instance()
        .physics.OverlapSphere(lens, wish.radius, {.mask = kWalls, .ignore = wish.ignored})
        .empty();
}

// A post is no wall: what shows on both sides of it is seen well enough, but not from within it.
float RoomBehind(const CameraArm::Reach& wish, Vec3 way, Vec3 right, float most) {
    const float room = Room(wish, wish.from, way, most);
    if (room == most) return most;
    const Vec3 lens = wish.from + way * most;
    // Looked for from both ends: the ground has no walls for a lens within it.
    const auto isSeen = [&](float side) {
        const Physics& physics = Game::Instance().physics;
        const Vec3 beside = wish.from + right * (side * most);
        const Query walls{.mask = kWalls, .ignore = wish.ignored};
        return !physics.Linecast(lens, beside, walls) && !physics.Linecast(beside, lens, walls);
    };
    return isSeen(kBeside) && isSeen(-kBeside) && IsFree(wish, lens) ? most : room;
}

// How much of a way is on the figure's side of a door, which may stand open. Whoever stands in it
// is on neither side. Beyond a gate lies no room: one sees past it.
float RoomBeforeDoor(const CameraArm::Reach& wish, Vec3 way, float length) {
    float room = length;
    for (const Collider* reach : Game::Instance().physics.OverlapSphere(
             wish.from + way * (length / 2), length / 2,
             {.mask = Layer::Bit(Layer::Doorway), .triggers = true})) {
        const Object& door = *reach->object;
        const auto* area = door.Get<BoxCollider>();
        const auto* leaves = door.Get<Opening>();
        if (!area || !leaves) continue; // somebody's senses, or a car's reach
        if (leaves->Kind == art::town::Mover::Gate) continue;
        const Vec3 from = door.ToLocal(wish.from), to = door.ToLocal(wish.from + way * length);
        if (from.z * to.z >= 0 || std::abs(from.z) < kInDoorway) continue;
        const float share = from.z / (from.z - to.z);
        if (std::abs(Blend(from, to, share).x) < area->Size.x / 2)
            room = std::min(room, length * share);
    }
    return room;
}

// From the figure to the lens: it leans less the farther round it goes.
struct Ways {
    Vec3 back, aside; // in lengths of the arm

    static float Beside(float turn) { return std::min(std::abs(turn) / 90, 1.f); }
    Vec3 At(float turn) const {
        return Normalize(About({0, 1, 0}, turn) * (back + aside * (1 - Beside(turn))));
    }
};

// How far round the figure the nearest way with enough room leads, in degrees; nothing if there is
// none. Rather to the same side as before.
std::optional<float> RoundToRoom(const CameraArm::Reach& wish, const Ways& ways, float enough,
                                 float before) {
    const auto isFree = [&](float turn) {
        const Vec3 way = ways.At(turn);
        return Room(wish, wish.from, way, enough) == enough &&
               RoomBeforeDoor(wish, way, enough) == enough;
    };
    if (isFree(0)) return 0;
    // Softly it would take long to arrive where there is just enough: so it goes for some more.
    const auto onwards = [&](float turn) {
        const float more = turn + std::copysign(kStep / 2, turn);
        return isFree(more) ? more : turn;
    };
    const float side = before < 0 ? -1.f : 1.f;
    for (float turn = kStep; turn <= wish.round + kRather * kStep; turn += kStep) {
        const float other = turn - kRather * kStep;
        if (turn <= wish.round && isFree(side * turn)) return onwards(side * turn);
        if (other > 0 && isFree(-side * other)) return onwards(-side * other);
    }
    return {};
}

// Between two walls nothing but the one ahead would show: there it looks for more room.
std::optional<float> RoundToView(const CameraArm::Reach& wish, const Ways& ways, float whole,
                                 float before) {
    if (Room(wish, wish.from, -Normalize(Level(ways.back)), kNose) < kNose)
        if (const auto round = RoundToRoom(wish, ways, kMore * whole, before)) return round;
    return RoundToRoom(wish, ways, kLittle * whole, before);
}

// Through a doorway one sees little but the wall around it. Answers how much of the arm is on the
// figure's side of such a wall.
float RoomBeforeWall(const CameraArm::Reach& wish, Vec3 way, Vec3 right, float length) {
    const Vec3 lens = wish.from + way * length;
    const auto wallAhead = [&](Vec3 aside) {
        const auto hit = Game::Instance().physics.Raycast(
            lens, aside * kAside - way, length * 1.1f,
            {.mask = Layer::Bit(Layer::Default), .ignore = wish.ignored});
        const bool isFaced = hit && Dot(hit->normal, way) > 0.8f;
        return isFaced ? Dot(lens - hit->point, way) : 0;
    };
    const float walls[] = {wallAhead(right), wallAhead(-right)};
    return std::min(walls[0], walls[1]) > 0 ? length - std::max(walls[0], walls[1]) : length;
}

float RoomInside(const CameraArm::Reach& wish, Vec3 way, Vec3 right, float length) {
    const float before =
        std::min(RoomBeforeWall(wish, way, right, length), RoomBeforeDoor(wish, way, length));
    return before < length && before - kWall > kInRoom ? before - kWall : length;
}

// A view that began in the ground, beside somebody who lies there, would see the world from below.
Vec3 OffTheGround(const CameraArm::Reach& wish) {
    constexpr float most = 0.5f, gap = 0.02f;
    const Vec3 up{0, 1, 0};
    const float height = Room(wish, wish.from, up, most);
    const Vec3 above = wish.from + up * height;
    const float room = Room(wish, above, -up, height);
    return room < height ? above - up * (room - gap) : wish.from;
}

// The tiny stand nearer to walls than a lens has room, and casts leave out what they begin in.
Vec3 OffTheWalls(const CameraArm::Reach& wish) {
    constexpr int ways = 8;
    const float room = wish.radius + 0.02f;
    Vec3 from = wish.from;
    if (IsFree(wish, from)) return from;
    for (int i = 0; i < ways; ++i) {
        const Vec3 way = About({0, 1, 0}, 360.f / ways * float(i)) * Vec3{0, 0, 1};
        const auto wall = Game::Instance().physics.Raycast(
            from, way, room, {.mask = kWalls, .ignore = wish.ignored});
        if (wall) from += wall->normal * (room + Dot(wall->normal, wall->point - from));
    }
    return from;
}

} // namespace

// Away from a wall beside the figure, which would fill half the view.
float CameraArm::Lean(const Reach& wish, Vec3 right, float length, float share) {
    const float side = std::abs(wish.offset.x) + length * kLean;
    const float roomRight = Room(wish, wish.from, right, side);
    const float roomLeft = Room(wish, wish.from, -right, side);
    lean_ = Blend(lean_, roomRight - roomLeft, share);
    return std::clamp(wish.offset.x + lean_, -roomLeft, roomRight);
}

// From so near one hardly sees the figure: so it hurries.
float CameraArm::Haste() const { return free_ < kLittle ? kHurries : 1; }

// The share of the arm that will be free in a moment if everything goes on as it does.
float CameraArm::Ahead(const Reach& wish, Vec3 from, Vec3 way, float length, float seconds) {
    const Vec3 end = from + way * length;
    const Vec3 before = std::exchange(end_, end);
    const bool rests = Distance(before, end) < 1e-4f; // then what is free now will be
    if (!isPlaced_ || seconds <= 0 || rests) return 1;
    const Vec3 next = end + (end - before) * (kMoment / seconds) - from;
    const Vec3 nextWay = Normalize(next);
    const Vec3 right = Normalize(Cross({0, 1, 0}, nextWay));
    return RoomBehind(wish, nextWay, right, Length(next)) / Length(next);
}

// While the view rests, only something that comes between can change it.
Vec3 CameraArm::Stretch(Reach wish, float seconds) {
    constexpr float kGlances = 0.1f; // seconds
    since_ += seconds;
    turns_ = isPlaced_ && since_ > 0 ? YawBetween(wish_.look, wish.look) / since_ : 0;
    const Vec3 step = wish.from - wish_.from;
    const bool walks = isPlaced_ && Length(Level(step)) > kWalk * seconds; // a jump is no way
    const bool comes = Dot(step, wish.look * Vec3{0, 0, 1}) < -kTowards * Length(step);
    stands_ = !isPlaced_ ? kSoon : walks ? 0 : stands_ + seconds;
    stays_ = !isPlaced_ ? kSoon : walks && !comes ? 0 : stays_ + seconds;
    if (isPlaced_ && rests_ && since_ < kGlances && IsSame(wish, wish_)) return lens_;
    since_ = 0;
    wish_ = wish;
    const auto state = [this] {
        return std::array{lean_, swing_, swung_, free_, squeeze_, squeezed_, shoulder_, freed_};
    };
    const std::array before = state();
    const bool wasPlaced = isPlaced_;
    const Vec3 goal = Inverse(wish.look) * (Sense(wish, seconds) - wish.from);
    const bool backsOff = Length(goal) > Length(shown_);
    const float gliding = wasPlaced ? Covered(seconds, backsOff ? kBacksOff : kGlides) : 1;
    const std::array now = state();
    rests_ =
        seconds > 0 && Distance(shown_, goal) < kUnseen &&
        std::ranges::equal(before, now, [](float a, float b) { return std::abs(a - b) < kUnseen; });
    nearly_ = Blend(nearly_, goal, gliding);
    shown_ = Blend(shown_, nearly_, gliding);
    return lens_ = wish.from + wish.look * shown_;
}

Vec3 CameraArm::Sense(Reach wish, float seconds) {
    wish.from = OffTheGround(wish);
    wish.from = OffTheWalls(wish);
    const float slowly = isPlaced_ ? Covered(seconds, kSlowly) : 1;
    const float whole = std::max(std::abs(wish.offset.z), 1e-3f);
    const Vec3 aside = wish.look * Vec3{1, 0, 0};
    const float lean = Lean(wish, aside, whole, slowly);
    const Ways ways{.back = wish.look * Vec3{0, 0, wish.offset.z > 0 ? 1.f : -1.f},
                    .aside = aside * (lean / whole)};
    const bool stands = stands_ >= kSoon;
    // In two steps, so that it also begins softly. Whoever turns meanwhile has turned on by then.
    const float swings = kSwings * Haste();
    const Quat onwards = About({0, 1, 0}, std::clamp(2 * swings * turns_, -kMostAhead, kMostAhead));
    const Ways soon{.back = onwards * ways.back, .aside = onwards * ways.aside};
    const auto round = stays_ >= kSoon ? RoundToView(wish, soon, whole, swing_) : 0;
    const float swinging = isPlaced_ ? Covered(seconds, swings) : 1;
    swing_ = Blend(swing_, round.value_or(0), swinging);
    swung_ = Blend(swung_, swing_, swinging);
    // The way to the lens begins at the figure, or the end of a wall would come between them.
    const Vec3 way = ways.At(swung_), right = About({0, 1, 0}, swung_) * aside;
    const float length = whole * (1 - kNearer * Ways::Beside(swung_));

    // No wall may come between them; so it draws near in time, and goes away again softly.
    const float room = RoomBehind(wish, way, right, length) / length;
    const float inside = stands ? RoomInside(wish, way, right, length) / length : 1;
    const float goal = std::min({room, inside, Ahead(wish, wish.from, way, length, seconds)});
    const float smoothing = goal < freed_ ? kNears : kLeaves * Haste();
    const float nearing = isPlaced_ ? Covered(seconds, smoothing) : 1;
    freed_ = Blend(freed_, goal, nearing);
    free_ = std::min(room, Blend(free_, freed_, nearing));
    const bool wasPlaced = std::exchange(isPlaced_, true);

    squeeze_ = Blend(squeeze_, round ? 0 : Ramp(kLittle, kNone, room), slowly);
    squeezed_ = Blend(squeezed_, squeeze_, slowly);
    const float lack = 1 - free_, above = kAbove * length;
    const bool rises = std::max(lack, squeezed_) > 1e-4f;
    const float headroom = rises ? Room(wish, wish.from, {0, 1, 0}, above) : 0;
    const float rise =
        std::min(headroom, std::max(kRise * length * lack * lack, above * squeezed_));
    // Behind it the ceiling may be lower than above the figure; along the wall it must not scrape.
    constexpr float gap = 0.03f;
    const float behind = rise > 0 ? std::max(free_ * length - gap, 0.f) : free_ * length;
    // On the side to which it leans; where that changes, softly.
    const float most = kShoulder * length * lack * (1 - Ways::Beside(swung_));
    const float shoulder = std::min(std::abs(lean) / kShoulder, 1.f) * most;
    const Vec3 side = lean < 0 ? -right : right;
    const Vec3 over = way * behind + Vec3{0, rise, 0};
    const Vec3 beside = side * Room(wish, wish.from + way * behind, side, shoulder);
    // Something beside the way, such as a post, may hide the figure from there.
    const float toShoulder = shoulder > 0 && SharePassed(wish, over + beside) < 1 ? 0 : 1;
    shoulder_ = wasPlaced ? Blend(shoulder_, toShoulder, slowly) : toShoulder;
    const Vec3 lens = over + beside * shoulder_;
    return wish.from + lens * (rise > 0 ? SharePassed(wish, lens) : 1);
}

void CameraArm::RiseBy(float height) {
    for (Vec3* at : {&wish_.from, &end_, &lens_}) at->y += height;
}

float CameraArm::Down() const { return kDown * Ramp(0.15f, 0.7f, squeezed_); }
