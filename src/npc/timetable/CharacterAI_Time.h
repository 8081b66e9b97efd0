// Leads a mind through the day: each entry of the timetable is a job with a window of time.
//   auto& day = person.Add<CharacterAI_Time>();
//   day.m_CharacterAI_Set = baker; // from the first step on, and each morning anew
#pragma once

#include "engine/objects/Object.h"
#include "npc/timetable/NextMove.h"

class CharacterAI;
class CharacterAI_Set;

class CharacterAI_Time : public ComponentOf<CharacterAI_Time> {
public:
    static constexpr int kNoneYet = -1;
    static constexpr float kLastCall = 23 * 3600; // home: nobody rests outdoors all night

    Ref<CharacterAI_Set> m_CharacterAI_Set; // of everyday; pupils get theirs from school
    Ref<CharacterAI_Set> OnSundays;         // in its place
    std::vector<NextMove> nextMove;         // its own, in the order in which they are tried
    int NowState = kNoneYet;                // the entry that was taken up last

    // Goes on with the entry at hand, or takes up the first one that this hour asks for.
    // CompleteSkip: leaves what it does, and is put where the new entry begins.
    // again: takes up its work after an interruption.
    bool Next(bool CompleteSkip, bool again);

    void SetNextMove(std::vector<NextMove> moves); // a new day
    void BeginDay();                               // with the set of this weekday
    float NextCall() const;                        // the second of the day when it has to go on
    void Rest();                                   // where it is, until something else calls
    void SetComplete();                            // the entry at hand is done
    void ResetStateNow();                          // the entry at hand can be taken up again
    bool IsPushedAway() const;                     // from where it works, by a car, say

    int GetNextMoveCnt() const { return int(nextMove.size()); }

    static const std::vector<NamedCall> kCalls;
    void Created() override;
    void Enabled() override;
    void Started() override { BeginDay(); }

private:
    void ClockJumped();
    void MinutePassed();
    bool KeepsOn(float time, bool CompleteSkip, bool again);
    void LeaveOutEarlier(float time);
    void WalkBack();
    void ChangeAgain(const CharacterAI& ai);
    void TakeUp(CharacterAI& ai, int entry) const;
    bool LeadsHome(int entry) const;
    void Place(CharacterAI& ai, int entry) const;
    void CatchUpWithEarlier(CharacterAI& ai, int entry) const;
    void Dress(CharacterAI& ai, int entry) const;
    void DressUnseen(CharacterAI& ai);
    void CatchUpWithClub(CharacterAI& ai, float time);

    bool dressesLater_ = false; // when nobody looks
};
