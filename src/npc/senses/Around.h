// A sphere that goes along with somebody and notices who comes into it.
#pragma once

#include "engine/physics/Collider.h"
#include "kit/Layers.h"

template <class Sense> void AddAround(Object& character, std::string name, float radius) {
    Object& around = character.AddChild(std::move(name), {0, 1, 0});
    around.SetLayer(Layer::Doorway);
    around.Add<Sense>();
    around.Add<SphereCollider>([&](SphereCollider& sphere) {
        sphere.Radius = radius;
        sphere.SetTrigger(true);
    });
}
