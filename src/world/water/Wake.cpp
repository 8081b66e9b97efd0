/*
 * Builds spray, rings and bubbles as particle children of a character, through one helper that
 * sets what they share. None plays by itself: the caller keeps the reference, plays the part when
 * needed and ends it with StopWake.
 */
#include "world/water/Wake.h"

#include "engine/render/ParticleSystem.h"
#include "world/water/Water.h"

namespace {

ParticleSystem& AddWaiting(Object& to, const char* name, ParticleSystem::Shape form, Vec3 at = {}) {
    return to.AddChild(name, at).Add<ParticleSystem>([&](ParticleSystem& p) {
        p.PlaysByItself = false;
        p.Form = form;
        p.Scale = ParticleSystem::Scaling::Hierarchy;
        p.EndColor = 0xdff4ff;
    });
}

} // namespace

ParticleSystem& AddSpray(Object& character) {
    ParticleSystem& p = AddWaiting(character, "Spray", ParticleSystem::Shape::Drop);
    p.Area = {0.6f, 0, 0.6f};
    p.Spread = 32, p.Speed = 4.2f, p.Gravity = 9.8f, p.Variety = 0.6f;
    p.Lifetime = 0.85f, p.StartSize = 0.07f;
    return p;
}

ParticleSystem& AddRipples(Object& character) {
    ParticleSystem& p = AddWaiting(character, "Ripples", ParticleSystem::Shape::Ring);
    p.Rate = 2.2f, p.Speed = 0;
    p.Lifetime = 1.5f, p.StartSize = 0.6f, p.Growth = 3.6f, p.Alpha = 0.35f;
    return p;
}

ParticleSystem& AddBubbles(Object& character) {
    // Starts 0.85 up and 0.6 along z from the character's origin, while the other two start at the
    // origin.
    ParticleSystem& p =
        AddWaiting(character, "Bubbles", ParticleSystem::Shape::Bubble, {0, 0.85f, 0.6f});
    p.Rate = 9, p.Speed = 0.7f, p.Flutter = 0.2f, p.Variety = 0.5f;
    p.Lifetime = 1.1f, p.StartSize = 0.08f;
    return p;
}

// Whoever has come ashore out of sight would else stand on land with rings around them.
void StopWake(ParticleSystem& part) {
    constexpr float kBelow = 0.1f; // metres: rings lie on the water
    part.Stop();
    // Looks a little lower, since a part level with the surface might just miss the water.
    if (Water::At(part.object->Position() - Vec3{0, kBelow, 0})) return;
    // Rings already out may live for 1.5 seconds after Stop; this removes them at once.
    part.SetEnabled(false);
    part.SetEnabled(true);
}
