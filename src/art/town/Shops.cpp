// Shops, cafes and everybody who sells something.
#include "art/town/Interior.h"

namespace art::town {

namespace {

// The shopping street: every trade has its own goods.
void Trade(In& in, bool front) {
    const std::string& id = in.r.id;
    const Rect q = in.r.rect;
    const float door = in.h.entrances[0].x, za = front ? q.z0 + 3.3f : q.z0 + 1.5f,
                zb = front ? q.z1 - 1.5f : q.z1 - 3.3f, zm = (za + zb) / 2;
    const Side back = front ? South : North;
    const float wall = front ? q.z0 : q.z1,
                out = front ? 1.f : -1.f; // the back wall, and towards the street
    auto along = [&](float step, float clear, const std::function<void(float)>& put) {
        for (float x = q.x0 + 1.7f; x < q.x1 - 1.5f; x += step)
            if (std::abs(x - door) > clear) put(x);
    };
    auto is = [&](const char* name) { return id == std::string("shop_") + name + "_in"; };
    if (is("yaoya") || is("pan") || is("niku")) { // heaps on sloping stands
        constexpr Color fruit[] = {0xee4b3a, 0xffb52e, 0x8ccf4e, 0x9a6ac8, 0xff8f3a, 0xcfe89a},
                        bread[] = {0xe8ae5e, 0xd9924a, 0xf3cf8c, 0xc87a3a, 0xe8c48a, 0xf0b870},
                        meat[] = {0xd8665a, 0xf4a09a, 0xb8504a, 0xe88a7a, 0xd97a5a, 0xf0b0a0};
        along(2.1f, 1.4f, [&](float x) {
            in.Box(x - 0.5f, za + 0.2f, x + 0.5f, zb - 0.2f, 0, 0.7f,
                   is("pan")    ? 0xc8935c
                   : is("niku") ? 0xf4f6f8
                                : 0x8fb07a);
            for (int i = 0; i < 4; ++i)
                for (int k = 0; k < 9; ++k) {
                    const Color c = is("yaoya") ? fruit[i + int(x) % 3]
                                    : is("pan") ? bread[i + int(x) % 3]
                                                : meat[i + int(x) % 3];
                    in.m.Ink(c, Surface::Satin)
                        .Ball(in.At(x - 0.36f + 0.24f * float(k % 4) + 0.05f * float(i % 2),
                                    za + 0.45f +
                                        (zb - za - 0.9f) * (float(i) + 0.22f * float(k / 4)) / 3.6f,
                                    0.75f),
                              {0.11f, is("niku") ? 0.05f : 0.09f, 0.11f}, 6, 4);
                }
        });
        in.Shelf(back, q.x0 + 0.4f, q.x1 - 0.4f, 0.36f, 1.9f, 4);
    } else if (is("hana")) {
        auto pot = [&](float x, float z, float y) {
            in.m.Ink(in.dice.Pick({0x8fb8d0u, 0xf2f0eau, 0xc9704au, 0xe8c48au}), Surface::Satin)
                .Rod(in.At(x, z, y), in.At(x, z, y + 0.24f), 0.1f, 0.14f, 7);
            in.m.Ink(Mixed(pal::kLeaf, pal::kDeepLeaf, in.dice.Unit()))
                .Ball(in.At(x, z, y + 0.34f), {0.17f, 0.15f, 0.17f}, 6, 4);
            const Color c = in.dice.Pick({pal::kVermilion, pal::kBlossomDeep, pal::kGold,
                                          pal::kWhite, Color(0xa07fe0), Color(0xff9ab8)});
            for (int i = 0; i < 4; ++i)
                in.m.Ink(c).Ball(in.At(x + 0.11f * std::cos(1.57f * float(i)),
                                       z + 0.11f * std::sin(1.57f * float(i)), y + 0.46f),
                                 {0.07f, 0.06f, 0.07f}, 5, 3);
        };
        const float step = 0.34f;
        for (int i = 0; i < 3; ++i) { // steps full of pots at both side walls and the back
            const float y = 0.9f - 0.3f * float(i), d = step * float(i);
            for (float w : {q.x0, q.x1}) {
                const float f = w == q.x0 ? 1.f : -1.f;
                in.Box(w + f * (d + 0.01f), za, w + f * (d + step), zb, 0, y, pal::kPaleWood);
                for (float z = za + 0.2f; z < zb - 0.1f; z += 0.36f)
                    pot(w + f * (d + step * 0.55f), z, y);
            }
        }
        for (float x = q.x0 + 1.6f; x < q.x1 - 1.5f; x += 0.4f)
            if (std::abs(x - q.Middle().x) > 0.1f) pot(x, wall + out * 0.3f, 0.8f);
        in.Box(q.x0 + 1.4f, wall + out * 0.02f, q.x1 - 1.4f, wall + out * 0.55f, 0, 0.8f,
               pal::kPaleWood);
    } else if (is("omocha")) {
        in.Shelf(West, za, zb, 0.4f, 1.6f, 4, 0xffd76a);
        in.Shelf(East, za, zb, 0.4f, 1.6f, 4, 0x7fc8f0);
        in.Shelf(back, q.x0 + 0.4f, q.x1 - 0.4f, 0.36f, 2.0f, 4, 0xff9ab8);
        along(2.6f, 1.6f, [&](float x) {
            in.Box(x - 0.6f, zm - 0.6f, x + 0.6f, zm + 0.6f, 0, 0.5f, 0xffe28a);
            in.m.Ink(0xb8784a).Ball(in.At(x, zm, 0.78f), {0.26f, 0.3f, 0.24f}, 10, 7);
            in.m.Ball(in.At(x, zm, 1.2f), {0.22f, 0.2f, 0.2f}, 10, 7);
            for (float u : {-0.17f, 0.17f})
                in.m.Ball(in.At(x + u, zm, 1.38f), {0.08f, 0.08f, 0.05f}, 7, 4);
            in.m.Ink(in.dice.Pick({0xe5483au, 0x3f8fe0u, 0x67b558u}), Surface::Gloss)
                .Ball(in.At(x + 0.4f, zm + 0.3f, 0.64f), {0.14f, 0.14f, 0.14f}, 9, 6);
        });
    } else if (is("shashin")) {
        in.Box(q.x0 + 1, wall + out * 0.05f, q.x0 + 4.6f, wall + out * 0.1f, 0.2f, 2.7f, 0x9fc4e8,
               false);
        in.Box(q.x0 + 1, wall + out * 0.1f, q.x0 + 4.6f, wall + out * 1.6f, 0.002f, 0.014f,
               0x8fb4d8, false);
        const float x = q.x0 + 2.8f, z = zm;
        for (int i = 0; i < 3; ++i)
            in.m.Ink(0x3a3d48).Rod(
                in.At(x, z, 1.2f),
                in.At(x + 0.4f * std::cos(2.1f * float(i)), z + 0.4f * std::sin(2.1f * float(i))),
                0.02f, 0.015f, 5);
        in.Box(x - 0.14f, z - 0.1f, x + 0.14f, z + 0.1f, 1.2f, 1.44f, 0x2c3145, false);
        in.s.Box(in.At(x - 0.3f, z - 0.3f), in.At(x + 0.3f, z + 0.3f, 1.4f), Layer::Furniture);
        for (float u : {q.x0 + 0.8f, q.x0 + 4.8f})
            in.m.Ink(pal::kWhite, Surface::Lamp)
                .Ball(in.At(u, wall + out * 2.2f, 2.1f), {0.35f, 0.35f, 0.16f}, 10, 5),
                in.m.Ink(0x3a3d48).Rod(in.At(u, wall + out * 2.2f),
                                       in.At(u, wall + out * 2.2f, 1.9f), 0.02f, 0.02f, 5);
        for (int i = 0; i < 4; ++i)
            in.Poster(Sign::Posters, East, za + 1.1f * float(i), 1.2f, 0.6f);
    } else if (is("tokoya")) {
        along(2.4f, 1.5f, [&](float x) {
            const float z = wall + out * 3.6f;
            in.m.Ink(pal::kSteel, Surface::Gloss)
                .Rod(in.At(x, z), in.At(x, z, 0.45f), 0.22f, 0.1f, 10);
            in.m.Ink(0xb83a3a, Surface::Satin)
                .RoundBox(in.At(x - 0.32f, z - 0.3f, 0.45f), in.At(x + 0.32f, z + 0.3f, 0.62f),
                          0.05f);
            in.m.RoundBox(in.At(x - 0.3f, z + out * 0.22f - 0.07f, 0.62f),
                          in.At(x + 0.3f, z + out * 0.22f + 0.07f, 1.35f), 0.05f);
            in.s.Box(in.At(x - 0.32f, z - 0.3f), in.At(x + 0.32f, z + 0.3f, 1.2f),
                     Layer::Furniture);
            in.Seat(x, z, front ? 180 : 0, 0.62f);
        });
        in.Box(q.x0 + 0.6f, wall + out * 0.02f, q.x1 - 0.6f, wall + out * 0.05f, 1.0f, 2.1f,
               0xcfeaf6, false, Surface::Gloss);
    } else if (is("fuku") || is("kutsu")) {
        along(2.3f, 1.5f, [&](float x) {
            in.m.Ink(pal::kSteel, Surface::Satin)
                .Rod(in.At(x, za + 0.2f, 1.5f), in.At(x, zb - 0.2f, 1.5f), 0.02f, 0.02f, 6);
            for (float z : {za + 0.2f, zb - 0.2f})
                in.m.Rod(in.At(x, z), in.At(x, z, 1.5f), 0.025f, 0.025f, 6);
            for (float z = za + 0.35f; z < zb - 0.3f; z += 0.2f) {
                const Color c = in.dice.Pick(
                    {0xf06a55u, 0xffc23au, 0x5a8fd0u, 0xf59bbbu, 0xfdfbf5u, 0x67b558u, 0x2b3f73u});
                if (is("fuku"))
                    in.Box(x - 0.27f, z - 0.05f, x + 0.27f, z + 0.05f,
                           0.5f + in.dice.Between(0, 0.25f), 1.44f, c, false);
                else
                    in.Box(x - 0.14f, z - 0.05f, x + 0.14f, z + 0.05f, 1.0f, 1.12f, c, false),
                        in.Box(x - 0.14f, z - 0.05f, x + 0.14f, z + 0.05f, 0.5f, 0.62f,
                               Darker(c, 0.2f), false);
            }
            if (is("kutsu"))
                for (float y : {0.46f, 0.96f})
                    in.Box(x - 0.26f, za + 0.2f, x + 0.26f, zb - 0.2f, y, y + 0.04f, pal::kWood,
                           false);
            in.s.Box(in.At(x - 0.3f, za + 0.2f), in.At(x + 0.3f, zb - 0.2f, 1.5f),
                     Layer::Furniture);
        });
        in.Shelf(back, q.x0 + 0.4f, q.x1 - 0.4f, 0.36f, 1.6f, 3, pal::kWhite);
        in.Box(q.x1 - 0.03f, zm - 0.5f, q.x1 - 0.01f, zm + 0.5f, 0.2f, 2, 0xcfeaf6, false,
               Surface::Gloss);
    } else if (is("eiga")) { // rows before a screen
        in.Box(q.x0 + 1.5f, wall + out * 0.04f, q.x1 - 1.5f, wall + out * 0.08f, 1.1f, 2.9f,
               0xfffdf4, false, Surface::Lamp);
        for (float z = wall + out * 4.6f; (z - (front ? zb + 0.8f : za - 0.8f)) * out < 0;
             z += out * 1.35f)
            for (float x = q.x0 + 1.4f; x < q.x1 - 1; x += 0.75f) {
                if (std::abs(x - door) < 0.9f) continue;
                in.Box(x - 0.3f, z - 0.25f, x + 0.3f, z + 0.25f, 0, 0.44f, 0xb83a4a, true,
                       Surface::Satin);
                in.Box(x - 0.3f, z + out * 0.2f - 0.06f, x + 0.3f, z + out * 0.2f + 0.06f, 0.44f,
                       1.0f, 0x9a2f3e, false, Surface::Satin);
                in.Seat(x, z, front ? 180 : 0, 0.44f);
            }
    } else if (is("game")) {
        for (float z : {zm - 1.1f, zm + 1.1f})
            along(1.15f, 1.2f, [&](float x) {
                const Color c =
                    in.dice.Pick({0xf0609au, 0x5a8fe0u, 0xffc23au, 0x6fcf8au, 0x9a6ae0u});
                const float f = z < zm ? -1.f : 1.f;
                in.Box(x - 0.36f, z - 0.35f, x + 0.36f, z + 0.35f, 0, 0.95f, c, true,
                       Surface::Satin);
                in.Box(x - 0.36f, z - f * 0.05f, x + 0.36f, z - f * 0.35f, 0.95f, 1.75f, c, false,
                       Surface::Satin);
                in.Box(x - 0.28f, z - f * 0.03f, x + 0.28f, z - f * 0.05f, 1.02f, 1.5f,
                       in.dice.Pick({0x7fe0ffu, 0xffa0d0u, 0xb0ff9au}), false, Surface::Lamp);
                in.m.Ink(0xe5483a, Surface::Gloss)
                    .Ball(in.At(x - 0.12f, z + f * 0.15f, 1.06f), {0.04f, 0.04f, 0.04f}, 7, 4);
            });
        in.Shelf(back, q.x0 + 0.4f, q.x1 - 0.4f, 0.36f, 1.4f, 3, 0x9a6ae0);
    } else if (is("gakki")) {
        for (int i = 0; i < 7; ++i) { // guitars on the wall
            const float x = q.x0 + 1.2f + 1.25f * float(i), z = wall + out * 0.1f;
            if (x > q.x1 - 0.8f) break;
            in.m.Ink(in.dice.Pick({0xc8703au, 0xe5a04au, 0x9a3a34u, 0x3a3d48u}), Surface::Gloss)
                .Ball(in.At(x, z, 1.3f), {0.2f, 0.24f, 0.06f}, 10, 5);
            in.m.Ball(in.At(x, z, 1.6f), {0.15f, 0.17f, 0.06f}, 10, 5);
            in.m.Ink(pal::kDarkWood).Rod(in.At(x, z, 1.7f), in.At(x, z, 2.4f), 0.025f, 0.02f, 5);
        }
        along(3.2f, 1.6f, [&](float x) {
            in.m.Ink(in.dice.Pick({0xe5483au, 0x3f8fe0u}), Surface::Gloss)
                .Rod(in.At(x - 0.3f, zm, 0.3f), in.At(x + 0.3f, zm, 0.3f), 0.3f, 0.3f, 14);
            in.m.Ink(pal::kGold, Surface::Gloss)
                .Rod(in.At(x, zm + 0.5f, 1.0f), in.At(x, zm + 0.5f, 1.02f), 0.28f, 0.05f, 12);
            in.m.Ink(pal::kSteel)
                .Rod(in.At(x, zm + 0.5f), in.At(x, zm + 0.5f, 1), 0.015f, 0.015f, 5);
            in.s.Box(in.At(x - 0.4f, zm - 0.4f), in.At(x + 0.4f, zm + 0.7f, 1), Layer::Furniture);
        });
        in.Box(q.x1 - 0.75f, zm - 0.8f, q.x1 - 0.05f, zm + 0.8f, 0, 1.15f, 0x2a2a34, true,
               Surface::Gloss);
        in.Box(q.x1 - 1.0f, zm - 0.75f, q.x1 - 0.75f, zm + 0.75f, 0.68f, 0.75f, 0xfffaf0, false);
    } else if (is("jitensha")) {
        along(0.9f, 1.3f, [&](float x) {
            const Color c = in.dice.Pick({0xe5483au, 0x3f8fe0u, 0x67b558u, 0xf5c542u, 0xf59bbbu});
            for (float z : {zm - 0.52f, zm + 0.52f}) {
                std::vector<Vec3> wheel;
                for (int i = 0; i <= 12; ++i)
                    wheel.push_back(in.At(x, z + 0.31f * std::sin(kPi * float(i) / 6),
                                          0.34f + 0.31f * std::cos(kPi * float(i) / 6)));
                in.m.Ink(0x3a3d48).Tube(wheel, 0.022f, 4);
            }
            in.m.Ink(c, Surface::Gloss)
                .Rod(in.At(x, zm - 0.52f, 0.36f), in.At(x, zm - 0.1f, 0.8f), 0.022f, 0.022f, 5);
            in.m.Rod(in.At(x, zm - 0.1f, 0.8f), in.At(x, zm + 0.42f, 0.82f), 0.022f, 0.022f, 5);
            in.m.Rod(in.At(x, zm + 0.42f, 0.95f), in.At(x, zm + 0.52f, 0.36f), 0.022f, 0.022f, 5);
            in.m.Rod(in.At(x, zm, 0.34f), in.At(x, zm + 0.42f, 0.78f), 0.022f, 0.022f, 5);
            in.Box(x - 0.24f, zm + 0.4f, x + 0.24f, zm + 0.44f, 0.98f, 1.01f, 0x3a3d48, false);
            in.Box(x - 0.07f, zm - 0.26f, x + 0.07f, zm + 0.0f, 0.84f, 0.9f, 0x3a3d48, false);
            in.s.Box(in.At(x - 0.12f, zm - 0.8f), in.At(x + 0.12f, zm + 0.8f, 0.9f),
                     Layer::Furniture);
        });
        in.Shelf(back, q.x0 + 0.4f, q.x1 - 0.4f, 0.36f, 1.7f, 4, 0x9fb0c0);
    } else if (is("ginko") || is("yubin")) {
        const Color tone = is("ginko") ? 0x2f6f5a : 0xe0402e;
        for (float x = q.x0 + 1.2f; x < q.x1 - 1.4f; x += 3.2f)
            in.Prop("Obj/ChairBenchPark", x + 0.4f, front ? zb - 0.2f : za + 0.2f,
                    front ? 180.f : 0.f);
        in.Box(q.x0 + 0.05f, zm - 0.7f, q.x0 + 0.7f, zm + 0.7f, 0, 1.6f, tone, true,
               Surface::Satin);
        in.Box(q.x0 + 0.7f, zm - 0.4f, q.x0 + 0.72f, zm + 0.4f, 1.0f, 1.4f, 0x9fe0ff, false,
               Surface::Lamp);
        in.Shelf(back, q.x0 + 0.4f, q.x1 - 0.4f, 0.36f, 1.5f, 3, pal::kWhite);
        in.Plant(q.x1 - 0.5f, zm);
    } else if (is("sento2")) {
        for (float x = q.x0 + 1; x < q.x1 - 0.8f; x += 0.8f)
            if (x < q.Middle().x - 2.2f || x > q.Middle().x + 2.2f)
                in.Prop("Obj/WashingMachineA", x, wall + out * 0.4f, front ? 180.f : 0.f);
        along(4.2f, 1.6f, [&](float x) { in.Prop("Obj/ChairBenchPark", x, zm, 0); });
        in.Shelf(East, za, zb, 0.4f, 1.8f, 4, pal::kWhite);
    } else if (is("kissa") || is("ramen") || is("okonomi") || is("cha")) {
        along(2.9f, 1.3f, [&](float x) {
            in.Table(x, zm + 0.1f, 0.45f, is("cha") ? 0x8f9f5a : pal::kWood, 2, 90,
                     is("kissa") ? 0x8a5a3a
                     : is("cha") ? 0x6f9f5a
                                 : 0xd8402e);
            if (is("ramen")) in.Prop("Obj/KitchenNabe", x, zm + 0.1f, 0, true, 0.72f);
            in.m.Ink(is("ramen") ? 0xf05a3c : 0xffe0a8, Surface::Lamp)
                .Ball(in.At(x, zm + 0.1f, 2.2f), {0.18f, is("ramen") ? 0.26f : 0.15f, 0.18f}, 9, 6);
            in.m.Ink(0x3a3434).Rod(in.At(x, zm + 0.1f, 2.4f),
                                   in.At(x, zm + 0.1f, in.r.y1 - in.r.y0), 0.012f, 0.012f, 4,
                                   false);
        });
        in.Shelf(back, q.x0 + 0.4f, q.x1 - 0.4f, 0.3f, 2.0f, 4, pal::kDarkWood);
        in.Poster(Sign::Menu, West, zm, 1.3f, 0.7f);
    } else {
        in.Shelf(back, q.x0 + 0.4f, q.x1 - 0.4f, 0.36f, 2.0f, 5,
                 is("hon") ? 0x9a6a44 : pal::kPaleWood);
        in.Shelf(West, za, zb, 0.4f, 1.7f, 4);
        in.Shelf(East, za, zb, 0.4f, 1.7f, 4);
        along(2.7f, 1.5f,
              [&](float x) { in.Rack(x - 0.36f, za + 0.4f, x + 0.36f, zb - 0.3f, 1.3f, 3); });
    }
}

} // namespace

void Shops(In& in) {
    const std::string& id = in.r.id;
    const Rect q = in.r.rect;
    if (id == "konbini_shop") {
        for (float x : {-18.2f, -16.4f, -14.6f})
            in.Rack(x - 0.34f, -20.7f, x + 0.34f, -17.2f, 1.45f, 4);
        for (int i = 0; i < 5; ++i) { // fridges along the north wall
            const float x = q.x0 + 0.75f + 1.42f * float(i);
            in.Box(x - 0.7f, q.z1 - 0.62f, x + 0.7f, q.z1 - 0.01f, 0, 2.2f, pal::kSteel);
            PutSign(in.m, Sign::Drinks, in.At(x, q.z1 - 0.63f, 0.2f), 180, 1.5f, 0, Surface::Lamp);
        }
        in.Counter(-17.9f, -26.7f, -17.3f, -22.6f, 0x2fa866, pal::kWhite, "Clerks[5]", 90);
        in.Box(-17.75f, -24.9f, -17.4f, -24.45f, 0.985f, 1.25f, pal::kIron, false);
        in.c.mesh[Glass]
            .Ink(pal::kGlass)
            .Box(in.At(-17.85f, -26.5f, 0.99f), in.At(-17.35f, -25.7f, 1.4f));
        in.Box(-17.87f, -26.52f, -17.33f, -25.68f, 1.4f, 1.48f, 0xffb52e, false, Surface::Lamp);
        in.Box(-17.75f, -23.2f, -17.4f, -22.7f, 0.985f, 1.3f, 0xe0502e, false);
        in.Shelf(West, -26.8f, -22.4f, 0.34f, 2.0f, 5);
        in.Shelf(East, -26.6f, -23.0f, 0.42f, 1.1f, 3);
        in.Poster(Sign::Posters, South, -17, 1.4f, 0.8f);
    } else if (id == "konbini_back") {
        for (int i = 0; i < 7; ++i)
            in.Box(q.x0 + 0.3f + 0.62f * float(i % 4), q.z0 + 0.2f,
                   q.x0 + 0.85f + 0.62f * float(i % 4), q.z0 + 0.7f, 0.5f * float(i / 4),
                   0.49f + 0.5f * float(i / 4), 0xd8b07a, i < 4);
        in.Shelf(East, q.z0 + 0.3f, q.z1 - 0.6f, 0.45f, 1.9f, 4, 0x9fb0c0);
    } else if (id == "sushi_main") {
        in.Counter(94.2f, -28.5f, 102.2f, -27.85f, pal::kPaleWood, 0xf4d9a8, "Clerks[6]", 0);
        for (int i = 0; i < 8; ++i) {
            const float x = 94.75f + 0.98f * float(i);
            in.Stool(x, -27.2f, 180, 0.55f, 0x2b4f8c);
        }
        in.Shelf(South, 94.2f, 102, 0.32f, 1.9f, 5, pal::kDarkWood);
        for (float z : {-25.3f, -22.7f}) in.Table(95.2f, z, 0.5f, pal::kWood, 3, 0, 0x2b4f8c);
        in.Table(102.2f, -22.3f, 0.45f, pal::kWood, 2, 90, 0x2b4f8c);
        for (int i = 0; i < 4; ++i) {
            in.m.Ink(0xffd9a0, Surface::Lamp)
                .Ball(in.At(95.5f + 2 * float(i), -27.8f, 2.2f), {0.17f, 0.2f, 0.17f}, 9, 6);
            in.m.Ink(0x3a3434).Rod(in.At(95.5f + 2 * float(i), -27.8f, 2.35f),
                                   in.At(95.5f + 2 * float(i), -27.8f, 3.06f), 0.012f, 0.012f, 4,
                                   false);
        }
        in.Poster(Sign::Menu, West, -25, 1.3f, 0.7f);
    } else if (id == "sushi_side") {
        in.Tatami();
        in.Prop("Obj/Obj_LowTableA", 106, -25, 90);
        for (float z : {-25.3f, -24.7f})
            in.Cushion(105.2f, z, 90, 0x2b4f8c), in.Cushion(106.8f, z, -90, 0x2b4f8c);
    } else if (id == "cafe_in") {
        in.Counter(121.4f, -98.4f, 122.0f, -90.4f, 0x4f7f6a, pal::kPaleWood, "Clerks[9]", -90);
        in.Box(121.5f, -91.8f, 121.9f, -91.2f, 0.985f, 1.4f, pal::kSteel, false, Surface::Gloss);
        in.Shelf(East, -99, -90, 0.34f, 2.0f, 5, pal::kDarkWood);
        for (auto [x, z] : {std::pair{115.3f, -99.2f},
                            {118.6f, -99.2f},
                            {118.6f, -96.5f},
                            {118.6f, -91.5f},
                            {118.6f, -88.8f},
                            {115.3f, -88.8f}}) {
            in.Table(x, z, 0.45f, pal::kPaleWood, 3, 30, 0x6b9c5a);
            in.m.Ink(pal::kWhite, Surface::Gloss)
                .Rod(in.At(x + 0.12f, z, 0.72f), in.At(x + 0.12f, z, 0.80f), 0.035f, 0.045f, 7);
            in.m.Ink(pal::kLamp, Surface::Lamp)
                .Ball(in.At(x, z, 2.15f), {0.17f, 0.14f, 0.17f}, 9, 6);
            in.m.Ink(pal::kIron)
                .Rod(in.At(x, z, 2.25f), in.At(x, z, 3.06f), 0.012f, 0.012f, 4, false);
        }
        in.Plant(113.7f, -100.6f);
        in.Plant(113.7f, -87.4f);
        in.Poster(Sign::Menu, South, 116.8f, 1.3f, 0.7f);
    } else if (id == "cake_in") {
        in.Box(186.6f, -58.4f, 187.2f, -54.1f, 0, 0.6f, 0xf6b8c8);
        in.Box(186.6f, -58.4f, 187.2f, -54.1f, 0.6f, 0.64f, pal::kWhite, false);
        in.c.mesh[Glass]
            .Ink(pal::kGlass)
            .Box(in.At(186.55f, -58.4f, 0.64f), in.At(187.25f, -54.1f, 1.25f));
        in.s.Box(in.At(186.6f, -58.4f), in.At(187.2f, -54.1f, 1.25f), Layer::Furniture);
        in.s.out.counters.push_back({"Clerks[10]", in.At(186.9f, -55.5f), -90, id, 1.25f});
        constexpr const char* cakes[] = {"Obj/ShortCake",
                                         "Obj/WholeCakeIchigo",
                                         "Obj/CheeseCake",
                                         "Obj/item_cake_choco_Whole",
                                         "Obj/item_cake_monbran_Whole",
                                         "Obj/Food_ShortCake"};
        for (int i = 0; i < 7; ++i)
            in.Prop(cakes[i % 6], 186.9f, -58.0f + 0.58f * float(i), 90, true, 0.64f);
        in.Shelf(East, -58.2f, -52.8f, 0.3f, 1.9f, 4, 0xffe4ea);
        in.Table(183.6f, -57.5f, 0.42f, pal::kWhite, 2, 90, 0xf59bbb);
        in.Table(183.6f, -53.5f, 0.42f, pal::kWhite, 2, 90, 0xf59bbb);
    } else if (id == "trade_in") {
        in.Counter(-37, 20.9f, -29, 21.6f, 0x3f5a7a, pal::kPaleWood, "Clerks[11]", 180);
        in.Shelf(North, -40.8f, -25.2f, 0.4f, 1.9f, 4);
        for (int i = 0; i < 9; ++i)
            in.Box(-40.9f + 0.95f * float(i % 3), 14.1f + 0.95f * float(i / 3 % 2),
                   -40.0f + 0.95f * float(i % 3), 15 + 0.95f * float(i / 3 % 2), i < 6 ? 0 : 0.9f,
                   i < 6 ? 0.89f : 1.7f, i % 2 ? 0xc8935c : 0xd8a870, i < 6);
        in.Prop("Obj/SofaBLong", -27, 15, 0);
        in.Prop("Obj/Obj_LowTableA", -27, 16.9f);
        in.Plant(-25.1f, 23.9f - 1);
        in.Poster(Sign::Map, West, 19, 1.1f, 1.0f);
    } else if (id == "buki_in") {
        in.Counter(190.2f, -248, 190.9f, -243, 0x5a4030, pal::kWood, "Clerks[4]", 90);
        in.Shelf(West, -249, -242, 0.4f, 2.2f, 4, pal::kDarkWood);
        in.Shelf(South, 193, 200.5f, 0.4f, 2.0f, 4, pal::kDarkWood);
        constexpr const char* toys[] = {"Weapon/AssaultRifleFunny", "Weapon/ShotGunFunny",
                                        "Weapon/RocketLauncherFunny", "Weapon/SniperRifleFunny"};
        for (int i = 0; i < 4; ++i) {
            in.Box(194.2f + 1.8f * float(i), -241.45f, 195.4f + 1.8f * float(i), -241.31f, 1.0f,
                   1.8f, 0xf2e0c0, false);
            in.Prop(toys[i], 194.8f + 1.8f * float(i), -241.55f, 90, true, 1.4f);
        }
        for (int i = 0; i < 4; ++i)
            in.m.Ink(pal::kWood)
                .Rod(in.At(200.6f, -243.2f + 0.0f * float(i)), in.At(200.6f, -243.2f, 0.9f), 0.35f,
                     0.35f, 12);
    } else if (id == "shrine_office_in") {
        in.Counter(-12.3f, -210.1f, -7.2f, -209.55f, 0xc8402e, pal::kPaleWood, "Clerks[13]", 0);
        for (int i = 0; i < 16; ++i)
            in.Box(-12.1f + 0.3f * float(i), -209.95f, -11.94f + 0.3f * float(i), -209.7f, 0.985f,
                   1.0f, in.dice.Pick({0xe5402eu, 0x3f7fc8u, 0xf5c542u, 0xf59bbbu, 0x67b558u}),
                   false);
        in.Shelf(South, -12.3f, -5.7f, 0.34f, 1.8f, 4);
    } else if (id == "takoyaki_in" || id == "softcream_in") {
        const bool ball = id[0] == 't';
        const float z = q.z1 - 0.4f;
        in.Counter(q.x0 + 0.1f, z - 0.35f, in.h.entrances[0].x + 0.15f, z + 0.3f,
                   ball ? 0xd8402e : 0xf59bbb, pal::kWhite, ball ? "Clerks[12]" : "Clerks[8]", 0);
        for (int i = 0; i < 12; ++i)
            in.m.Ink(ball ? 0xb8703a : 0xe0b070, Surface::Satin)
                .Ball(in.At(q.x0 + 0.5f + 0.27f * float(i % 6), z - 0.15f + 0.2f * float(i / 6),
                            1.03f),
                      {0.06f, 0.06f, 0.06f}, 7, 4);
        for (int i = 0; ball && i < 3; ++i)
            in.s.out.places.push_back(
                {"Steam", in.At(q.x0 + 0.65f + 0.5f * float(i), z, 1.1f), 0, id});
    } else if (id.starts_with("shop_")) {
        const Door& d = in.h.entrances[0];
        const bool front = d.yaw == 0; // towards +z
        const float back = front ? q.z0 : q.z1, in1 = front ? 1.f : -1.f, mid = q.Middle().x;
        const float cz = back + in1 * 2.1f;
        const char* clerk = id == "shop_kusuri_in" ? "Clerks[0]"
                            : id == "shop_pan_in"  ? "Clerks[1]"
                                                   : id.c_str();
        in.Counter(mid - 1.6f, std::min(cz, cz + in1 * 0.6f), mid + 1.6f,
                   std::max(cz, cz + in1 * 0.6f),
                   in.dice.Pick({0xd8a870u, 0x9fc4b0u, 0xf2c4a0u, 0xb8c8e0u}), pal::kWhite, clerk,
                   front ? 0 : 180);
        Trade(in, front);
    } else if (id == "parkcafe_in" || id == "fish_in" || id == "stable_in" ||
               id == "kyudo_hall_in" || id == "clubhouse_in" || id == "shrine_in") {
        if (id[0] == 'p') {
            in.Counter(-117, -28, -104, -27.4f, 0xf2803a, pal::kWhite, "Park kitchen", 180);
            for (float x : {-115.f, -106.f})
                in.Prop("Obj/KitchenNabe", x, -27.7f, 0, true, 0.985f, 1.5f);
            for (float x = -115; x < -99; x += 3.4f)
                for (float z : {-33.4f, -30.4f})
                    if (std::abs(x + 108) > 1.4f)
                        in.Table(x, z, 0.45f, pal::kPaleWood, 3, 30, 0xf2803a);
        } else if (id[0] == 'f') {
            for (float x = 213; x < 234; x += 3)
                in.Rack(x, -247.5f, x + 1.7f, -246.4f, 0.8f, 1, 0xdfeef6);
            for (float x = 213; x < 234; x += 4)
                in.Box(x, -242.6f, x + 1.8f, -241.4f, 0, 0.6f, 0x8fc4e0);
        } else if (id == "stable_in") {
            for (float x = 188; x < 221; x += 4) {
                if (std::abs(x - 204) < 3) continue;
                in.Box(x, 69.5f, x + 0.12f, 74.6f, 0, 1.5f, 0x9a6a44);
                in.m.Ink(0xe6cf7a).Ball(in.At(x + 2, 73.6f, 0.1f), {0.9f, 0.4f, 0.6f}, 9, 5);
            }
        } else if (id[0] == 'k') {
            in.Shelf(South, 66.5f, 70.4f, 0.3f, 1.9f, 3, pal::kDarkWood);
            for (int i = 0; i < 5; ++i)
                in.m.Ink(pal::kDarkWood)
                    .Rod(in.At(66.5f, 190.8f + 0.5f * float(i), 0.3f),
                         in.At(66.42f, 190.8f + 0.5f * float(i), 2.4f), 0.016f, 0.016f, 5);
        } else if (id == "shrine_in") {
            in.Box(-42.5f, -196.2f, -41.3f, -193.8f, 0, 1.1f, 0x6a4038);
            in.Box(-42.2f, -195.6f, -41.6f, -194.4f, 1.1f, 2.2f, pal::kGold, false, Surface::Gloss);
            for (float z : {-197.4f, -192.6f})
                in.Box(-41.9f, z - 0.3f, -41.3f, z + 0.3f, 0, 0.8f, pal::kPaleWood);
        } else {
            in.Shelf(North, 108.6f, 133, 0.45f, 1.9f, 4);
            for (float x : {112.f, 117.f, 126.f, 131.f})
                in.Prop("Obj/ChairBenchPark", x, 115.4f, 180);
        }
    }
}

} // namespace art::town
