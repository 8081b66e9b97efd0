/*
 * Follows one point of its object through the world and drives a looping sound by its speed:
 * volume, pitch, and whether it plays at all.
 */
#include "world/rides/Rattle.h"

#include "engine/Game.h"
#include "engine/audio/AudioSource.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr float kCreep = 0.2f, kLoud = 18; // metres a second

} // namespace

void Rattle::Created() {
    sound_ = object->Add<AudioSource>([](AudioSource& sound) {
        sound.Clip = "Coaster";
        sound.Loop = true;
        sound.Near = 6;
        sound.Far = 70;
    });
}

void Rattle::Frame() {
    const float seconds = Game::Instance().time.Delta;
    // Without time passed there is no speed to divide out. Leaving before last_ is replaced keeps
    // the way for the next frame.
    if (seconds == 0) return;
    const Vec3 here = object->ToWorld(Place);
    const float speed = Distance(std::exchange(last_, here), here) / seconds;
    const float share = std::min(speed / kLoud, 1.f);
    // At 4.5 m/s the share is 0.25, which gives half of Loudness and a pitch of 0.775.
    sound_->Volume = Loudness * std::sqrt(share);
    sound_->Pitch = 0.6f + 0.7f * share;
    if (speed <= kCreep)
        sound_->Stop();
    else if (!sound_->IsPlaying())
        sound_->Play();
}
