/*
 * Keeps a box of falling drops around the main camera, and its sound in step. In each late frame
 * the roof map follows the eye and, if it changed, is painted into the picture that the material
 * reads; then the drops fall on and the volume eases. The map has to move first, since the
 * object's place, the drops' offset and the muffling all depend on it.
 */
#include "world/weather/Precipitation.h"

#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "core/SystemManager.h"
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

// No map has them: of the car that the eye is in, or of the player's gondola.
std::optional<Vec3> RoofThatMoves(Vec3 eye) {
    constexpr Vec3 kAbove{0, 1.2f, 0};
    if (const auto car = Game::Instance().physics.Linecast(eye + kAbove, eye,
                                                           {.mask = Layer::Bit(Layer::Vehicle)}))
        return car->point;
    const Ref<Object>& player = System().m_Character;
    const auto* sit = player ? player->Get<Sit>() : nullptr;
    const SitObject* seat = sit && sit->m_Active ? sit->m_SitObject.Get() : nullptr;
    if (!seat || seat->RoomAbove == 0) return {};
    return player->Position() + Vec3{0, seat->RoomAbove, 0};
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
    const std::optional<Vec3> moving = RoofThatMoves(eye);
    const bool wasInCabin = std::exchange(isInCabin_, moving.has_value());
    // MoveTo stands first, so that it is never skipped. Getting in or out of a cabin needs a new
    // picture even where the map is unchanged.
    if (roofs_.MoveTo(eye) || wasInCabin != isInCabin_) {
        roofs_.Paint(*picture_, moving);
        object->SetPosition(roofs_.Middle());
    }
    Show(game.time.Delta);
    Sound(isInCabin_ || roofs_.IsRoofed(eye), game.time.RealDelta);
}

void Precipitation::Show(float seconds) {
    // Wrapped at the size of the box, so that the numbers stay small: 3 seconds at -11 make -33,
    // which becomes -9 in a box 24 high.
    for (size_t i = 0; i < 3; ++i)
        fallen_[i] = std::fmod(fallen_[i] + Velocity[i] * seconds, kBox[i]);
    const Vec3 light =
        Blend(Channels(Game::Instance().visibility.environment.horizon), Vec3{1}, 0.45f);
    Material& material = *object->Get<MeshRenderer>()->OwnMaterial();
    // Without the middle taken off, the drops would jump along with the object whenever the map
    // moves on.
    material.Set("_Fallen", Vec4{fallen_ - roofs_.Middle(), Intensity});
    material.Set("_Color", Vec4{Min(light * 1.15f, Vec3{1}), Alpha});
}

void Precipitation::Sound(bool isRoofed, float seconds) {
    AudioSource& source = *object->Get<AudioSource>();
    // An intensity of 1 gives 0.8 in the open and 0.24 below a roof.
    const float volume = (0.3f + 0.5f * Intensity) * (isRoofed ? kMuffled : 1);
    source.Volume = Blend(source.Volume, volume, Covered(seconds, kSwellSeconds));
    const std::string& clip = Intensity < 1 ? Clip : HeavyClip;
    // Else the clip would start anew in each frame.
    if (source.Clip == clip) return;
    source.Clip = clip;
    source.Play();
}
