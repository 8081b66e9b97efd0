/*
 * Adds up the level distance covered on the ground and plays a sound for each full step. Frame
 * compares the position with last_, and the tag of the ground chooses the sound.
 */
#include "kit/characters/Footsteps.h"

#include "engine/Game.h"
#include "engine/audio/Audio.h"
#include "kit/characters/CapsuleMover.h"

namespace {

// The tag of what is underfoot decides; roads and floors of stone have none.
constexpr std::pair<std::string_view, std::string_view> kSounds[] = {
    {"Grass", "StepSoft"}, {"Sand", "StepSoft"}, {"Wood", "StepWood"}};

} // namespace

std::string Footsteps::SoundOfGround() const {
    const auto* mover = object->Get<CapsuleMover>();
    const Object* ground = mover ? mover->Ground() : nullptr;
    for (const auto& [tag, sound] : kSounds)
        if (ground && ground->tag == tag) return std::string(sound);
    return "StepHard";
}

void Footsteps::Frame() {
    const Vec3 now = object->Position();
    const Vec3 moved = isPlaced_ ? Vec3{now.x - last_.x, 0, now.z - last_.z} : Vec3{};
    // Stored before any return, so that a jump to another place or a way through the air is not
    // counted later.
    last_ = now;
    isPlaced_ = true;
    const float seconds = Game::Instance().time.Delta, far = Length(moved);
    if (seconds <= 0 || far > 1) return; // put somewhere else
    const auto* mover = object->Get<CapsuleMover>();
    if (mover && !mover->IsGrounded()) return;
    way_ += far;
    // At 1.5 metres a second a step is 0.72 metres; at 3 the factor 2 is cut to 1.9, which gives
    // about 1.37.
    const float length = StepLength * std::clamp(far / seconds / 1.5f, 0.8f, 1.9f);
    if (way_ < length) return;
    way_ = 0;
    Game::Instance().audio.PlayAt(SoundOfGround(), now, Volume);
}
