// Level ground for whoever moves about in a test.
#pragma once

#include "Playing.h"
#include "engine/physics/Collider.h"
#include "kit/characters/CharacterController.h"

class OpenField : public PlayingTest {
protected:
    OpenField() { AddBox("Ground", {0, -1, 0}, {100, 2, 100}); }
    Object& AddBox(const char* name, Vec3 middle, Vec3 size) {
        Object& box = game.world.Add(name, middle);
        box.Add<BoxCollider>().Size = size;
        return box;
    }
    // Who can walk, and has this ability.
    template <class T> T& AddSomebody(Vec3 at, const char* tag = "Character 1") {
        Object& somebody = game.world.Add("Somebody", at);
        somebody.tag = tag;
        T& ability = somebody.Add<T>();
        somebody.Add<CharacterController>();
        return ability;
    }
};
