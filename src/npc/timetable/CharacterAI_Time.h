// Leads a mind through the day: each entry of the timetable is a job with a window of time.
//   time.SetNextMove(school.GetNextMove());
//   time.Next(true, false); // begins, where the entry of this hour begins
#pragma once

#include "engine/objects/Object.h"
#include "npc/timetable/NextMove.h"

class CharacterAI;

class CharacterAI_Time : public ComponentOf<CharacterAI_Time> {
public:
    static constexpr int kNoneYet = -1;

    std::vector<NextMove> nextMove; // its own, in the order in which they are tried
    int NowState = kNoneYet;        // the entry that was taken up last

    // Goes on with the entry at hand, or takes up the first one that this hour asks for.
    // CompleteSkip: leaves what it does, and is put where the new entry begins.
    // again: takes up its work after an interruption.
    bool Next(bool CompleteSkip, bool again);

    void SetNextMove(std::vector<NextMove> moves) { nextMove = std::move(moves); }
    void SetAddNextMove(std::vector<NextMove> moves);
    int GetNextMoveCnt() const { return int(nextMove.size()); }
    const std::string& GetAITitle(int i) const { return nextMove.at(size_t(i)).title; }
    void SetComplete();      // the entry at hand is done
    int GetNowState() const; // the last one that is done, else the first
    void ResetStateNow();    // the entry at hand can be taken up again
    void ResetState();       // a new day
    void SetTimeNextMove(int i, const Times& begin, const Times& end);
    void CopyCompleted(const std::vector<NextMove>& from);

private:
    bool KeepsOn(float time, bool CompleteSkip, bool again);
    void WalkBack();
    int FindNext(float time, bool again);
    void TakeUp(CharacterAI& ai, const NextMove& move) const;
    void Place(CharacterAI& ai, int entry) const;
    void PlaceByEarlierEntry(CharacterAI& ai, int entry) const;
};
