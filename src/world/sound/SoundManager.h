// Effects, voices and music by the names of their clips, and how loud the player wants them.
// Without a manager, as in small tests, nothing is heard.
#pragma once

#include "core/Manager.h"

#include <deque>

class AudioSource;

struct SoundVolume {
    float bgm = 0.7f, se = 1, voice = 1; // 0..1
    bool mute = false;                   // of music and effects
};

class SoundManager : public ManagerOf<SoundManager> {
public:
    static constexpr float kFades = 1.5f; // seconds, of music

    SoundVolume volume; // heard as soon as it changes

    // One starts each frame, also in a pause; a clip that waits already is not asked for twice.
    static void PlaySe(std::string_view clip);
    static void PlayVoice(std::string_view clip);
    static void PlaySeLoop(std::string_view clip); // a tune instead of the music, until StopSe
    static void StopSe();
    static void StopVoice();

    // The one that is on goes on, and so does the one before it: after a fight, say.
    static void PlayBgm(std::string_view clip);
    static void StopBgm();
    static void PauseBgm(std::string_view clip); // if that is the one
    static void ResumeBgm(std::string_view clip);
    static void GiveWay(); // in this frame, to a tune of something else

    const std::string& Bgm() const; // that is on

    void SaveVolumeAll(); // those that have changed here
    void LoadVolumeAll();

    void Created() override;
    void Frame() override;

private:
    // Eight sources, and the clips that wait for one of them.
    struct Channels {
        std::vector<Ref<AudioSource>> sources;
        std::deque<std::string> waiting;

        void Ask(std::string_view clip);
        void Start(std::string_view clip, bool loops); // dropped when all are busy
        void StartNext();
        void Stop();
        bool AreLooping() const;
    };
    void Mix();
    void Fade();

    Channels effects_, voices_;
    SoundVolume kept_; // as loaded or saved last
    Ref<AudioSource> music_, before_;
    bool givesWay_ = false;
};
