/*
 * Decides which sounds are heard, how loudly, and when each is over. PlayAt and Play add sounds to
 * one list, and Begin finds their clips. Each Advance copies what the sources want, lends voices
 * to the nearest sounds, moves the sounds' own clocks on and drops what is over. Those clocks, not
 * the sound card, tell when a sound ends, so one without a voice runs on silently and can return
 * at the right spot.
 */
#include "engine/audio/Audio.h"

#include "engine/Game.h"
#include "engine/Log.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/Sound.h"
#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"

#include <cmath>

namespace {

constexpr float kSilence = -80;                 // dB
constexpr float kOneNoise = 6;                  // metres, in the same moment
constexpr float kLoud = 1.65f, kHighest = 0.8f; // of full strength
constexpr float kRecovers = 1.5f;               // a second
constexpr float kCrest = 4;                     // how far many sounds rise above their mean

// Half as loud at twice the distance, as in the open, and silent where a sound ends.
float Faded(float distance, float near, float far) {
    if (distance >= far) return 0;
    // Full strength reaches to near, or to a tenth of far if that is more. With near 1 and far 50
    // it reaches 5 m, so at 10 m the result is 5 / 10 * (1 - 0.2^4), about 0.499. The fourth power
    // hardly matters close by, but leads down to 0 at far without a step.
    const float clear = std::max(near, far / 10), share = distance / far;
    return clear / std::max(distance, clear) * (1 - share * share * share * share);
}

} // namespace

Audio::Audio(bool hasSound) {
    SetSpeakers(hasSound ? Speakers::Open(Speakers::Into::SoundCard) : nullptr);
    if (hasSound && !speakers_) LogInfo("No sound card is at hand: the game is silent.");
}

// Members end in reverse order, so the clips can still unload their buffers from the speakers.
Audio::~Audio() = default;

void Audio::SetSpeakers(std::unique_ptr<Speakers> speakers) {
    // Voices must go back to the speakers that lent them, so this comes before the exchange.
    StopAll();
    clips_.reset(); // they lie in the old ones
    speakers_ = std::move(speakers);
    // This library is empty: no clip is known until SetClips is called again.
    SetClips({});
}

void Audio::SetClips(ClipLibrary library) {
    StopAll();
    clips_ = std::make_unique<AudioClips>(std::move(library), speakers_.get());
}

void Audio::StopAll() {
    for (Sound& sound : sounds_) TakeVoice(sound);
    sounds_.clear();
}

// Both cars of a crash make its noise, and so do all pellets of a shot: it is heard once.
void Audio::PlayAt(std::string_view clip, Vec3 position, float volume) {
    // Until Age first moves its clock, a sound counts as of the same moment. Calls with volumes
    // 0.4 and 0.9, 2 m apart, leave one sound of 0.9 at the first place.
    for (Sound& same : sounds_)
        if (!same.source && same.seconds == 0 && same.clip->name == clip &&
            Distance(same.tone.place, position) < kOneNoise) {
            same.tone.gain = std::max(same.tone.gain, volume);
            return;
        }
    if (Sound* sound = Begin(clip, false))
        sound->tone = {.gain = volume, .isInWorld = true, .place = position};
}

void Audio::Play(AudioSource& source, std::string_view clip, float volume, bool isOnce) {
    Sound* sound = Begin(clip, source.Loop && !isOnce);
    if (!sound) return;
    sound->source = source;
    sound->isOnce = isOnce;
    sound->volume = volume;
    // Follow reads isOnce and volume, so both must be set by now.
    sound->Follow(source);
}

Sound* Audio::Begin(std::string_view name, bool loops) {
    std::shared_ptr<LoadedClip> clip = clips_->Find(name);
    if (!clip) return nullptr;
    // While the game goes on; without speakers at once, so that each run is the same.
    if (speakers_)
        clips_->MakeMeanwhile(clip);
    else if (!loops)
        clips_->Make(*clip);
    // The pointer holds only until the list next grows or loses a sound.
    return &sounds_.emplace_back(Sound{.clip = std::move(clip)});
}

Sound* Audio::Find(const AudioSource& source) {
    const auto found = std::ranges::find_if(
        sounds_, [&](const Sound& sound) { return sound.source == &source && !sound.isOnce; });
    return found == sounds_.end() ? nullptr : &*found;
}

void Audio::Stop(const AudioSource& source, bool isOnceToo) {
    std::erase_if(sounds_, [&](Sound& sound) {
        if (sound.source != &source || (sound.isOnce && !isOnceToo)) return false;
        TakeVoice(sound);
        return true;
    });
}

// The order matters. Hear needs the places that Follow has just read, a new sound should start
// before Age moves its clock, and MakeRoom can only forget clips that the erased sounds no longer
// hold.
void Audio::Advance(const Time& time) {
    for (Sound& sound : sounds_)
        if (sound.source) sound.Follow(*sound.source);
    if (speakers_) Hear(time);
    std::erase_if(sounds_, [&](Sound& sound) { return Age(sound, time); });
    clips_->MakeRoom();
}

bool Audio::Age(Sound& sound, const Time& time) {
    if (sound.IsStill(time)) return false;
    sound.seconds += double(time.RealDelta) * std::max(sound.tone.pitch, 0.f);
    const bool repeats = sound.tone.loops;
    if (!speakers_ && !repeats) clips_->Make(*sound.clip); // it may have repeated until now
    // While the clip is being made, late keeps up with seconds, so that the sound starts at its
    // beginning. If that takes 0.3 s, a clip of 2 s is over when seconds reach 2.3.
    if (!sound.clip->isMade) sound.late = sound.seconds;
    if (repeats || !sound.clip->isMade) return false;
    if (sound.seconds - sound.late < sound.clip->seconds) return false;
    if (sound.voice >= 0) speakers_->LetEnd(sound.voice); // it lags a little behind
    return true;
}

void Audio::Hear(const Time& time) {
    const Vec3 ears = Listen();
    std::vector<Sound*> heard;
    for (Sound& sound : sounds_) {
        sound.distance = sound.tone.isInWorld ? Distance(sound.tone.place, ears) : 0;
        if (sound.clip->isMade && sound.clip->buffer && sound.distance <= sound.far)
            heard.push_back(&sound);
        else
            TakeVoice(sound);
    }
    // Sounds outside the world have distance 0 and come first. The farthest ones beyond kVoices
    // must give up their voices before GiveVoice looks for free ones.
    std::ranges::sort(heard, {}, &Sound::distance);
    const size_t count = std::min<size_t>(heard.size(), Speakers::kVoices);
    for (size_t i = count; i < heard.size(); ++i) TakeVoice(*heard[i]);
    KeepHeadroom({heard.data(), count}, time);
    for (size_t i = 0; i < count; ++i) GiveVoice(*heard[i], heard[i]->IsStill(time));
}

void Audio::ListenFrom(Object* object) { listener_ = object; }

Vec3 Audio::Listen() {
    const Camera* camera = Game::Instance().visibility.Main();
    const Object* ears = listener_ ? listener_.Get() : camera ? camera->object.Get() : nullptr;
    if (!ears) return {};
    speakers_->SetEars(ears->Position(), ears->Forward(), ears->Up());
    return ears->Position();
}

float Audio::GainOf(const Sound& sound) const {
    const float decibels = decibels_[size_t(sound.group)];
    if (decibels <= kSilence) return 0;
    const float share = sound.tone.isInWorld ? Faded(sound.distance, sound.near, sound.far) : 1;
    return sound.tone.gain * share * std::pow(10.f, decibels / 20);
}

// A quiet town fills its speakers. Many loud things at once are softened together, not cut off.
// At worst their peaks meet, but those of many hardly ever do.
void Audio::KeepHeadroom(std::span<Sound* const> heard, const Time& time) {
    float peaks = 0, power = 0;
    for (Sound* sound : heard) {
        sound->gain = GainOf(*sound);
        if (sound->IsStill(time)) continue;
        const LoadedClip& clip = *sound->clip;
        peaks += sound->gain * clip.peak;
        power += sound->gain * sound->gain *
                 std::max(clip.peak * clip.peak, kCrest * kCrest * clip.power);
    }
    // One sound of gain 1, peak 0.5 and power 0.01 gives 0.5 both ways, and a loudness of 0.8 /
    // 0.5 = 1.6. Four of them give peaks of 2 but a root of 1, so loudness is 0.8.
    const float highest = std::min(peaks, std::sqrt(power));
    // Loudness drops at once but climbs slowly. When nothing sounds, highest is 0, the quotient is
    // infinite and the other two limits decide.
    loudness_ = std::min({loudness_ + kRecovers * time.RealDelta, kLoud, kHighest / highest});
    speakers_->SetLoudness(loudness_);
}

void Audio::GiveVoice(Sound& sound, bool isStill) {
    Tone tone = sound.tone;
    // A voice that loops would never finish its buffer, and so never reach the clip queued after
    // it.
    tone.loops &= sound.clip->next.empty();
    tone.gain = sound.gain;
    if (sound.voice >= 0)
        speakers_->Change(sound.voice, tone);
    else if (!isStill)
        sound.voice = speakers_->Begin(sound.clip->buffer, tone, sound.Offset());
    if (sound.voice < 0) return;
    speakers_->Pause(sound.voice, isStill);
    if (sound.tone.loops && !sound.clip->next.empty()) GoOn(sound);
}

void Audio::TakeVoice(Sound& sound) {
    if (sound.voice >= 0) speakers_->End(std::exchange(sound.voice, -1));
    // Begin empties a voice before using it, so the next clip has to be queued again.
    sound.isNextQueued = false;
}

void Audio::GoOn(Sound& sound) {
    if (!sound.next) {
        sound.next = clips_->Find(sound.clip->next);
        clips_->MakeMeanwhile(sound.next);
    }
    if (!sound.isNextQueued && sound.next->isMade) {
        speakers_->Queue(sound.voice, sound.next->buffer);
        sound.isNextQueued = true;
    }
    if (!sound.isNextQueued || !speakers_->HasGoneOn(sound.voice)) return;
    sound.clip = std::exchange(sound.next, nullptr);
    // Offset counts from late, so the new clip starts at 0. If it names no next clip itself,
    // GiveVoice lets it loop from the next frame on.
    sound.late = sound.seconds;
    sound.isNextQueued = false;
}
