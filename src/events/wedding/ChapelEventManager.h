// The wedding at the chapel. Bride and groom defend their day; the guests would rather see no more
// of the fight than they must. Whoever has beaten the couple is forgiven, and the wedding goes on.
#pragma once

#include "core/Manager.h"
#include "events/kit/TimedEvent.h"

class CharacterAI;
class ChapelBellFallTriger;
class SitObject;

class ChapelEventManager : public ManagerOf<ChapelEventManager, TimedEvent> {
public:
    struct Place {
        Ref<Object> point;
        Ref<SitObject> seat;
    };
    std::vector<Place> PosMan, PosWoman; // of the guests
    Ref<Object> PosMuko, PosYome;        // of groom and bride
    Ref<Object> Hanamuko, Hanayome;      // themselves
    Ref<Object> Festive;                 // light and music
    Ref<ChapelBellFallTriger> Bell;
    Troupe guests;

    void ResetCharacter(); // the couple is up again, and at the altar

protected:
    const Plan& ItsPlan() const override;
    Routine CharacterShow() override;
    bool CharacterHide() override;
    void Won() override;

private:
    void Invite(const std::string& who, const Place& place, const char* greeting, Color dye);
    void Wait();
    void Toll();
    void Chatter();
    void WatchFight();
    void TakeCover();
    void SitDownAgain();

    std::vector<Ref<Object>> talkative_; // guests with something to say
    int strokes_ = 0;                    // of the bell
    bool isAfraid_ = false;
};
