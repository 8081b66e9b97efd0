/*
 * Lets its tune run for as long as it is enabled and only moves the volume, up while the player is
 * near and the music gives way, otherwise down. While it is heard it asks SoundManager for silence
 * in every frame, because each request lasts for one Fade.
 */
#include "world/sound/PlaceMusic.h"

#include "core/SystemManager.h"
#include "core/music/Music.h"
#include "engine/Game.h"
#include "engine/audio/AudioSource.h"
#include "world/sound/SoundManager.h"

namespace {

constexpr float kLeaves = 1.1f; // reaches: who stands at the edge does not hear both by turns

} // namespace

void PlaceMusic::Created() {
    music_ = object->Add<AudioSource>([&](AudioSource& music) {
        music.Clip = Clip;
        music.Group = AudioGroup::Music;
        music.Loop = true;
        music.Volume = 0;
        music.Near = Reach / 4;
        music.Far = 2 * Reach;
    });
}

void PlaceMusic::Enabled() { music_->Play(); }
void PlaceMusic::Disabled() { music_->Stop(); }

void PlaceMusic::Frame() {
    // With a Reach of 30 the tune comes in below 30 m and goes only at 33 m.
    const float reach = isNear_ ? kLeaves * Reach : Reach;
    isNear_ = System().GetDistancePlayer(object->Position()) < reach * reach;
    const bool isHeard = isNear_ && System().music->GivesWay();
    if (isHeard) SoundManager::GiveWay();
    const float step = Game::Instance().time.RealDelta / SoundManager::kFades;
    music_->Volume = Approach(music_->Volume, isHeard ? 1 : 0, step);
}
