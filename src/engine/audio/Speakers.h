// The sound card, with a fixed number of voices that are lent to sounds. Places are the world's.
#pragma once

#include "math/Vec.h"

#include <array>
#include <memory>
#include <vector>

struct AudioClip;

// How one voice sounds.
struct Tone {
    float gain = 1, pitch = 1;
    bool loops = false;
    bool isInWorld = false; // else the same everywhere
    Vec3 place;
};

class Speakers {
public:
    static constexpr int kVoices = 48, kRate = 48000;
    enum class Into { SoundCard, Memory }; // what sounds in memory is read by Record

    static std::unique_ptr<Speakers> Open(Into into); // none if there is no sound card
    ~Speakers();
    Speakers(const Speakers&) = delete;

    // Both may be called on any thread.
    unsigned Load(const AudioClip& clip);
    void Unload(unsigned buffer);

    void SetEars(Vec3 place, Vec3 forward, Vec3 up);
    void SetLoudness(float gain); // of everything

    int Begin(unsigned buffer, const Tone& tone, float seconds); // from there; -1: all are lent
    void Change(int voice, const Tone& tone);
    void Pause(int voice, bool isPaused);
    void Queue(int voice, unsigned buffer); // plays it after what it plays now
    bool HasGoneOn(int voice);              // to what was queued: tells it once
    void End(int voice);
    void LetEnd(int voice); // by itself

    std::vector<float> Record(float seconds); // left and right by turns

private:
    struct Voice {
        unsigned source = 0;
        bool isLent = false;
        std::vector<unsigned> buffers = {}; // in the order in which they play
    };
    Speakers(void* device, void* context);
    static void Empty(Voice& voice);

    void* const device_;
    void* const context_;
    std::array<Voice, kVoices> voices_;
    Vec3 ears_;
};
