// Two kick-boxers train in the ring of their gym. Whoever steps in has a bout with them, one after
// the other, and is thanked for it.
#pragma once

#include "core/Manager.h"
#include "core/places/PlayerTrigger.h"
#include "events/kit/Troupe.h"
#include "npc/Interruption.h"

#include <array>

class KickBoxingManager : public ManagerOf<KickBoxingManager>, public Interrupter {
public:
    std::array<Ref<Object>, 2> Members; // there while the player is near
    Ref<Object> Corner;                 // of the ring, where the second one waits
    bool EventBegined = false;
    bool Clear = false; // won today

    bool Keeps(const CharacterAI& mind) const override; // until its turn
    void EventStart(); // not without both of them, and not again on the day of a victory
    void Join(size_t number, Object& fighter);

    static const std::vector<NamedCall> kCalls;
    void Started() override { SetEnabled(false); }
    void Frame() override { CheckGameClear(); }

private:
    bool IsWonToday() const;
    void Invite(); // by what they say, while there is a bout to be had
    void CheckGameClear();
    void Fight(); // the next one
    static void KeepAtIt(const Object& fighter);
    void BreakOff();
    void GiveUp();
    void EndBout();
    void ShakeHands();
    void Greet(const char* line) const;
    void Ring() const; // the bell

    Troupe cast_;        // who has had a turn
    size_t next_ = 0;    // of the members
    int clearedOn_ = -1; // the day
};

// The ring. Whoever is on a mission only passes through.
class Event_KickBoxingStart : public ComponentOf<Event_KickBoxingStart, PlayerTrigger> {
public:
    void BattleStart() { KickBoxingManager::Instance()->EventStart(); }
    void Entered(Object& player) override;
};

// On somebody who is made later: tells the event that they are there.
class ResourceCharaEventRegist : public ComponentOf<ResourceCharaEventRegist> {
public:
    enum class Etype { KickBoxing };

    Etype etype = Etype::KickBoxing;
    int ArrayNum = 0;

    void Started() override;
};
