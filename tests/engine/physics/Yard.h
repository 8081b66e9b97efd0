// A flat yard to try physics in, with its ground at height 0.
#pragma once

#include "engine/Game.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"

#include <gtest/gtest.h>

class Yard : public testing::Test {
protected:
    // The box is 2 high around -1, which puts its top at 0; having no body, it stays there.
    Yard() { AddBox("ground", {0, -1, 0}, {100, 2, 100}); }

    // The place is the middle of the box, so a crate of size 1 stands on the ground at 0.5.
    Object& AddBox(const char* name, Vec3 at, Vec3 size = {1}) {
        Object& object = game.world.Add(name, at);
        object.Add<BoxCollider>().Size = size;
        return object;
    }
    RigidBody& AddCrate(const char* name, Vec3 at, Vec3 size = {1}) {
        return AddBox(name, at, size).Add<RigidBody>();
    }
    // Each frame lasts exactly one physics step, so tests can count calls by steps.
    void Steps(int count) {
        while (count--) game.Advance(game.time.StepSeconds);
    }

    Game game;
};

inline void ExpectNear(Vec3 a, Vec3 b, float tolerance = 0.01f) {
    EXPECT_LT(Distance(a, b), tolerance) << a.x << ' ' << a.y << ' ' << a.z;
}
