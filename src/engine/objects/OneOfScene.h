// A component of which a scene has one, on an object of its own, made when first asked for.
//   Skidmarks& marks = OneOfScene<Skidmarks>("Skidmarks");
#pragma once

#include "engine/Game.h"
#include "engine/objects/World.h"

template <class T> T& OneOfScene(const char* name) {
    World& world = Game::Instance().world;
    T* one = world.FindFirst<T>();
    return one ? *one : world.Add(name).Add<T>();
}
