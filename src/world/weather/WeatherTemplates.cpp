/*
 * Builds the templates of rain, snow and rainbow, which RegisterWeather enters under their names
 * for Weather to copy. Rain and snow share one way of scattering drops and differ in their
 * numbers; Precipitation then moves them and sets their sound. The rainbow is a flat arch with a
 * small picture of bands, turned towards the camera in each frame.
 */
#include "world/weather/WeatherTemplates.h"

#include "engine/Game.h"
#include "engine/audio/AudioSource.h"
#include "engine/objects/Resources.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Sprites.h"
#include "engine/render/Visibility.h"
#include "world/weather/Precipitation.h"

namespace {

constexpr int kDrops = 16000;

std::shared_ptr<MeshData> Drops() {
    constexpr Vec3 half = Vec3{RoofMap::kWidth, RoofMap::kHeight, RoofMap::kWidth} / 2;
    // Entries are repeated for their odds: of six drops, about three get 255, two 128 and one 64.
    constexpr Color boxes[] = {255, 255, 255, 128, 128, 64}; // all of it, a half, a quarter
    auto mesh = std::make_shared<MeshData>();
    Random random;
    for (int drop = 0; drop < kDrops; ++drop) {
        const Vec3 at{random.Range(-half.x, half.x), random.Range(-half.y, half.y),
                      random.Range(-half.z, half.z)};
        // Spreads the drops evenly over 0 to 254, whatever their place: drop 8000 gets 127. So the
        // drops of a range of ranks are scattered over the whole box.
        const Color rank = Color(drop * 255 / kDrops);
        AddSprite(*mesh, at, rank << 16 | random.OneOf(boxes) << 8, 1);
    }
    return mesh;
}

void AddLook(Object& object, std::shared_ptr<MeshData> mesh, std::shared_ptr<Material> material) {
    MeshRenderer& renderer = object.Add<MeshRenderer>();
    renderer.SetMesh(std::move(mesh));
    renderer.SetMaterial(std::move(material));
}

Precipitation& AddPrecipitation(Object& root, Vec3 velocity, Vec2 drop, float flutter) {
    const auto material = std::make_shared<Material>("Drops", Look::Falling);
    // The last number is the slant, in metres sideways for each metre down: 1.5 / 11, about 0.14,
    // for rain. velocity.y must not be 0.
    material->Set("_Drop", Vec4{drop.x / 2, drop.y / 2, flutter, -velocity.x / velocity.y});
    AddLook(root, Drops(), material);
    root.Add<AudioSource>([](AudioSource& source) {
        source.Loop = true;
        source.Spatial = false;
        // Silent at first; Precipitation::Sound swells it from here.
        source.Volume = 0;
    });
    return root.Add<Precipitation>([&](Precipitation& falling) { falling.Velocity = velocity; });
}

void BuildRain(Object& root) {
    Precipitation& rain = AddPrecipitation(root, {1.5f, -11, 0}, {0.008f, 0.42f}, 0);
    rain.Alpha = 0.42f;
    rain.Clip = "Rain";
    rain.HeavyClip = "RainHard";
}

void BuildSnow(Object& root) {
    Precipitation& snow = AddPrecipitation(root, {0.4f, -1.2f, 0.2f}, {0.04f, 0.04f}, 0.15f);
    // With one clip for both, a change of strength never restarts the sound.
    snow.Clip = snow.HeavyClip = "Wind";
}

// Like a real one, it is never seen from the side, and pales with the daylight.
class Rainbow : public ComponentOf<Rainbow> {
public:
    void LateFrame() override {
        const Visibility& seen = Game::Instance().visibility;
        if (!seen.Main()) return;
        const Vec3 away = object->Position() - seen.Main()->object->Position();
        // Only the yaw follows, so that the arch stays upright. Its mesh lies along +z, which this
        // turns away from the camera.
        object->SetAngles({0, std::atan2(away.x, away.z) / Rad(1), 0});
        const float alpha = Blend(0.6f, 0.12f, seen.environment.night);
        object->Get<MeshRenderer>()->OwnMaterial()->Set("_Color", Vec4{1, 1, 1, alpha});
    }
};

// From the inside outwards.
std::shared_ptr<const TextureData> Spectrum() {
    constexpr struct {
        Color color;
        uint8_t alpha;
    } bands[] = {{0xffffff, 0},   {0xffffff, 25},  {0xe8d8ff, 50},  {0xb070ff, 170},
                 {0x5088ff, 230}, {0x40e0f0, 255}, {0x60f070, 255}, {0xfff050, 255},
                 {0xffa040, 255}, {0xff5060, 230}, {0xff5060, 0}};
    auto picture = std::make_shared<TextureData>();
    picture->width = int(std::size(bands));
    picture->height = 2;
    for (const int strength : {0, 1}) // its feet fade
        for (const auto& [color, alpha] : bands)
            picture->rgba.insert(picture->rgba.end(), {uint8_t(color >> 16), uint8_t(color >> 8),
                                                       uint8_t(color), uint8_t(alpha * strength)});
    return picture;
}

// It stands far behind its object, and so behind the houses.
std::shared_ptr<MeshData> Arch() {
    constexpr uint32_t steps = 64;
    // Sunk by 60, the outer edge tops out at 220 metres above the object.
    constexpr float inner = 230, outer = 280, behind = 500, sunk = 60; // metres
    auto mesh = std::make_shared<MeshData>();
    for (uint32_t i = 0; i <= steps; ++i) {
        const float angle = kPi * float(i) / steps;
        const Vec3 out{std::cos(angle), std::sin(angle), 0}, middle{0, -sunk, behind};
        // 0.25 and 0.75 are the centres of the picture's two rows, the first without alpha, so the
        // arch goes from clear to full as it rises. It starts at a sine of 0.25, where the inner
        // edge, at 230 * 0.25 = 57.5, is still just below the object's height.
        const float v = Blend(0.25f, 0.75f, Ramp(0.25f, 0.65f, out.y));
        mesh->vertices.push_back({middle + out * inner, {0, 0, -1}, 0xffffff, {}, {}, {0.05f, v}});
        mesh->vertices.push_back({middle + out * outer, {0, 0, -1}, 0xffffff, {}, {}, {0.95f, v}});
        // The last pair of corners only closes the step before it; another step would point past
        // the vertices.
        if (i == steps) break;
        for (const uint32_t corner : {0, 1, 2, 2, 1, 3})
            mesh->lists[MeshData::Both].push_back(2 * i + corner);
    }
    return mesh;
}

void BuildRainbow(Object& root) {
    const auto material = std::make_shared<Material>("Rainbow", Look::Unlit);
    material->Set("_MainTex", Spectrum());
    AddLook(root, Arch(), material);
    // So it is seen to the horizon, like the land.
    root.Get<MeshRenderer>()->IsStatic = true;
    root.Get<MeshRenderer>()->NearTo = Bounds{};
    root.Add<Rainbow>();
}

} // namespace

// Weather looks these up by name when it makes rain, snow or a rainbow, so they have to be
// registered by then.
void RegisterWeather(Resources& resources) {
    resources.Register(RainRes, BuildRain);
    resources.Register(SnowRes, BuildSnow);
    resources.Register(RainbowRes, BuildRainbow);
}
