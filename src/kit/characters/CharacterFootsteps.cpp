#include "kit/characters/CharacterFootsteps.h"

#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/audio/Audio.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Events.h"
#include "kit/characters/SoftGround.h"
#include "kit/characters/items/Impact.h"
#include "kit/figures/Gait.h"

namespace {

constexpr float kHop = 0.15f, kHard = 0.5f; // metres fallen: worth a sound, and some dust
constexpr float kJump = 2;                  // metres a second, upwards
constexpr int kVariants = 4;                // of the sound of a step
constexpr float kLight = 0.6f, kFast = 4;   // volume of a slow step; metres a second of a full one

} // namespace

void CharacterFootsteps::Created() {
    EventHub::Register(*object, events::OnControllerLand, *this, &CharacterFootsteps::Land);
    EventHub::Register(*object, events::OnControllerGrounded, *this, &CharacterFootsteps::PushOff);
}

// In every gait the right foot comes down at the beginning and the left one in the middle.
void CharacterFootsteps::Frame() {
    const auto* controller = object->Get<CharacterController>();
    const auto* gait = object->Get<Gait>(); // it knows who is only carried along
    const auto* animator = object->GetBelow<Animator>();
    if (!controller || !gait || !animator || !controller->m_Grounded || animator->Pace() <= 0)
        return;
    const float time = animator->NormalizedTime();
    const bool isLeft = time - std::floor(time) >= 0.5f;
    if (std::exchange(isLeft_, isLeft) == isLeft || gait->Speed() < 0.1f) return;
    ++Taken;
    Sound(Volume * Blend(kLight, 1.f, std::min(gait->Speed() / kFast, 1.f)));
}

void CharacterFootsteps::PushOff(bool isGrounded) {
    const bool jumps = object->Get<CharacterController>()->Velocity().y > kJump;
    if (IsRunning() && !isGrounded && jumps) Sound(Volume);
}

void CharacterFootsteps::Land(float fallen) {
    if (!IsRunning() || fallen < kHop) return;
    Sound(Volume * std::min(1 + fallen, 2.f));
    if (fallen > kHard && !IsWet) ShowEffect(Dust, object->Position(), {0, 1, 0});
}

std::string CharacterFootsteps::Clip() const {
    return IsWet ? "StepWater" : ClipOn(*object->Get<CharacterController>());
}

std::string CharacterFootsteps::ClipOn(const CharacterController& who) {
    const Vec3 at = who.object->Position();
    const Object* ground = who.Ground();
    if (ground && ground->tag == kWood) return "StepWood";
    const auto* soft = ground ? ground->GetAbove<SoftGround>() : nullptr;
    if (soft && soft->IsWood && soft->IsWood(at)) return "StepWood";
    return soft && soft->IsAt(at) ? "StepSoft" : "StepHard";
}

// Never the same one twice in a row. Giants are seen from farther away, but not heard less.
void CharacterFootsteps::Sound(float volume) {
    variant_ = (variant_ + 1 + Taken % (kVariants - 1)) % kVariants;
    Game::Instance().audio.PlayAt(Clip() + std::to_string(variant_ + 1), object->Position(),
                                  volume * std::max(object->WorldScale().y, 1.f));
}
