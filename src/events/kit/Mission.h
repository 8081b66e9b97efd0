// A task that the player takes on: announced, counted, won or lost, and cleared away. Whoever takes
// on another gives this one up.
//   class GoutouManager : public ManagerOf<GoutouManager, Mission> {
//       const Plan& ItsPlan() const override { return kRobbers; }
//       Routine Play() override; // cast.MustFall(cast.Enter(...)); co_await Seconds(14); ...
//   };
// Whoever must fall counts by itself; what is gathered reports to AddOne.
#pragma once

#include "core/music/Music.h"
#include "core/trophies/TrophyManager.h"
#include "events/kit/Troupe.h"

class Mission : public Component {
public:
    struct Plan {
        bool TrophyManager::*running; // tells others of it
        BGM_MainID music;
        const char* counted = nullptr; // the title of its counter, if it has one
        const char* sound = nullptr;   // of each that is counted
        // Why whoever lets hours pass has lost; none: it waits.
        const char* givenUp = nullptr;
    };

    int Level = 1;
    int Count = 0, Total = 0; // of those beaten or gathered
    Troupe cast;

    bool IsRunning() const; // also while it rests
    void AddOne();
    void End(); // leaves nothing behind, and nothing is pending any more
    static Mission* Current() { return current_.Get(); } // none: nobody has anything to do

    static const std::vector<NamedCall> kCalls;
    void Frame() override;

protected:
    virtual const Plan& ItsPlan() const = 0;
    virtual Routine Play() = 0;
    virtual void AllCounted() {}
    virtual void Ended() {}              // everything is cleared away
    virtual void GiveWay() { End(); }    // to another one
    virtual void Shown(bool /*isOn*/) {} // with its counter and its music

    void Begin(int level, int total);
    void Win(Trophy::ID trophy, float seconds = 2); // until it ends
    void Lose(const char* why);
    bool IsOver() const { return isOver_; } // won or lost, and about to end
    void GiveUp();
    void Rest(); // what it has put into the town stays there, until it goes on
    void GoOn();
    bool IsResting() const { return isResting_; }

private:
    void ShowCount() const;
    void WaitForFallen();

    bool isOver_ = false, isResting_ = false;
    static inline Ref<Mission> current_;
};
