// What is heard. How long a sound plays goes by the game's own time, so that everything is the same
// without a sound card.
#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/objects/Ref.h"
#include "math/Vec.h"

#include <array>
#include <memory>
#include <span>

class AudioClips;
class AudioSource;
class Object;
class Speakers;
struct Sound;
struct Time;

enum class AudioGroup { None, Music, Effects, Voices };

class Audio {
public:
    explicit Audio(bool hasSound);
    ~Audio();

    void SetClips(ClipLibrary library);

    // A sound that nobody owns.
    void PlayAt(std::string_view clip, Vec3 position, float volume = 1);

    // -80 and below is silence. Sounds without a group follow their own volume alone.
    void SetVolume(AudioGroup group, float decibels) { decibels_[size_t(group)] = decibels; }
    float Volume(AudioGroup group) const { return decibels_[size_t(group)]; }

    void ListenFrom(Object* object);                      // none: from the main camera
    void SetSpeakers(std::unique_ptr<Speakers> speakers); // before the clips; none: silent

    void Advance(const Time& time);

private:
    friend class AudioSource;

    void Play(AudioSource& source, std::string_view clip, float volume, bool isOnce);
    void Stop(const AudioSource& source, bool isOnceToo);
    Sound* Find(const AudioSource& source); // what its Play started
    Sound* Begin(std::string_view clip, bool loops);
    void StopAll();

    bool Age(Sound& sound, const Time& time); // true when it is over
    void Hear(const Time& time);
    Vec3 Listen(); // where the ears are
    float GainOf(const Sound& sound) const;
    void KeepHeadroom(std::span<Sound* const> heard, const Time& time);
    void GiveVoice(Sound& sound, bool isStill);
    void TakeVoice(Sound& sound);
    void GoOn(Sound& sound); // with the next clip

    std::unique_ptr<Speakers> speakers_;
    std::unique_ptr<AudioClips> clips_;
    std::vector<Sound> sounds_;
    std::array<float, 4> decibels_{};
    Ref<Object> listener_;
    float loudness_ = 1; // of everything
};
