// The people of an event. They come one by one, and go together.
//   Object& groom = cast.Enter(*object, "taxido_whitefacenum1", altar);
//   cast.MustFall(groom);
//   if (cast.HasFallen()) ...
#pragma once

#include "engine/objects/Object.h"
#include "math/Color.h"

#include <set>
#include <span>

class Troupe {
public:
    std::vector<Ref<Object>> members;

    Object& Enter(Object& group, const std::string& who, Object& at);
    // In the same clothes, of another colour if it is given, somebody else with every number.
    static void LookDifferent(Object& member, uint32_t number, Color dye = {});
    // Has to be beaten, and can be: from now on a foe, who lies there until the event is over.
    // Enemies are nobody of the town, others are as the player's options say. Foes stand together.
    void MustFall(Object& member, bool isEnemy = false);
    static void Weaken(Object& member, float health); // that is all it has
    static void MakeBoss(Object& foe); // strikes back, however many blows come, and shows its life
    static void SpeakUp(const Object& member); // says what it greets with, if it has time
    // To be called now and then: whoever has nothing else to do is at their place, in one of these
    // states.
    void KeepBusy(std::span<const char* const> states) const;

    // Everybody who must, and whoever has vanished; not if one has left undefeated. Without any:
    // no.
    bool HasFallen() const;
    int Fallen() const;
    bool IsFighting() const;
    bool IsInView() const; // one of them at least
    void GetUp();          // those who were beaten have no quarrel any more, and forgive
    void Leave();          // without a trace
    bool LeaveUnseen();    // one by one, where nobody looks; true: all have gone

private:
    std::vector<Ref<Object>> foes_;
    bool hasDeserters_ = false; // foes who have left on their feet
    std::set<std::string> kinds_;
};

// From now on it is after the player, and says so. Small children are let pass.
void SendAfterPlayer(Object& foe, const char* words);
