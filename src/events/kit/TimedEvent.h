// What the town stages by the clock. It comes while its hours last and the player is where it can
// be seen, and goes when they are over.
//   class BeachBBQManager : public ManagerOf<BeachBBQManager, TimedEvent> {
//       const Plan& ItsPlan() const override { return kParty; }
//       Routine CharacterShow() override; // cast.Enter(...); co_await Seconds(0.05f); ...
//   };
// It is won when everybody of the cast who must has fallen. Whatever is pending ends with it.
#pragma once

#include "core/clock/FrameSchedule.h"
#include "core/clock/TownClock.h"
#include "core/trophies/Trophy.h"
#include "events/kit/Troupe.h"
#include "math/Bounds.h"

#include <limits>
#include <string>

struct Hours { // both ends excluded
    double from = 0, to = 0;

    constexpr bool Has(double time) const { // of the day; they may last past midnight
        return from < to ? time > from && time < to : time > from || time < to;
    }
    constexpr double Length() const {
        return from == to ? std::numeric_limits<double>::max()
                          : to - from + (from < to ? 0 : At(24));
    }
    constexpr double Left(double time) const { return to - time + (time < to ? 0 : At(24)); }
    std::string Text() const; // "17:30-21:00"
};

class TimedEvent : public Component {
public:
    enum class Told { Never, Once, EachTime }; // in a game, unless its trophy is won

    struct Plan {
        FrameSchedule::Slot slot;
        Hours hours;  // none: always
        Bounds stage; // where the player has to be, from the event's corner
        Trophy::ID trophy = Trophy::ID::None;
        Told told = Told::Never;
        const char* title = "";   // of the notice
        const char* name = "";    // once it is over
        bool isOfEnemies = false; // stays away while the player wants none
    };

    Vec3 Corner{0};            // of the building it belongs to, if it does
    bool Showed = false;       // its cast is out, or on the way
    bool EventBegined = false; // the player was told of it once
    bool Clear = false;        // it has been won this time
    Troupe cast;

    void CharacterBeginCheck(); // begins, wins and ends it

    static const std::vector<NamedCall> kCalls;
    void Created() override;
    virtual const Plan& ItsPlan() const = 0;

protected:
    virtual bool IsPlayerThere() const; // on its stage
    virtual bool MayBegin() const { return true; }
    virtual bool HasTrophy() const; // is news no longer

    virtual Routine CharacterShow() = 0;
    // What remains is called off before. False: somebody has to stay for now, and it is asked
    // again.
    virtual bool CharacterHide();
    virtual bool IsWon() const { return cast.HasFallen(); }
    virtual void Won() {} // has its trophy already
    virtual std::vector<Ref<Object>> Sought() const { return cast.members; } // marked on the map
    virtual void HoursPass() { haveHoursPassed_ = true; }                    // at once

    void CallOff();          // before its time
    bool IsDueAgain() const; // it lasts from an earlier day: who has stayed makes room
    // Also those at whom the player looks: hours have just been skipped, or it is due again.
    bool MustAllGo() const { return haveHoursPassed_ || IsDueAgain(); }

private:
    void MarkFoes() const;
    void Begin();
    void Tell();
    void TellEnd(); // to whoever still fights

    RoutineHandle showing_;
    bool isLeaving_ = false;       // somebody has stayed
    bool haveHoursPassed_ = false; // at once, since it was checked
    double begun_ = 0;             // seconds of all days
};
