// A dance floor: everybody but the player who comes onto it dances, to music of its own. The first
// one who has finished ends it for all, or the last one who leaves. What is thrown onto it starts
// the music, too: for one song, if nobody comes.
#pragma once

#include "core/Manager.h"
#include "npc/Interruption.h"

class Dancer;

class DanceTrigger : public ManagerOf<DanceTrigger> {
public:
    std::string BGMfilename = "BGM_Dance";
    std::string motion = "003_NOT01_Final_Short";
    bool Started = false;

    static const std::vector<NamedCall> kCalls;
    static void Begin(Object& middle); // instead of the one before
    void DanceEnd();

    void TriggerEnter(Collider& other) override;
    void Frame() override;

private:
    void Invite(Object& guest);
    void BGMStart();
    void FallSilent();
    void Close();

    bool isPaused_ = false;
    std::vector<Ref<Dancer>> dancers_;
};

// Dances on a floor, and goes on with the day afterwards.
class Dancer : public ComponentOf<Dancer>, public Interrupter {
public:
    Ref<DanceTrigger> Floor;

    void DanceEnd_AIActive(); // says the clip
    bool Keeps(const CharacterAI&) const override { return Dances(); }
    static const std::vector<NamedCall> kCalls;

    void Created() override;
    void Enabled() override;
    void Frame() override;
    void Destroyed() override;

private:
    bool Dances() const;

    std::string motion_;
    bool hasBegun_ = false;
};
