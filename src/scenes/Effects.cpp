#include "scenes/Effects.h"

#include "art/shapes/Forms.h"
#include "engine/Game.h"
#include "engine/objects/Resources.h"
#include "engine/render/MeshRenderer.h"
#include "kit/models/Models.h"
#include "kit/services/Burst.h"

namespace {

enum class Part { Puff, Drop, Stalk, Star };

struct Kind {
    const char* path;
    Part part;
    Color color, other; // of every second one
    int count;
    float size;    // of each, metres
    float lift;    // how steeply they leave what is hit: 0 along it, 1 straight away
    float speed;   // metres a second
    float gravity; // metres a second squared
    float seconds, growth;
};

constexpr Kind kKinds[] = {
    {"Effect/Dust", Part::Puff, 0xfffaf0, 0xf0e6d4, 9, 0.055f, 0.35f, 0.9f, -0.6f, 0.5f, 1.6f},
    {"Effect/Straw", Part::Stalk, 0xf2d890, 0xd9b45e, 9, 0.09f, 0.7f, 1.9f, 6, 0.8f, 1},
    {"Effect/Splash", Part::Drop, 0x9fdcff, 0xe8f8ff, 9, 0.03f, 0.6f, 1.9f, 8, 0.5f, 1},
    {"Effect/Spark", Part::Star, 0xffd84a, 0xfff1a8, 6, 0.07f, 0.5f, 2.0f, 0, 0.35f, 1},
    {"Effect/Stars", Part::Star, 0xf5c542, 0xf5c542, 7, 0.1f, 0.3f, 2.4f, 3, 0.7f, 1.5f},
};

constexpr float kGoldenAngle = 137.5f; // no two lie above each other
constexpr float kApart = 0.05f;        // at first, metres

Vec3 WayOf(int number, const Kind& kind) {
    const float around = Rad(kGoldenAngle * float(number));
    const float up = kind.lift * (0.5f + 0.5f * float(number % 3));
    return Normalize(Vec3{std::cos(around), std::sin(around), up});
}

// Both sides rise to the middle.
void AddStar(art::Mesh& m, float size) {
    const auto corner = [&](int i) {
        const float turn = Rad(36 * float(i)), far = size * (i % 2 ? 0.5f : 1);
        return Vec3{far * std::sin(turn), far * std::cos(turn), 0};
    };
    const Vec3 top{0, 0, size / 3};
    for (int i = 0; i < 10; ++i) {
        m.Fan(std::array{top, corner(i + 1), corner(i)});
        m.Fan(std::array{-top, corner(i), corner(i + 1)});
    }
}

art::Mesh Draw(const Kind& kind, int number) {
    art::Mesh m;
    m.Ink(number % 2 ? kind.other : kind.color, Surface::Satin);
    const float size = kind.size * (0.7f + 0.15f * float(number % 3));
    switch (kind.part) {
    case Part::Puff: // no shadow of its own, like a drawn cloud
        m.surface = Surface::Ink;
        [[fallthrough]];
    case Part::Drop:
        m.Ball({}, Vec3{size}, 9, 6);
        break;
    case Part::Stalk:
        m.Rod({-size, 0, 0}, {size, 0, 0}, 0.006f, 0.003f, 4);
        break;
    case Part::Star:
        m.surface = Surface::Lamp;
        AddStar(m, size);
        break;
    }
    return m;
}

void Build(Object& effect, Models& models, const Kind& kind) {
    for (int i = 0; i < kind.count; ++i) {
        Object& part = effect.AddChild("Part", WayOf(i, kind) * kApart, {0, 0, 47.f * float(i)});
        models.AddMesh(part, Draw(kind, i)).IsStatic = false;
    }
    effect.Add<Burst>([&](Burst& burst) {
        burst.Speed = kind.speed;
        burst.Gravity = kind.gravity;
        burst.Seconds = kind.seconds;
        burst.Growth = kind.growth;
    });
}

// Dries up.
void BuildWetSpot(Object& spot, Models& models) {
    art::Mesh m;
    m.Ink(0x9aa4ae, Surface::Gloss);
    std::vector<Vec3> rim;
    for (int i = 0; i < 14; ++i) {
        const float a = Rad(-360 / 14.f * float(i)), r = 0.13f + 0.03f * float(i * 5 % 3);
        rim.push_back({r * std::cos(a), r * std::sin(a), 0});
    }
    m.Fan(rim);
    models.AddMesh(spot, std::move(m)).IsStatic = false;
    spot.Add<Burst>().Seconds = 7;
}

} // namespace

void RegisterEffects(Game& game, Models& models) {
    for (const Kind& kind : kKinds)
        game.resources.Register(kind.path, [&](Object& root) { Build(root, models, kind); });
    game.resources.Register("Effect/WetSpot", [&](Object& root) { BuildWetSpot(root, models); });
}
