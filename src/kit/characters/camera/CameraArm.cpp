#include "kit/characters/camera/CameraArm.h"

#include "engine/Game.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"

#include <utility>

namespace {

// In lengths of the arm.
constexpr float kLean = 0.25f; // how far it leans away from a wall
constexpr float kRise = 0.2f;  // how far it rises where there is no room behind
constexpr float kBeside = 0.17f;

// With its back to a wall the figure would be too near to be seen: so it is seen from above.
constexpr float kLittle = 0.25f, kNone = 0.12f; // shares of the arm that are free
constexpr float kAbove = 0.5f;                  // in lengths of the arm
constexpr float kDown = 60;                     // degrees
constexpr float kRound = 40; // degrees to both sides: beside a doorpost there is room

constexpr float kAside = 0.7f;             // of a way ahead: what lies beyond is hardly in view
constexpr float kWall = 0.3f, kInRoom = 1; // metres: how thick, and least room before it

// Seconds after which a third of a way is left.
constexpr float kSlowly = 0.2f, kQuickly = 0.12f, kCalmly = 0.5f;
constexpr float kMoment = 0.35f;

constexpr uint32_t kWalls = Layer::kGround & ~Layer::Bit(Layer::LooseProp);

float Room(const CameraArm::Reach& wish, Vec3 from, Vec3 way, float most) {
    if (most <= 0) return 0;
    const auto hit = Game::Instance().physics.SphereCast(from, wish.radius, way, most,
                                                         {.mask = kWalls, .ignore = wish.ignored});
    return hit ? hit->distance : most;
}

bool IsFree(const CameraArm::Reach& wish, Vec3 lens) {
    return Game::Instance()
        .physics.OverlapSphere(lens, wish.radius, {.mask = kWalls, .ignore = wish.ignored})
        .empty();
}

// A post is no wall: what shows on both sides of it is seen well enough, but not from within it.
float RoomBehind(const CameraArm::Reach& wish, Vec3 from, Vec3 way, Vec3 right, float most) {
    const float room = Room(wish, from, way, most);
    if (room == most) return most;
    const auto beside = [&](Vec3 side) {
        return Room(wish, from + side * Room(wish, from, side, most * kBeside), way, most);
    };
    const float past = std::min(beside(right), beside(-right));
    return past > room && IsFree(wish, from + way * past) ? past : room;
}

// No more than enough of it, also where the view would have to turn for it.
float RoomAround(const CameraArm::Reach& wish, Vec3 from, Vec3 way, float room, float enough) {
    for (const float aside : {-kRound, kRound})
        if (room < enough)
            room = std::max(room, Room(wish, from, About({0, 1, 0}, aside) * way, enough));
    return room;
}

// Through a doorway one sees little but the wall around it. Answers how much of the arm is on the
// figure's side of such a wall.
float RoomInside(const CameraArm::Reach& wish, Vec3 from, Vec3 way, Vec3 right, float length) {
    const Vec3 lens = from + way * length;
    const auto wallAhead = [&](Vec3 aside) {
        const auto hit = Game::Instance().physics.Raycast(
            lens, aside * kAside - way, length * 1.1f,
            {.mask = Layer::Bit(Layer::Default), .ignore = wish.ignored});
        const bool isFaced = hit && Dot(hit->normal, way) > 0.8f;
        return isFaced ? Dot(lens - hit->point, way) : 0;
    };
    const float walls[] = {wallAhead(right), wallAhead(-right)};
    const float room = length - std::max(walls[0], walls[1]) - kWall;
    return std::min(walls[0], walls[1]) > 0 && room > kInRoom ? room : length;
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

} // namespace

// Away from a wall beside the figure, which would fill half the view.
float CameraArm::Lean(const Reach& wish, Vec3 right, float length, float share) {
    const float side = std::abs(wish.offset.x) + length * kLean;
    const float roomRight = Room(wish, wish.from, right, side);
    const float roomLeft = Room(wish, wish.from, -right, side);
    lean_ = Blend(lean_, roomRight - roomLeft, share);
    return std::clamp(wish.offset.x + lean_, -roomLeft, roomRight);
}

// The share of the arm that will be free in a moment if everything goes on as it does.
float CameraArm::Ahead(const Reach& wish, Vec3 from, Vec3 way, float length, float seconds) {
    const Vec3 end = from + way * length;
    const Vec3 before = std::exchange(end_, end);
    const bool rests = Distance(before, end) < 1e-4f; // then what is free now will be
    if (!isPlaced_ || seconds <= 0 || rests) return 1;
    const Vec3 next = end + (end - before) * (kMoment / seconds) - from;
    const Vec3 nextWay = Normalize(next);
    const Vec3 right = Normalize(Cross({0, 1, 0}, nextWay));
    return RoomBehind(wish, from, nextWay, right, Length(next)) / Length(next);
}

Vec3 CameraArm::Stretch(Reach wish, float seconds) {
    wish.from = OffTheGround(wish);
    const float slowly = isPlaced_ ? Covered(seconds, kSlowly) : 1;
    const float calmly = isPlaced_ ? Covered(seconds, kCalmly) : 1;
    const float length = std::max(std::abs(wish.offset.z), 1e-3f);
    const Vec3 right = wish.look * Vec3{1, 0, 0};
    const Vec3 way = wish.look * Vec3{0, 0, wish.offset.z > 0 ? 1.f : -1.f};
    const Vec3 from = wish.from + right * Lean(wish, right, length, slowly);

    // No wall may come between them; so it draws near in time, and goes away again softly.
    const float room = RoomBehind(wish, from, way, right, length) / length;
    const float inside = RoomInside(wish, from, way, right, length) / length;
    const float goal = std::min({room, inside, Ahead(wish, from, way, length, seconds)});
    const float share = goal > free_ ? slowly : Covered(seconds, kQuickly);
    free_ = isPlaced_ ? std::min(room, Blend(free_, goal, share)) : room;
    isPlaced_ = true;

    const float around = RoomAround(wish, from, way, room * length, kLittle * length) / length;
    const float lack = 1 - free_, squeeze = Ramp(kLittle, kNone, around), above = kAbove * length;
    const bool rises = std::max({lack, squeeze, squeeze_, squeezed_}) > 1e-4f;
    const float headroom = rises ? Room(wish, from, {0, 1, 0}, above) : 0;
    squeeze_ = Blend(squeeze_, squeeze * headroom / above, calmly);
    squeezed_ = Blend(squeezed_, squeeze_, calmly); // in two steps, so that it also begins softly
    const float rise =
        std::min(headroom, std::max(kRise * length * lack * lack, above * squeezed_));
    return from + way * (free_ * length) + Vec3{0, rise, 0};
}

float CameraArm::Down() const { return kDown * squeezed_; }
