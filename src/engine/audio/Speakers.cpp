/*
 * Plays sounds through OpenAL, on the sound card or into memory. All sources are made at the start
 * and lent out as voices: Begin lends one, Change, Pause and Queue steer it, and End or LetEnd
 * takes it back. A voice that was taken back may still hold or even play its buffer, until Begin
 * or Unload empties it. The world's z axis points the other way from OpenAL's, so z is negated
 * wherever a place or direction is passed on.
 */
#include "engine/audio/Speakers.h"

#include "engine/Hush.h"
#include "engine/audio/AudioClip.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <unistd.h>
#include <utility>

namespace {

template <class F> F Extension(const char* name) {
    return reinterpret_cast<F>(alcGetProcAddress(nullptr, name));
}

ALCdevice* OpenDevice(Speakers::Into into) {
    if (into == Speakers::Into::Memory)
        return Extension<LPALCLOOPBACKOPENDEVICESOFT>("alcLoopbackOpenDeviceSOFT")(nullptr);
    return alcOpenDevice(nullptr);
}

int StateOf(unsigned source) {
    ALint state = AL_STOPPED;
    alGetSourcei(source, AL_SOURCE_STATE, &state);
    return state;
}

} // namespace

std::unique_ptr<Speakers> Speakers::Open(Into into) {
    // The sound libraries write a page of complaints where there is no sound card.
    const Hush hush(STDERR_FILENO);
    ALCdevice* device = OpenDevice(into);
    if (!device) return nullptr;
    // A device in memory has no format of its own, so the context must name one. Record relies on
    // it: two channels of floats at kRate.
    const ALCint memory[] = {
        ALC_FREQUENCY,  kRate, ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT,
        ALC_FLOAT_SOFT, 0};
    ALCcontext* context = alcCreateContext(device, into == Into::Memory ? memory : nullptr);
    if (context && alcMakeContextCurrent(context))
        return std::unique_ptr<Speakers>(new Speakers(device, context));
    if (context) alcDestroyContext(context);
    alcCloseDevice(device);
    return nullptr;
}

Speakers::Speakers(void* device, void* context) : device_(device), context_(context) {
    // Audio works out how sounds fade and puts it into the gain. OpenAL's own fading would come on
    // top of that.
    alDistanceModel(AL_NONE);
    // The finest costs half as much again, and nobody hears it.
    const int fine = alGetInteger(AL_NUM_RESAMPLERS_SOFT) - 2;
    for (Voice& voice : voices_) {
        alGenSources(1, &voice.source);
        alSourcei(voice.source, AL_SOURCE_RESAMPLER_SOFT, fine);
    }
}

Speakers::~Speakers() {
    // Sources belong to the context, so they go while it is still current.
    for (const Voice& voice : voices_) alDeleteSources(1, &voice.source);
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(static_cast<ALCcontext*>(context_));
    alcCloseDevice(static_cast<ALCdevice*>(device_));
}

unsigned Speakers::Load(const AudioClip& clip) {
    unsigned buffer = 0;
    alGenBuffers(1, &buffer);
    alBufferData(buffer, clip.channels == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16,
                 clip.samples.data(), ALsizei(clip.samples.size() * 2), clip.rate);
    return buffer;
}

void Speakers::Unload(unsigned buffer) {
    // OpenAL refuses to delete a buffer that a source still holds, and even a voice that has ended
    // holds its last one.
    for (Voice& voice : voices_) // as long as one holds it, it stays
        if (std::ranges::count(voice.buffers, buffer)) Empty(voice);
    alDeleteBuffers(1, &buffer);
}

void Speakers::SetEars(Vec3 place, Vec3 forward, Vec3 up) {
    const float facing[] = {forward.x, forward.y, -forward.z,
                            up.x,      up.y,      -up.z}; // it looks along -z
    alListener3f(AL_POSITION, place.x, place.y, -place.z);
    alListenerfv(AL_ORIENTATION, facing);
    ears_ = place;
}

void Speakers::SetLoudness(float gain) { alListenerf(AL_GAIN, gain); }

int Speakers::Begin(unsigned buffer, const Tone& tone, float seconds) {
    // A voice that is neither lent nor playing is best. Failing that, one left by LetEnd is cut
    // off, and only if all are lent is there none.
    auto free = std::ranges::find_if(voices_, [](const Voice& voice) {
        return !voice.isLent && StateOf(voice.source) != AL_PLAYING;
    });
    if (free == voices_.end()) free = std::ranges::find(voices_, false, &Voice::isLent);
    if (free == voices_.end()) return -1;
    free->isLent = true;
    const int voice = int(free - voices_.begin());
    // What the last sound left in the queue must go first, or it would play before the new buffer.
    // The offset needs a buffer to refer to, so it is set after Queue.
    Empty(*free);
    Queue(voice, buffer);
    alSourcef(free->source, AL_SEC_OFFSET, seconds);
    Change(voice, tone);
    alSourcePlay(free->source);
    return voice;
}

void Speakers::Change(int voice, const Tone& tone) {
    const unsigned source = voices_[voice].source;
    alSourcef(source, AL_PITCH, std::max(tone.pitch, 0.f));
    alSourcei(source, AL_LOOPING, tone.loops);
    alSourcei(source, AL_SOURCE_RELATIVE, !tone.isInWorld);
    // A sound outside the world is placed relative to the ears, so its place must be zero to be
    // right at them.
    const Vec3 place = tone.isInWorld ? tone.place : Vec3();
    alSource3f(source, AL_POSITION, place.x, place.y, -place.z);
    alSourcef(source, AL_GAIN, std::max(tone.gain, 0.f));
    // As wide as it is far: the far ear then hears 10 dB less, else next to nothing.
    alSourcef(source, AL_SOURCE_RADIUS, tone.isInWorld ? Distance(place, ears_) : 0);
}

void Speakers::Pause(int voice, bool isPaused) {
    const unsigned source = voices_[voice].source;
    const int state = StateOf(source); // one that plays or is over would start anew
    if (isPaused && state == AL_PLAYING) alSourcePause(source);
    if (!isPaused && state == AL_PAUSED) alSourcePlay(source);
}

void Speakers::Empty(Voice& voice) {
    // A source lets go of its buffers only when it does not play. Setting buffer 0 then clears the
    // whole queue.
    alSourceStop(voice.source);
    alSourcei(voice.source, AL_BUFFER, 0);
    voice.buffers.clear();
}

void Speakers::Queue(int voice, unsigned buffer) {
    alSourceQueueBuffers(voices_[voice].source, 1, &buffer);
    voices_[voice].buffers.push_back(buffer);
}

// Goes one buffer further at most. A single buffer is never taken out, even when it is over,
// because nothing follows it.
bool Speakers::HasGoneOn(int voice) {
    Voice& of = voices_[voice];
    const int state = StateOf(of.source);
    ALint played = 0;
    alGetSourcei(of.source, AL_BUFFERS_PROCESSED, &played);
    if (played == 0 || of.buffers.size() < 2) return false;
    alSourceUnqueueBuffers(of.source, 1, &of.buffers.front());
    of.buffers.erase(of.buffers.begin());
    // If the first buffer ran out before the second was queued, the source has stopped by itself
    // and must be started again with what remains.
    if (state == AL_STOPPED) alSourcePlay(of.source); // the next one came late
    return true;
}

void Speakers::End(int voice) {
    alSourceStop(voices_[voice].source);
    voices_[voice].isLent = false;
}

// The source plays on to its end, but Begin may already lend it to another sound.
void Speakers::LetEnd(int voice) { voices_[voice].isLent = false; }

std::vector<float> Speakers::Record(float seconds) {
    static const auto render = Extension<LPALCRENDERSAMPLESSOFT>("alcRenderSamplesSOFT");
    // Two floats for each moment: half a second is 24000 moments and 48000 floats. The renderer
    // counts in moments, hence the half below. It works only on a device opened into memory.
    std::vector<float> heard(size_t(seconds * kRate) * 2);
    render(static_cast<ALCdevice*>(device_), heard.data(), ALCsizei(heard.size() / 2));
    return heard;
}
