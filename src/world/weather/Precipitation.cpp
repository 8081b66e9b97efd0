#include "world/weather/Precipitation.h"

#include "engine/Game.h"
#include "engine/audio/AudioSource.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Visibility.h"
#include "kit/Layers.h"

namespace {

constexpr Vec3 kBox{RoofMap::kWidth, RoofMap::kHeight, RoofMap::kWidth};
constexpr float kMuffled = 0.3f, kSwellSeconds = 0.4f;

bool IsInCar(Vec3 eye) {
    constexpr Vec3 kAboveRoof{0, 1.2f, 0};
    return Game::Instance()
        .physics.Linecast(eye + kAboveRoof, eye, {.mask = Layer::Bit(Layer::Vehicle)})
        .has_value();
}

} // namespace

void Precipitation::Started() {
    picture_ = std::make_shared<TextureData>();
    Material& material = *object->Get<MeshRenderer>()->OwnMaterial();
    material.Set("_MainTex", picture_);
    material.Set("_MainTexOffset", Vec4{kBox.x, kBox.y, 0, 0});
}

void Precipitation::LateFrame() {
    Game& game = Game::Instance();
    const Camera* camera = game.visibility.Main();
    if (!camera || !picture_) return;
    const Vec3 eye = camera->object->Position();
    const bool wasInCar = std::exchange(isInCar_, IsInCar(eye));
    if (roofs_.MoveTo(eye) || wasInCar != isInCar_) {
        roofs_.Paint(*picture_, isInCar_ ? std::optional(eye) : std::nullopt);
        object->SetPosition(roofs_.Middle());
    }
    Show(game.time.Delta);
    Sound(isInCar_ || roofs_.IsRoofed(eye), game.time.RealDelta);
}

void Precipitation::Show(float seconds) {
    for (size_t i = 0; i < 3; ++i)
        fallen_[i] = std::fmod(fallen_[i] + Velocity[i] * seconds, kBox[i]);
    const Vec3 light =
        Blend(Channels(Game::Instance().visibility.environment.horizon), Vec3{1}, 0.45f);
    Material& material = *object->Get<MeshRenderer>()->OwnMaterial();
    material.Set("_Fallen", Vec4{fallen_ - roofs_.Middle(), Intensity});
    material.Set("_Color", Vec4{Min(light * 1.15f, Vec3{1}), Alpha});
}

void Precipitation::Sound(bool isRoofed, float seconds) {
    AudioSource& source = *object->Get<AudioSource>();
    const float volume = (0.3f + 0.5f * Intensity) * (isRoofed ? kMuffled : 1);
    source.Volume = Blend(source.Volume, volume, Covered(seconds, kSwellSeconds));
    const std::string& clip = Intensity < 1 ? Clip : HeavyClip;
    if (source.Clip == clip) return;
    source.Clip = clip;
    source.Play();
}
