/*
 * Plays the sounds that have no place: music on two sources that take turns, effects and voices on
 * channels of their own. PlaySe and PlayVoice only put a clip in a queue, from which Frame starts
 * at most one of each kind. PlayBgm exchanges the music sources, and Fade then turns one up and
 * the other down over the next frames. The static calls do nothing while there is no instance.
 */
#include "world/sound/SoundManager.h"

#include "engine/Game.h"
#include "engine/audio/AudioSource.h"
#include "engine/store/Store.h"

#include <algorithm>

namespace {

constexpr int kChannels = 8;
constexpr float kSilence = -80; // decibels

// Mixing, saving and loading all go through these rows, so a further volume needs its row here and
// its member in SoundVolume.
constexpr struct {
    const char* key;
    float SoundVolume::*share;
    AudioGroup group;
    bool canBeMuted;
} kVolumes[] = {{"VolumeBGM", &SoundVolume::bgm, AudioGroup::Music, true},
                {"VolumeSE", &SoundVolume::se, AudioGroup::Effects, true},
                {"VolumeVoice", &SoundVolume::voice, AudioGroup::Voices, false}};

AudioSource& AddSource(Object& to, AudioGroup group) {
    return to.Add<AudioSource>([group](AudioSource& source) {
        source.Group = group;
        source.Spatial = false;
    });
}

// Half the way of a slider is half the strength.
float Decibels(float share) {
    // A share of 0.5 gives about -6 dB. Zero has no logarithm, and what lies below 0.0001 is held
    // at kSilence.
    return share > 0 ? std::clamp(20 * std::log10(share), kSilence, 0.f) : kSilence;
}

} // namespace

void SoundManager::Created() {
    for (Ref<AudioSource>* music : {&music_, &before_}) {
        *music = AddSource(*object, AudioGroup::Music);
        (*music)->Loop = true;
    }
    for (int i = 0; i < kChannels; ++i) {
        effects_.sources.emplace_back(AddSource(*object, AudioGroup::Effects));
        voices_.sources.emplace_back(AddSource(*object, AudioGroup::Voices));
    }
    LoadVolumeAll();
}

void SoundManager::Frame() {
    Mix();
    Fade();
    effects_.StartNext();
    voices_.StartNext();
}

void SoundManager::Mix() {
    for (const auto& each : kVolumes) {
        // Muting leaves the share itself alone, so the old volume is back afterwards and saving
        // does not store a 0.
        const bool isMuted = volume.mute && each.canBeMuted;
        Game::Instance().audio.SetVolume(each.group, Decibels(isMuted ? 0 : volume.*each.share));
    }
}

// What was on before falls silent, and waits where it is.
void SoundManager::Fade() {
    const float step = Game::Instance().time.RealDelta / kFades;
    before_->Volume = Approach(before_->Volume, 0, step);
    if (before_->Volume == 0) before_->Pause();
    // Takes the request back, so whoever wants silence has to ask again in each frame. It stands
    // before the || because it must run even while an effect is looping.
    const bool isSilent = std::exchange(givesWay_, false) || effects_.AreLooping();
    music_->Volume = Approach(music_->Volume, isSilent ? 0 : 1, step);
}

void SoundManager::SaveVolumeAll() {
    Store& store = Game::Instance().store;
    // Writes only what differs from kept_ or is not in the store yet.
    for (const auto& each : kVolumes)
        if (volume.*each.share != kept_.*each.share || !store.Has(each.key))
            store.Save(each.key, volume.*each.share);
    // Until the store reports back, the changes count as unsaved and another call writes them
    // again.
    store.OnceKept([this] { kept_ = volume; });
}

void SoundManager::LoadVolumeAll() {
    for (const auto& each : kVolumes)
        volume.*each.share = Game::Instance().store.Load(each.key, volume.*each.share, 0, 1);
    kept_ = volume;
}

void SoundManager::PlaySe(std::string_view clip) {
    if (auto* self = Instance()) self->effects_.Ask(clip);
}

void SoundManager::PlayVoice(std::string_view clip) {
    if (auto* self = Instance()) self->voices_.Ask(clip);
}

void SoundManager::PlaySeLoop(std::string_view clip) {
    // Goes straight to a channel, past the queue. The music stays silent until StopSe ends the
    // loop.
    if (auto* self = Instance()) self->effects_.Start(clip, true);
}

void SoundManager::StopSe() {
    if (auto* self = Instance()) self->effects_.Stop();
}

void SoundManager::StopVoice() {
    if (auto* self = Instance()) self->voices_.Stop();
}

void SoundManager::PlayBgm(std::string_view clip) {
    auto* self = Instance();
    if (!self || self->music_->Clip == clip) return;
    // Who chooses twice in a moment does not cut off what is still fading.
    const bool isHardlyHeard =
        !self->music_->Clip.empty() && self->music_->Volume < self->before_->Volume;
    // If A is still at 0.8 and B only at 0.2, choosing C puts it on B's source while A fades on.
    // Choosing A again exchanges the two, and A goes on from where it was.
    if (!isHardlyHeard || self->before_->Clip == clip) std::swap(self->music_, self->before_);
    AudioSource& music = *self->music_;
    // The source may still hold this clip from before; then it is resumed instead of started from
    // its beginning.
    const bool goesOn = std::exchange(music.Clip, clip) == clip;
    if (clip.empty())
        music.Stop();
    else
        goesOn ? music.Resume() : music.Play();
    // After silence there is nothing to fade from, so the tune is at full strength at once.
    if (self->before_->Clip.empty()) music.Volume = 1;
}

void SoundManager::StopBgm() { PlayBgm(""); }

void SoundManager::PauseBgm(std::string_view clip) {
    // A caller whose tune has been replaced meanwhile does not stop the new one.
    if (auto* self = Instance(); self && self->music_->Clip == clip) self->music_->Pause();
}

void SoundManager::ResumeBgm(std::string_view clip) {
    if (auto* self = Instance(); self && self->music_->Clip == clip) self->music_->Resume();
}

void SoundManager::GiveWay() {
    if (auto* self = Instance()) self->givesWay_ = true;
}

const std::string& SoundManager::Bgm() const { return music_->Clip; }

void SoundManager::Channels::Ask(std::string_view clip) {
    // A clip asked for several times while it waits is played once.
    if (std::ranges::find(waiting, clip) == waiting.end()) waiting.emplace_back(clip);
}

void SoundManager::Channels::Start(std::string_view clip, bool loops) {
    const auto idle = std::ranges::find_if(sources, [](const auto& s) { return !s->IsPlaying(); });
    // With all channels busy the clip is dropped: StartNext takes it off the queue in either case,
    // so sounds do not come late.
    if (idle == sources.end()) return;
    AudioSource& source = **idle;
    source.Clip = clip;
    source.Loop = loops;
    source.Play();
}

void SoundManager::Channels::StartNext() {
    if (waiting.empty()) return;
    // Three clips asked for in one frame start in three successive ones.
    Start(waiting.front(), false);
    waiting.pop_front();
}

void SoundManager::Channels::Stop() {
    // Otherwise the waiting clips would start in the frames after the stop.
    waiting.clear();
    for (const auto& source : sources) source->Stop();
}

bool SoundManager::Channels::AreLooping() const {
    // Loop stays set on a channel that has been stopped, so it has to be playing as well.
    return std::ranges::any_of(sources, [](const auto& s) { return s->Loop && s->IsPlaying(); });
}
