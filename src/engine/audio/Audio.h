// What is heard. How long a sound plays goes by the game's own time, so that everything is the same
// without a sound card.
#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/objects/Ref.h"
#include "math/Vec.h"

#include <array>
#include <memory>

class AudioClips;
class AudioSource;
class Object;
class Speakers;
struct Time;

enum class AudioGroup { None, Music, Effects, Voices };

class Audio {
public:
    explicit Audio(bool hasSound);
    ~Audio();

    void SetClips(ClipLibrary library);
    void Prepare(std::vector<std::string> names); // on another thread, so that nobody waits later

    // A sound that nobody owns.
    void PlayAt(std::string_view clip, Vec3 position, float volume = 1);

    // -80 and below is silence. Sounds without a group follow their own volume alone.
    void SetVolume(AudioGroup group, float decibels);
    float Volume(AudioGroup group) const { return decibels_[size_t(group)]; }

    void ListenFrom(Object* object); // none: from the first camera

    void Advance(const Time& time);

private:
    friend class AudioSource;

    std::array<float, 4> decibels_{};
    Ref<Object> listener_;
};
