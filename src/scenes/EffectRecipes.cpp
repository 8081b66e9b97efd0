/*
 * Turns a few small makers of particles into the list of recipes that the effects are built from.
 * Puffs, Stars, Sparks and their like each give one sort of particle; Hits, Marks, Magic,
 * FireAndSteam, WaterAndWind and Showers put these together under a name and with a way to end;
 * EffectRecipes joins the lists. Only AddParticles touches an object, on which it puts one recipe
 * as a ParticleSystem. The order of the parts counts, since the first sits on the effect's own
 * object and shows the mark, if there is one.
 */
#include "scenes/EffectRecipes.h"

namespace {

using enum ParticleRecipe::Shape;
using enum EffectRecipe::End;
using art::Mark;
using Recipes = std::vector<EffectRecipe>;

// Given to the Shield and to the second part of Fire; the other recipes keep the default scaling.
constexpr auto kAll = ParticleRecipe::Scaling::Hierarchy;
// Particles that go kOut leave along z, so whoever places such an effect has to turn its z away
// from the surface.
constexpr Vec3 kOut{0, 0, 1}, kDown{0, -1, 0}; // out of what is hit

// clang-format off
ParticleRecipe Puffs(int count, float size, Color first, Color last, float seconds = 0.6f) {
    // Radius and speed follow from the size, so one number scales the whole cloud. With a drag of
    // 4 a puff gets no further than a quarter of its speed: size 0.14 gives speed 1.54 and 0.39
    // metres, size 0.4 gives 4.4 and 1.1 metres.
    return Once(count, {.Way = kOut, .Spread = 85, .Radius = size / 3, .Speed = 11 * size, .Gravity = -0.8f, .Drag = 4,
        .Lifetime = seconds, .StartSize = size, .Growth = 1.8f, .StartColor = first, .EndColor = last, .Variety = 0.4f});
}
ParticleRecipe Stars(int count, float size, float speed, float seconds) {
    // The drag of 3.5 keeps the stars near: a speed of 2.6 carries them 0.74 metres at most, and
    // the 5.5 of a crash 1.57, apart from what they fall.
    return Once(count, {.Way = kOut, .Spread = 80, .Radius = 0.05f, .Speed = speed, .Gravity = 2, .Drag = 3.5f, .Form = Star, .Glows = true,
        .Lifetime = seconds, .StartSize = size, .StartColor = 0xffd84a, .EndColor = 0xffb020});
}
ParticleRecipe Sparks(int count, float speed, float size = 0.035f) {
    return Once(count, {.Way = kOut, .Spread = 100, .Speed = speed, .Gravity = 6, .Drag = 4, .Form = Streak, .Glows = true,
        .Lifetime = 0.4f, .StartSize = size, .StartColor = 0xffe070, .EndColor = 0xff7a20, .Stretch = 0.06f, .Variety = 0.5f});
}
ParticleRecipe Flash(float size, Color color) {
    // Starts at half the size asked for and doubles, so the size is the one at the end: 0.9 begins
    // as 0.45.
    return Once(1, {.Way = kOut, .Radius = 0.1f, .Speed = 0, .Form = Glint, .Glows = true,
        .Lifetime = 0.22f, .StartSize = size / 2, .Growth = 2, .StartColor = color, .EndColor = color});
}
ParticleRecipe Chips(int count, ParticleRecipe::Shape form, float size, Color first, Color last) {
    return Once(count, {.Way = kOut, .Spread = 65, .Speed = 2.6f, .Gravity = 7, .Drag = 1, .Form = form,
        .Lifetime = 0.7f, .StartSize = size, .StartColor = first, .EndColor = last, .Stretch = 0.07f, .Variety = 0.5f});
}
std::vector<ParticleRecipe> Confetti(float speed) {
    std::vector<ParticleRecipe> all;
    // One recipe has a single pair of colours, so each of the four colours becomes a system of its
    // own, with 12 pieces: 48 in all.
    for (const Color color : {0xff6f91, 0xffd24a, 0x5ad1c8, 0x7aa8ff})
        all.push_back(Once(12, {.Spread = 100, .Speed = speed, .Gravity = 3, .Drag = 2.6f, .Flutter = 0.6f, .Form = Petal,
            .Lifetime = 2.2f, .StartSize = 0.18f, .StartColor = color, .EndColor = color, .Variety = 0.5f}));
    return all;
}
// As in a cartoon: a white cloud, stars and paper.
std::vector<ParticleRecipe> Bang() {
    // The confetti leads the list, so its first colour lands on the effect's own object, and the
    // cloud and the stars on children. Together they are 48 + 16 + 12 = 76 particles in six
    // systems.
    std::vector<ParticleRecipe> all = Confetti(9);
    all.push_back(Once(16, {.Spread = 100, .Radius = 0.3f, .Speed = 6, .Gravity = -1, .Drag = 4,
        .Lifetime = 0.9f, .StartSize = 0.9f, .Growth = 1.8f, .StartColor = 0xffffff, .EndColor = 0xffe6c0, .Variety = 0.4f}));
    all.push_back(Stars(12, 0.45f, 10, 0.9f));
    return all;
}
// Stars at even distances, that stay with whatever turns them.
std::vector<ParticleRecipe> Round(int count) {
    std::vector<ParticleRecipe> all;
    for (int i = 0; i < count; ++i) {
        // With a count of 5 the stars stand at 0, 72, 144, 216 and 288 degrees. A count of 0 gives
        // an empty list, and never gets as far as this division.
        const float angle = 2 * kPi * float(i) / float(count);
        // Each star is a system of its own, because Way is what sets its place: with no spread and
        // no speed it stays 0.24 out in that direction. Duration and lifetime are both 2, so the
        // next star comes as the last one goes.
        all.push_back({.Duration = 2, .Rate = 0, .Burst = 1, .Way = {std::cos(angle), 0, std::sin(angle)}, .Spread = 0, .Radius = 0.24f, .Speed = 0,
            .Follows = true, .Form = Star, .Lifetime = 2, .StartSize = 0.15f, .StartColor = 0xffe04a, .EndColor = 0xffd030, .Variety = 0});
    }
    return all;
}
ParticleRecipe Stain(float size, Color color, float alpha) {
    // With no speed it stays where it was made, for its seven seconds.
    return Once(1, {.Speed = 0, .Form = Flake, .Sticks = true, .Lifetime = 7, .StartSize = size, .StartColor = color, .EndColor = color, .Alpha = alpha});
}

// Never tells nothing of how long the particles live. Those of AttackSpark have 0.4 seconds at the
// longest in their recipes, yet its object stays until its maker removes it.
Recipes Hits() {
    return {
        {"Dust", PlayedOut, {Puffs(9, 0.14f, 0xfffaf0, 0xf0e6d4)}},
        {"Straw", PlayedOut, {Chips(14, Streak, 0.03f, 0xf2d070, 0xd9b45e)}},
        {"Splash", PlayedOut, {Chips(12, Drop, 0.06f, 0x9fdcff, 0xe8f8ff)}},
        {"Spark", PlayedOut, {Stars(6, 0.15f, 2.6f, 0.4f)}},
        {"Stars", PlayedOut, {Stars(7, 0.26f, 3.6f, 0.8f)}},
        {"Crash", PlayedOut, {Puffs(10, 0.4f, 0xffffff, 0xe4e0dc, 0.9f), Stars(9, 0.34f, 5.5f, 0.9f)}},
        {"WetSpot", PlayedOut, {Stain(0.36f, 0x40566a, 0.45f)}},
        {"AttackSpark", Never, {Sparks(18, 6), Flash(0.9f, 0xffd060)}},
        {"AttackSparkStar", Never, {Stars(9, 0.22f, 3.4f, 0.6f), Flash(0.7f, 0xffb0d8)}},
        {"SparkSmoke", Never, {Puffs(5, 0.13f, 0xe8e4e0, 0xc8c8d0), Sparks(9, 4)}},
        {"Landing", PlayedOut, {
            Once(16, {.Area = {0.5f, 0.3f, 0.1f}, .Way = kOut, .Spread = 88, .Radius = 0.15f, .Speed = 2.6f, .Gravity = -0.4f, .Drag = 4,
                .Lifetime = 0.9f, .StartSize = 0.3f, .Growth = 1.8f, .StartColor = 0xfffaf0, .EndColor = 0xeadfce, .Variety = 0.4f})}},
        {"Dizzy", Never, Round(5)},
        {"Confetti", PlayedOut, Confetti(5)},
        {"Collapse", PlayedOut, {
            Once(30, {.Area = {4.5f, 4.5f, 1}, .Way = kOut, .Spread = 80, .Radius = 0.4f, .Speed = 2.6f, .Gravity = -0.5f, .Drag = 1.5f,
                .Lifetime = 2.2f, .StartSize = 1.3f, .Growth = 1.8f, .StartColor = 0xfff6e6, .EndColor = 0xeadfce, .Variety = 0.45f}),
            Stars(10, 0.4f, 8, 1)}},
        {"Decal", PlayedOut, {Stain(0.13f, 0x6fb4e8, 0.85f)}},
        {"DecalSyuriken", PlayedOut, {Stain(0.24f, 0xffffff, 1)}, Mark::ThrowingStar},
        {"Debris", Never, {Puffs(8, 0.18f, 0xf0e2c8, 0xe0d4c0), Chips(8, Flake, 0.05f, 0x8a7a68, 0x8a7a68)}},
        {"Smoke", Never, {Puffs(4, 0.07f, 0xd8d8e0, 0xf4f4f8, 0.45f)}},
        {"Explosion", PlayedOut, Bang()},
        {"ToyExplosion", PlayedOut, {Stars(24, 0.4f, 8, 1.2f), Once(24, {.Spread = 100, .Radius = 0.5f, .Speed = 5, .Gravity = -1, .Drag = 3,
            .Lifetime = 1.9f, .StartSize = 1.2f, .Growth = 1.9f, .StartColor = 0xfff4fa, .EndColor = 0xffd0e4, .Variety = 0.4f})}},
    };
}

// Over a head: one that stays for two seconds, one that throbs, and several that drift off.
ParticleRecipe Shown(float height, float rise) {
    // The height is where the sign starts and the rise its first speed, which a drag of 2 uses up
    // after about half as many metres. ArrowUp goes from 0.44 to about 0.61, and ArrowDown, with
    // its negative rise, from 0.64 to about 0.47, so both cross much the same stretch.
    return Once(1, {.Spread = 0, .Radius = height, .Speed = rise, .Drag = 2, .Follows = true, .Lifetime = 2, .StartSize = 0.26f, .Variety = 0});
}
ParticleRecipe Throbbing() { // right on the hair: beside it, it would seem the neighbour's
    // A new one comes every 0.7 seconds and lives for 0.8, so the two overlap a little and the
    // mark never blinks out between beats. Once would not do here, as it ends after one burst.
    return {.Duration = 0.7f, .Rate = 0, .Burst = 1, .Way = {0.2f, 1, 0.2f}, .Spread = 0, .Radius = 0.42f, .Speed = 0, .Follows = true,
        .Lifetime = 0.8f, .StartSize = 0.15f, .Growth = 1.5f, .Variety = 0};
}
ParticleRecipe Drifting(float radius) {
    // One every 0.7 seconds with a life of 2.1 makes three in the air at a time, each further off
    // and larger than the next. The wind lifts them, as they have no speed of their own.
    return {.Duration = 0.7f, .Rate = 0, .Burst = 1, .Spread = 35, .Radius = radius, .Speed = 0, .Flutter = 0.12f, .Wind = {0.05f, 0.26f, 0}, .Follows = true,
        .Lifetime = 2.1f, .StartSize = 0.1f, .Growth = 2.2f, .Variety = 0};
}

Recipes Marks() {
    Recipes all = {
        {"Heart", Never, {Drifting(0.36f)}, Mark::Heart},
        {"Anger", Never, {Throbbing()}, Mark::Anger},
        {"Fun", Never, {Drifting(0.36f)}, Mark::Note},
        {"ZZZ", WithWearer, {Drifting(0.28f)}, Mark::Sleep},
        {"ArrowUp", PlayedOut, {Shown(0.44f, 0.35f)}, Mark::Up},
        {"ArrowDown", PlayedOut, {Shown(0.64f, -0.35f)}, Mark::Down},
        {"MarkFaceSmile", PlayedOut, {Shown(0.48f, 0.12f)}, Mark::Smile},
        {"MarkFaceAngry", PlayedOut, {Shown(0.48f, 0.12f)}, Mark::Frown},
    };
    // Set for the whole list, so a mark added above gets it too. Build gives such effects a
    // ClearOfRoof.
    for (EffectRecipe& mark : all) mark.isOverHead = true;
    return all;
}

// A ball of light that grows or shrinks, and glints that go with it.
std::vector<ParticleRecipe> Sphere(float from, float to, float seconds, Color color) {
    // Growth is the last size divided by the first: 0.3 to 2 is about 6.7, and 3.2 to 0.2 is
    // 0.0625, so from must not be 0. The glints take their direction from the same difference: 1.7
    // * 0.6 / 0.6 = 1.7 outwards for Sphere, and -3 * 0.6 / 1.4 = -1.29, which is inwards, for
    // SphereReverse. Seconds must not be 0 either.
    return {Once(1, {.Speed = 0, .Follows = true, .Form = Bubble, .Glows = true,
                .Lifetime = seconds, .StartSize = from, .Growth = to / from, .StartColor = color, .EndColor = color, .Variety = 0}),
            Once(22, {.Spread = 180, .Radius = from * 0.6f, .Speed = (to - from) * 0.6f / seconds, .Follows = true, .Form = Glint, .Glows = true,
                .Lifetime = seconds * 1.2f, .StartSize = 0.26f, .Growth = 0.5f, .StartColor = 0xfff0a0, .EndColor = color})};
}

Recipes Magic() {
    // Charm, Shield and Glitter are made without Once, so they run on until something else ends
    // them: EffectAnime for Charm, by way of Risen, and their maker for the other two. The bubbles
    // of the Shield come twice a second and live for 1.5, so three overlap and it shows no gap.
    return {
        {"Sphere", PlayedOut, Sphere(0.3f, 2, 0.6f, 0x70d0ff)},
        {"SphereReverse", PlayedOut, Sphere(3.2f, 0.2f, 1.4f, 0xc090ff)},
        {"SphereReverseShort", PlayedOut, Sphere(2.4f, 0.2f, 0.5f, 0x80e0ff)},
        {"Charm", Risen, {
            {.Rate = 45, .Spread = 90, .Hollow = true, .Radius = 0.55f, .Speed = 0.15f, .Gravity = -0.5f, .Form = Glint, .Glows = true,
                .Lifetime = 1.1f, .StartSize = 0.24f, .Growth = 0.4f, .StartColor = 0xffe070, .EndColor = 0xffb0d0, .Twinkle = 0.4f},
            {.Rate = 5, .Speed = 0, .Form = Ring, .Glows = true,
                .Lifetime = 0.7f, .StartSize = 1.1f, .Growth = 1.4f, .StartColor = 0xffe890, .EndColor = 0xffc860, .Variety = 0}}},
        {"Shield", Never, {
            {.Rate = 2, .Speed = 0, .Follows = true, .Form = Bubble, .Glows = true,
                .Lifetime = 1.5f, .StartSize = 1, .Growth = 1.05f, .StartColor = 0x80e0ff, .EndColor = 0xc0a0ff, .Alpha = 0.6f, .Variety = 0, .Scale = kAll}}},
        {"Glitter", Never, {
            {.Delay = -2, .Rate = 5, .Area = {0.4f, 0.1f, 0.4f}, .Speed = 0.6f, .Form = Glint, .Glows = true,
                .Lifetime = 2, .StartSize = 0.5f, .Growth = 0.5f, .StartColor = 0xffe070, .EndColor = 0xffc040, .Twinkle = 0.5f, .Variety = 0.4f}}},
    };
}

// Fire and steam are there at once, also in frozen time.
Recipes FireAndSteam() {
    // A Delay of minus the lifetime starts a system as if it had run that long, and so with its
    // full number: 24 a second for 0.75 seconds are 18 flames. Whoever changes such a lifetime
    // must change the Delay with it. CarSmoke, Singed and Chimney set no Delay and build up from
    // nothing. Singed is the one that ends: 9 a second for 5 seconds are 45 puffs, the last gone
    // after about 6.3.
    return {
        {"Fire", Never, {
            {.Delay = -0.75f, .Rate = 24, .Area = {0.34f, 0.05f, 0.3f}, .Spread = 10, .Radius = 0.2f, .Speed = 0.55f, .Gravity = -1.7f, .Flutter = 0.08f, .Form = Flame, .Glows = true,
                .Lifetime = 0.75f, .StartSize = 1, .Growth = 0.3f, .StartColor = 0xffb02a, .EndColor = 0xf03c14, .Variety = 0.4f},
            {.Delay = -1.5f, .Rate = 7, .Area = {0.4f, 0.2f, 0.4f}, .Spread = 20, .Radius = 0.3f, .Speed = 1.1f, .Flutter = 0.3f, .Form = Glow, .Glows = true,
                .Lifetime = 1.5f, .StartSize = 0.11f, .Growth = 0.5f, .StartColor = 0xffc040, .EndColor = 0xff5020, .Twinkle = 0.5f, .Variety = 0.5f, .Scale = kAll}}},
        {"Yuge", Never, {
            {.Delay = -2.1f, .Rate = 6, .Area = {0.1f, 0, 0.1f}, .Spread = 10, .Speed = 0.25f, .Flutter = 0.05f, .Form = Mist,
                .Lifetime = 2.1f, .StartSize = 0.14f, .Growth = 2.6f, .Alpha = 0.3f, .SeenFrom = 18}}},
        {"YugeFuro", Never, {
            {.Delay = -4.5f, .Rate = 13, .Area = {1, 0.1f, 1}, .Spread = 25, .Radius = 0.2f, .Speed = 0.4f, .Flutter = 0.12f, .Form = Mist,
                .Lifetime = 4.5f, .StartSize = 0.9f, .Growth = 2.4f, .Alpha = 0.2f, .Variety = 0.5f, .SeenFrom = 25}}},
        {"CarSmoke", Never, {
            {.Rate = 10, .Area = {0.4f, 0, 0.4f}, .Speed = 1.2f, .Flutter = 0.15f, .Wind = {0.2f, 0, 0},
                .Lifetime = 2, .StartSize = 0.3f, .Growth = 3, .StartColor = 0x5a5660, .EndColor = 0xb8b8c0, .Alpha = 0.8f}}},
        {"Singed", PlayedOut, {
            {.Loops = false, .Duration = 5, .Rate = 9, .Way = kOut, .Spread = 20, .Radius = 0.08f, .Speed = 0.5f, .Gravity = -0.3f, .Flutter = 0.08f,
                .Lifetime = 1.3f, .StartSize = 0.1f, .Growth = 2.8f, .StartColor = 0x565260, .EndColor = 0xb8b8c0, .Alpha = 0.8f}}},
        {"Grill", Never, {
            {.Delay = -4, .Rate = 6, .Area = {0.6f, 0, 0.25f}, .Spread = 10, .Speed = 0.7f, .Drag = 0.2f, .Flutter = 0.2f, .Wind = {0.35f, 0, 0.15f}, .Form = Mist,
                .Lifetime = 4, .StartSize = 0.28f, .Growth = 4.5f, .StartColor = 0xfff0e0, .EndColor = 0xffe8d4, .Alpha = 0.4f, .SeenFrom = 90}}},
        {"Chimney", Never, {
            {.Rate = 3, .Spread = 10, .Speed = 1.3f, .Drag = 0.2f, .Flutter = 0.3f, .Wind = {0.5f, 0, 0.15f}, .Form = Mist,
                .Lifetime = 8, .StartSize = 1.4f, .Growth = 3.4f, .Alpha = 0.75f, .SeenFrom = 300}}},
    };
}

Recipes WaterAndWind() {
    // In Shower and Fountain the parts fit each other by numbers. A shower drop falls 2.4 * 0.54 +
    // 3.5 * 0.54 * 0.54 = 2.3 metres, just past the rings at 2.17. The fountain's outer jets, 27
    // degrees off upright at 4.9, are some 2.8 metres out and 2.1 below their start after 1.24
    // seconds, and there the mist lies: 3.5 metres away, 52 degrees off straight down. Change a
    // speed, and the rings or the mist must move too. The empty braces leave out the mark, to get
    // to the sound.
    return {
        {"WaterSplash", Never, {
            Once(46, {.PlaysByItself = false, .Spread = 32, .Radius = 0.15f, .Speed = 4.6f, .Gravity = 9.8f, .Form = Drop,
                .Lifetime = 0.95f, .StartSize = 0.12f, .Growth = 0.6f, .StartColor = 0xe8f8ff, .EndColor = 0xa8e0ff, .Variety = 0.55f}),
            Once(12, {.PlaysByItself = false, .Spread = 55, .Hollow = true, .Radius = 0.25f, .Speed = 2.4f, .Gravity = 5, .Drag = 2,
                .Lifetime = 0.65f, .StartSize = 0.3f, .Growth = 1.7f, .EndColor = 0xd8f2ff, .Alpha = 0.9f}),
            {.PlaysByItself = false, .Loops = false, .Duration = 0.6f, .Rate = 4, .Burst = 1, .Spread = 0, .Radius = 0.04f, .Speed = 0, .Form = Ring,
                .Lifetime = 1.3f, .StartSize = 0.6f, .Growth = 4.5f, .Alpha = 0.7f}}},
        {"Shower", Never, {
            {.Rate = 300, .Area = {0.18f, 0, 0.18f}, .Way = kDown, .Spread = 20, .Speed = 2.4f, .Gravity = 7, .Form = Streak,
                .Lifetime = 0.54f, .StartSize = 0.026f, .StartColor = 0x9ad8ff, .EndColor = 0x70c0ff, .Alpha = 0.9f, .Stretch = 0.05f, .Variety = 0.1f},
            {.Rate = 9, .Area = {0.7f, 0, 0.7f}, .Way = kDown, .Spread = 0, .Radius = 2.17f, .Speed = 0, .Form = Ring,
                .Lifetime = 0.5f, .StartSize = 0.08f, .Growth = 4, .Alpha = 0.7f}}, {}, "Rain"},
        {"Fountain", Never, {
            {.Rate = 170, .Spread = 5, .Speed = 7, .Gravity = 9.8f, .Form = Streak,
                .Lifetime = 1.5f, .StartSize = 0.12f, .StartColor = 0xd0f0ff, .EndColor = 0x90d4ff, .Alpha = 0.85f, .Stretch = 0.07f, .SeenFrom = 120},
            {.Rate = 480, .Spread = 27, .Hollow = true, .Speed = 4.9f, .Gravity = 9.8f, .Form = Streak,
                .Lifetime = 1.35f, .StartSize = 0.08f, .StartColor = 0xd0f0ff, .EndColor = 0x70c8ff, .Alpha = 0.85f, .Stretch = 0.06f, .Variety = 0.07f, .SeenFrom = 120},
            {.Rate = 26, .Way = kDown, .Spread = 52, .Hollow = true, .Radius = 3.5f, .Speed = 0, .Gravity = -0.5f, .Form = Mist,
                .Lifetime = 0.9f, .StartSize = 0.4f, .Growth = 2, .Alpha = 0.7f}}, {}, "Rain"},
        {"Petals", Never, {
            {.Rate = 75, .Area = {15, 1.5f, 22}, .Speed = 0, .Gravity = 1.3f, .Drag = 2, .Flutter = 0.55f, .Wind = {0.25f, 0, -0.2f}, .Form = Petal,
                .Lifetime = 8, .StartSize = 0.14f, .StartColor = 0xff8fb8, .EndColor = 0xffb0cc, .SeenFrom = 30}}},
    };
}

// Around whoever takes pictures, and at once all through the air.
EffectRecipe Shower(const char* name, Vec3 wind, bool glows) {
    // Used for the lifetime and, negated, for the Delay, so the two cannot drift apart: 120 petals
    // a second for 7 seconds are 840 from the first moment.
    const float seconds = 7;
    // Petals that glow fade to a warm yellow, the others to a paler pink.
    const Color first = 0xff8fb8, last = glows ? 0xffe0b0 : 0xffb8d0;
    // The last three values are no mark, no sound and followsView, for which Build adds a
    // FollowTarget.
    return {name, Never, {
        {.Delay = -seconds, .Rate = 120, .Area = {11, 3, 11}, .Speed = 0, .Gravity = 1.1f, .Drag = 2, .Flutter = 0.5f, .Wind = wind, .Form = Petal, .Glows = glows,
            .Lifetime = seconds, .StartSize = 0.075f, .StartColor = first, .EndColor = last, .SeenFrom = 30}},
        {}, nullptr, true};
}

Recipes Showers() {
    // Two winds, each with and without glow, make the four. Their names start with "Particle/",
    // which RegisterEffects takes as the whole path.
    constexpr Vec3 calm{0.1f, 0, 0.05f}, windy{1.5f, 0, 0.6f};
    return {Shower("Particle/PirelShower", calm, false), Shower("Particle/PirelShowerWind", windy, false),
            Shower("Particle/PirelShowerAdd", calm, true), Shower("Particle/PirelShowerWindAdd", windy, true)};
}
// clang-format on

} // namespace

std::vector<EffectRecipe> EffectRecipes() {
    // Names have to differ across all six lists, because each becomes the path that its effect is
    // found by.
    Recipes all;
    for (const Recipes& some :
         {Hits(), Marks(), Magic(), FireAndSteam(), WaterAndWind(), Showers()})
        all.insert(all.end(), some.begin(), some.end());
    return all;
}

ParticleRecipe Once(int count, ParticleRecipe recipe) {
    // Overrides what the recipe says of Loops, Duration, Rate and Burst, so it is no use to set
    // these in the braces of a call. Anything that repeats or pours has to be written out without
    // Once.
    recipe.Loops = false;
    recipe.Duration = recipe.Rate = 0;
    recipe.Burst = count;
    return recipe;
}

ParticleSystem& AddParticles(Object& to, const ParticleRecipe& recipe) {
    // Copies only the recipe's part of the system. The system is returned so that a caller can
    // still change it, as the rockets do with their Delay.
    return to.Add<ParticleSystem>([&](ParticleRecipe& system) { system = recipe; });
}
