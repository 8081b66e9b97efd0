// The lights of Nakayoshi Park and of the school's avenue.
#include "art/festive/Festivals.h"
#include "art/festive/Garlands.h"
#include "art/shapes/Chance.h"
#include "art/shapes/Forms.h"
#include "art/shapes/Palette.h"

namespace art {

namespace {

constexpr Color kWhite = 0xffffff, kAmber = 0xff9634, kWarm = 0xffc878, kIce = 0x7cc8ff,
                kBlue = 0x2f6cff, kPink = 0xff6cb0, kGreen = 0x3ce07c, kRed = 0xff4632;
constexpr Color kGolds[] = {kAmber, kWarm, kAmber}, kBlues[] = {kBlue, kBlue, kIce},
                kPinks[] = {kPink, kPink, 0xffc8e0},
                kSweets[] = {kRed, kAmber, kGreen, kIce, kPink};

// 0 degrees points along z and 90 along x, so an angle also serves as the yaw of what stands on
// the ring.
Vec3 Round(float degrees, float radius, float y = 0) {
    return {radius * std::sin(Rad(degrees)), y, radius * std::cos(Rad(degrees))};
}

// A mast with strings down to a ring, wound about with changing colours.
void ConeTree(Festival& f, Vec3 foot, float height, float radius) {
    const Vec3 top = foot + Vec3{0, height, 0};
    // Sunk a metre deeper and made a metre longer: the tip stays at top.
    Pole(f.steady, foot - Vec3{0, 1, 0}, height + 1, pal::kSteel);
    // The number of strings is made whole first, so that they share the ring evenly: a radius of
    // 4.6 gives 41, about 0.7 m apart at the ground.
    for (float a = 0; a < 360; a += 360 / std::round(radius * 9))
        Garland(f.steady, top, foot + Round(a, radius), height * 0.05f, kGolds);
    // Six spirals, 60 degrees apart, each in a mesh of its own so that it can take its own colour.
    // They climb 420 degrees; at a height of 14 a step is 0.005, which makes some 190 bulbs in
    // each.
    for (size_t i = 0; i < f.rainbow.size(); ++i)
        for (float t = 0; t < 0.96f; t += 0.07f / height) {
            // The same dip as that of the strings, whose sag is height * 0.05: four times that is
            // the 0.2 here. With the 0.08 added to the radius, the bulbs lie just outside the
            // strings. Change the two together.
            const float y = height * (t - 0.2f * t * (1 - t));
            const Vec3 out = Round(60 * float(i) + 420 * t, radius * (1 - t) + 0.08f, y);
            Bulb(f.rainbow[i], foot + out, kWhite, 0.04f + radius * 0.014f);
        }
    f.stars.push_back({top + Vec3{0, height * 0.07f, 0}, {}});
    // Drawn about the origin of its own mesh, since its place is kept beside it: so it can turn
    // about its own middle.
    LitStar(f.stars.back().mesh, {}, kWarm, height * 0.085f);
    f.glows.push_back({foot + Vec3{0, height * 0.3f, 0}, kWarm, height * 3, height * 1.6f});
}

// Over a way that runs along z.
Vec3 OnArch(Vec3 middle, float degrees) {
    // 0 degrees is the side towards +x at a height of 1.9, 90 the crown at 3.8, and 180 the other
    // side.
    return middle + Vec3{2.15f * std::cos(Rad(degrees)), 1.9f + 1.9f * std::sin(Rad(degrees)), 0};
}

void Arch(Festival& f, Mesh& lamps, Vec3 middle, Color color) {
    // Up one leg, over the bow, down the other leg. The legs stop 4 degrees short of the bow, so
    // no lamp is doubled where they meet, and 3.6 degrees on the bow are about the 0.13 m between
    // the lamps of the legs.
    std::vector<Vec3> bow = Sagging(middle + Vec3{2.15f, 0, 0}, OnArch(middle, -4), 0, 0.13f);
    for (float a = 0; a <= 180; a += 3.6f) bow.push_back(OnArch(middle, a));
    for (const Vec3 at : Sagging(OnArch(middle, 184), middle - Vec3{2.15f, 0, 0}, 0, 0.13f))
        bow.push_back(at);
    // The frame goes into the steady mesh even where the lamps go into one that changes colour.
    f.steady.Ink(pal::kWhite).Tube(bow, 0.018f, 3);
    for (const Vec3 at : bow) Bulb(lamps, at, color, 0.05f);
}

// Without tones, colours run through it.
void Tunnel(Festival& f, Vec3 from, int arches, Tones tones = {}) {
    constexpr Vec3 kStep{0, 0, -2};
    for (size_t i = 0; i < size_t(arches); ++i) {
        const Vec3 middle = from + kStep * float(i);
        // Neighbouring arches take neighbouring meshes of the rainbow, so the colours seem to
        // travel down the tunnel.
        if (tones.empty())
            Arch(f, f.rainbow[i % f.rainbow.size()], middle, kWhite);
        else
            Arch(f, f.steady, middle, tones[i % tones.size()]);
        if (i % 2 == 0) LitStar(f.steady, middle + Vec3{0, 3.55f, 0}, kWarm, 0.22f);
        // One light for five arches. As 5 is odd, the colours take turns: arches 1 and 11 are
        // warm, 6 and 16 pink.
        if (i % 5 == 1) f.glows.push_back({middle + Vec3{0, 3, 0}, i % 2 ? kWarm : 0xffb8d8});
    }
    // Nine straight strings, from the first arch to the last, which is arches - 1 steps away.
    for (float a = 18; a < 180; a += 18)
        Garland(f.steady, OnArch(from, a), OnArch(from + kStep * float(arches - 1), a), 0, kGolds);
}

// Waves of lamps on a lawn.
void Sea(Festival& f, Vec3 middle, float wide, float deep) {
    Chance dice(3);
    for (float z = -deep; z < deep; z += 0.42f)
        for (float x = -wide; x < wide; x += 0.3f) {
            // The fourth powers make a rectangle with round corners: 0.8 of the way out on both
            // axes gives 0.82 and stays, 0.9 on both gives 1.31 and falls away.
            if (std::pow(x / wide, 4.f) + std::pow(z / deep, 4.f) > 1) continue;
            // Crests lie about 4.2 m apart along z, and the inner sine bends them as x goes on.
            const bool isCrest = std::sin(z * 1.5f + 1.6f * std::sin(x * 0.6f)) > 0.8f;
            const Vec3 at{x, isCrest ? 0.16f : 0.08f, z + dice.Between(-0.12f, 0.12f)};
            Bulb(f.steady, middle + at, isCrest ? 0xd8f0ff : dice.Pick(kBlues), 0.04f);
        }
    for (const float side : kSides)
        f.glows.push_back({middle + Vec3{3, 1.6f, side * deep * 0.4f}, kBlue, 12, 14});
}

// Strings between a ring of poles, high over everybody's head.
void Marquee(Festival& f, Vec3 middle, float radius) {
    const Vec3 top = middle + Vec3{0, 5.2f, 0}, up{0, 5.6f, 0};
    for (float a = 22.5f; a < 360; a += 45) {
        const Vec3 foot = middle + Round(a, radius), next = middle + Round(a + 45, radius);
        Pole(f.steady, foot, up.y, pal::kWhite);
        Lanterns(f.steady, foot + up, next + up, 0.6f, kSweets);
        // 2.4 is four times the 0.6 by which the lanterns sag, so the garlands end on that string.
        // The end at 1 is left out: it is the next pole's 0.
        for (const float t : {0.f, 0.33f, 0.67f})
            Garland(f.steady, top, Blend(foot, next, t) + up - Vec3{0, 2.4f * t * (1 - t), 0}, 0.5f,
                    kGolds);
    }
    LitStar(f.steady, top - Vec3{0, 0.6f, 0}, kWarm, 0.6f);
    f.glows.push_back({middle + Vec3{0, 3.8f, 0}, kWarm, 20, 16});
}

void Trees(Festival& f, Foliage trees, Vec4 within, Tones tones) {
    for (const auto& mesh : trees) Sprinkle(f.steady, *mesh, within, 9, tones);
}

} // namespace

Festival ParkLights(Foliage trees) {
    Festival f;
    Tunnel(f, {-11.6f, 0, -64.6f}, 20);
    Tunnel(f, {-11.6f, 0, -129}, 15, kBlues);
    ConeTree(f, {-27, -0.1f, -99}, 14, 4.6f);
    Sea(f, {-26.5f, 0, -76.5f}, 10, 13.5f);
    Marquee(f, {-26, 0, -118.5f}, 10);
    // The three rectangles meet at z -88 and -126, which puts pink trees between golden ones.
    Trees(f, trees, {-50, -88, 2, -46}, kGolds);
    Trees(f, trees, {-50, -126, 2, -88}, kPinks);
    Trees(f, trees, {-50, -168, 2, -126}, kGolds);
    // This replaces the whole list, so it has to come before the ring of props is added.
    f.props = {{"Obj/Illumi_LightBoard", {-15.4f, 0, -56.6f}, -105, 1.7f},
               {"Obj/ObjIlumi_snowman", {-17.4f, 0, -62.9f}, -150, 1.7f},
               {"Obj/ObjIlumi_greentree", {-11.5f, 0, -55.5f}, 0, 1.5f},
               {"Obj/ObjIlumi_tree01", {-23.5f, 0, -64}, 0, 1.9f},
               {"Obj/ObjIlumi_tree02", {-32, 0, -66.5f}, 0, 1.6f},
               {"Obj/ObjIlumi_tree02", {-22, 0, -80}, 0, 2.1f},
               {"Obj/ObjIlumi_tree01", {-33.5f, 0, -87}, 0, 1.6f},
               {"Obj/Illumi_SnowmanLight", {-18.5f, 0, -72}, -110, 1.7f},
               {"Obj/Illumi_TreeBoard", {-18.5f, 0, -84}, -90, 1.7f},
               {"Obj/ObjIlumi_boots", {-15.5f, 0, -108}, -90, 1.8f},
               {"Obj/ObjIlumi_snowman", {-35.5f, 0, -106}, 90, 1.5f},
               {"Obj/ObjIlumi_greentree", {-16, 0, -128.5f}, 0, 1.6f}};
    // 14 steps of 25.7 degrees close the ring round the cone tree, and each prop is turned by its
    // own angle.
    for (int i = 0; i < 14; ++i)
        f.props.push_back({i % 2 ? "Obj/ObjIlumi_mush" : "Obj/ObjIlumi_lightflower",
                           Vec3{-27, 0, -99} + Round(25.7f * float(i), 8), 25.7f * float(i), 1.3f});
    return f;
}

Festival AvenueLights(Foliage trees) {
    constexpr float kMiddle = 82, kHalf = 4.3f, kHigh = 5.6f, kStep = 6;
    Festival f;
    for (size_t i = 0; i < 10; ++i) {
        const float z = 21 + kStep * float(i);
        const Vec3 left{kMiddle - kHalf, kHigh, z}, right{kMiddle + kHalf, kHigh, z},
            on{0, 0, kStep};
        for (const Vec3 top : {left, right}) Pole(f.steady, Level(top), kHigh, pal::kWhite);
        Lanterns(f.steady, left, right, 0.7f, kPinks);
        LitStar(f.rainbow[i % f.rainbow.size()], {kMiddle, kHigh - 1.75f, z}, kWhite, 0.5f);
        if (i % 2 == 0) f.glows.push_back({{kMiddle, 3, z + 3}, 0xffb0d0, 16, 13});
        // The last row has no next one to be tied to.
        if (i == 9) break;
        // Four strings to the next row: one along each side, and two that cross.
        for (const Vec3 from : {left, right})
            for (const Vec3 to : {left, right}) Garland(f.steady, from, to + on, 0.6f, kGolds);
    }
    for (const float side : kSides) {
        ConeTree(f, {kMiddle + side * 6.2f, 0, 80}, 7, 1.8f);
        // Eight lamps in 2 m share a mesh, and after 12 m the six meshes start again.
        for (float z = 15; z < 77; z += 0.25f)
            Bulb(f.rainbow[size_t(z / 2) % f.rainbow.size()], {kMiddle + side * 3.95f, 0.06f, z},
                 kWhite);
        for (const float z : {20.f, 36.f, 52.f, 68.f})
            f.props.push_back({side < 0 ? "Obj/ObjIlumi_tree01" : "Obj/ObjIlumi_tree02",
                               {kMiddle + side * 5.9f, 0, z}});
    }
    Trees(f, trees, {72, 12, 92, 76}, kPinks);
    return f;
}

} // namespace art
