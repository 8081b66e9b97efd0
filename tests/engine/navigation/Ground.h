// Small places to walk in.
#pragma once

#include "engine/Game.h"
#include "engine/navigation/NavAgent.h"
#include "engine/navigation/NavMesh.h"
#include "engine/objects/World.h"

// Takes two corners, while a NavBox is given by its middle and half its size. Each part of low
// must be at most that of high.
inline NavBox BoxBetween(Vec3 low, Vec3 high, NavArea area = kNavBlocked) {
    return {(low + high) / 2, (high - low) / 2, {}, area};
}

inline NavGeometry Field(float half) { // its ground is at height 0
    return {.boxes = {BoxBetween({-half, -1, -half}, {half, 0, half}, kNavGround)}};
}

// Equal to 20 steps of 0.17 m, so the last step of a flight ends level with the floor above.
constexpr float kFloor = 3.4f;

// 44 by 11 m, three floors: a corridor 3 m wide, four class rooms with doors of 1.1 m, and between
// the floors a flight of 20 steps.
inline NavGeometry School() {
    NavGeometry school{.boxes = {BoxBetween({-3, -1, -6}, {47, 0, 14}, kNavGround)}};
    for (int floor = 0; floor < 3; ++floor) {
        const float y = float(floor) * kFloor, top = y + kFloor, ceiling = top - 0.2f;
        const auto wall = [&](float x0, float x1, float z0, float z1) {
            school.boxes.push_back(BoxBetween({x0, y, z0}, {x1, ceiling, z1}));
        };
        const auto slab = [&](float x0, float x1, float z0, float z1) {
            school.boxes.push_back(BoxBetween({x0, ceiling, z0}, {x1, top, z1}, kNavGround));
        };
        // The four slabs leave a hole from 36 to 38 in x and from 2 to 7.6 in z, through which the
        // stairs come up.
        slab(0, 36, 0, 11);
        slab(36, 44, 0, 2);
        slab(36, 44, 7.6f, 11);
        slab(38, 44, 2, 7.6f);
        for (int step = 0; step < 20; ++step) {
            // 20 steps of 0.28 m are 5.6 m, from 2 to 7.6, the whole length of the hole.
            const float height = y + float(step + 1) * 0.17f, z = 2 + float(step) * 0.28f;
            // A step is 0.25 m thick, but the lowest would then reach below the floor: 0.17 - 0.25
            // is less than 0, so it starts at y.
            school.boxes.push_back(BoxBetween({36.2f, std::max(y, height - 0.25f), z},
                                              {37.8f, height, z + 0.28f}, kNavGround));
        }
        wall(0, 44, 10.8f, 11);
        wall(0, 0.2f, 0, 10.8f);
        wall(43.8f, 44, 0, 10.8f);
        // On the ground floor this wall stops at 39 and goes on at 41.5, which leaves an entrance
        // of 2.5 m.
        wall(0, floor ? 44.f : 39.f, 0, 0.2f);
        if (!floor) wall(41.5f, 44, 0, 0.2f);
        for (int room = 0; room < 4; ++room) {
            const float x = float(room) * 9;
            // The front wall ends at 7.8 and the side wall stands at 8.9. The 1.1 m between them
            // are the door.
            wall(x, x + 7.8f, 3.2f, 3.4f);
            wall(x + 8.9f, x + 9, 3.2f, 10.8f);
        }
    }
    return school;
}

inline NavAgent& Walker(Game& game, Vec3 at) {
    return game.world.Add("walker", at).Add<NavAgent>();
}

// Answers whether it came to be within the seconds.
template <class F> bool PlayUntil(Game& game, float seconds, F isReached) {
    // The condition is asked after each step and not before the first: with 0 seconds the answer
    // is no, even if it already holds.
    for (float past = 0; past < seconds; past += 0.05f) {
        game.Advance(0.05f);
        if (isReached()) return true;
    }
    return false;
}
