/*
 * Builds five kinds of rocket and the ring of points they start from. Each Rocket in the table
 * gives a height, a flash and its sparks; Build turns it into a climbing trail with a burst at the
 * top that waits until the climb is over. None of the systems plays by itself, so a rocket stands
 * idle until it is set off.
 */
#include "scenes/Fireworks.h"

#include "engine/audio/AudioSource.h"
#include "engine/objects/Resources.h"
#include "engine/render/Light.h"
#include "scenes/EffectRecipes.h"
#include "world/effects/FireWorksManager.h"
#include "world/effects/Firework.h"

namespace {

using enum ParticleRecipe::Shape;

constexpr float kSeenFrom = 900;
constexpr float kAround = 16; // metres from the manager to its points

struct Rocket {
    float height;
    Color flash;
    std::vector<ParticleRecipe> sparks;
};

// clang-format off
// They fly so many metres, and hang there.
ParticleRecipe Rays(int count, float metres, Color first, Color last) {
    // Drag takes speed away in proportion, so a spark gets speed / drag metres far in the end.
    // Here that is 2 * metres / 2: for 11 metres it starts at 22, and has done 99 percent of the
    // way after its 2.3 seconds. Speed and drag must change together.
    return Once(count, {.Spread = 180, .Speed = 2 * metres, .Gravity = 1.6f, .Drag = 2, .Form = Streak,
        .Lifetime = 2.3f, .StartSize = 0.3f, .StartColor = first, .EndColor = last, .Stretch = 0.95f, .Variety = 0.1f});
}
ParticleRecipe Pearls(int count, float metres, Color first, Color last) {
    // The same sum with 2.4 for both, which brakes harder.
    return Once(count, {.Spread = 180, .Speed = 2.4f * metres, .Gravity = 1.6f, .Drag = 2.4f, .Form = Glow,
        .Lifetime = 2.3f, .StartSize = 1.3f, .Growth = 0.7f, .StartColor = first, .EndColor = last, .Variety = 0.08f});
}
ParticleRecipe Hoop(Vec3 axis, float metres, Color color) {
    ParticleRecipe hoop = Pearls(55, metres, color, color);
    // Hollow at 90 degrees from the axis leaves only directions square to it, so the pearls make a
    // flat ring. No variety keeps it even.
    hoop.Way = axis, hoop.Spread = 90, hoop.Hollow = true, hoop.Variety = 0;
    return hoop;
}
ParticleRecipe Glitter(float metres, Color color) {
    return Once(150, {.Spread = 180, .Speed = 2 * metres, .Gravity = 2.2f, .Drag = 2, .Form = Glint,
        .Lifetime = 3, .StartSize = 0.3f, .Growth = 3, .StartColor = color, .EndColor = color, .Twinkle = 1, .Variety = 0.45f});
}
ParticleRecipe Willow() {
    return Once(130, {.Spread = 125, .Speed = 17, .Gravity = 4.2f, .Drag = 1.5f, .Form = Streak,
        .Lifetime = 3.8f, .StartSize = 0.24f, .StartColor = 0xffd878, .EndColor = 0xff8a28, .Stretch = 1.1f, .Twinkle = 0.2f});
}
ParticleRecipe Bloom(Color color) {
    return Once(1, {.Speed = 0, .Form = Glow, .Lifetime = 0.5f, .StartSize = 9, .Growth = 2.4f, .StartColor = color, .EndColor = color, .Alpha = 0.5f});
}
ParticleRecipe Climb(float height) {
    constexpr float drag = 1.4f;
    // The speed at which the drag leaves exactly the height after kClimb seconds, from height =
    // speed / drag * (1 - exp(-drag * time)). The trail lasts 0.2 seconds longer, to overlap the
    // burst.
    return Once(12, {.Spread = 0.7f, .Speed = height * drag / (1 - std::exp(-drag * Firework::kClimb)), .Drag = drag, .Form = Streak,
        .Lifetime = Firework::kClimb + 0.2f, .StartSize = 0.2f, .StartColor = 0xffc060, .EndColor = 0xff9040, .Stretch = 0.12f, .Twinkle = 0.4f});
}

std::vector<Rocket> Rockets() {
    // The place in this list decides the path in ResPath, so a new order swaps the kinds.
    return {
        {27, 0xff90b8, {Rays(170, 11, 0xff5a9a, 0xff8ac0), Pearls(60, 4.5f, 0xfff0c0, 0xffd060)}},
        {33, 0x80b0ff, {Pearls(210, 11.5f, 0x40a0ff, 0xb070ff), Rays(70, 6, 0xc0f0ff, 0x60d0ff)}},
        {23, 0x90ffa0, {Rays(120, 9, 0x50ff80, 0xe0ff50), Pearls(50, 4, 0xff5040, 0xff7030), Glitter(10, 0xffffff)}},
        {35, 0xffc870, {Willow(), Glitter(11, 0xffd070)}},
        {29, 0xff9878, {Hoop({0.5f, 0.5f, 1}, 11, 0xff4838), Hoop({1, 0.8f, -0.5f}, 9, 0x40e0e0), Rays(80, 5.5f, 0xffe080, 0xffa040)}},
    };
}
// clang-format on

void Build(Object& root, Rocket rocket) {
    AddParticles(root, Climb(rocket.height));
    Object& top = root.AddChild("Burst", {0, rocket.height, 0});
    // Goes into this call's own copy of the rocket, so the registered one does not gather a bloom
    // with each build.
    rocket.sparks.push_back(Bloom(rocket.flash));
    for (const ParticleRecipe& sparks : rocket.sparks)
        AddParticles(top.AddChild("Sparks"), sparks).Delay = Firework::kClimb;
    // Has to follow the last AddParticles, or a later system would miss these settings.
    for (ParticleSystem* system : root.GetAllBelow<ParticleSystem>(Among::All))
        system->PlaysByItself = false, system->Glows = true, system->SeenFrom = kSeenFrom;
    top.Add<Light>([&](Light& light) {
        light.Tint = rocket.flash;
        // Dark at first, so the rocket throws no light while it waits.
        light.Strength = 0, light.Reach = 70, light.OnlyAtNight = true;
    });
    root.Add<AudioSource>([](AudioSource& sound) { sound.Near = 40, sound.Far = 500; });
    root.Add<Firework>();
}

} // namespace

void RegisterFireworks(Resources& resources) {
    size_t kind = 0;
    for (const Rocket& rocket : Rockets())
        resources.Register(FireWorksManager::ResPath[kind++],
                           [rocket](Object& root) { Build(root, rocket); });
}

FireWorksManager& AddFireworks(Object& to) {
    Object& show = to.AddChild("Fireworks");
    // Steps of 135 degrees give 0, 135, 270, 45, 180, 315, 90 and 225 before they repeat, so up to
    // eight points are all different. Neighbours in the list lie about 30 metres apart.
    return show.Add<FireWorksManager>([&](FireWorksManager& manager) {
        // Each lies across the circle from the last.
        for (size_t i = 0; i < manager.posMax; ++i)
            manager.FirePoints[i] =
                show.AddChild("Point", Turned({0, 135 * float(i), 0}) * Vec3{0, 0, kAround});
    });
}
