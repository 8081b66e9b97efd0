// An entry of a timetable: a job, when it is done, and all that a mind needs to know for it.
#pragma once

#include "npc/CharacterAIState.h"

// A moment of the day. 7:-1:59 is 6:59:59.
struct Times {
    int Hour = 0, Minute = 0, Second = 0;

    float Getfloat() const { return float(Hour * 3600 + Minute * 60 + Second); }
    bool operator==(const Times&) const = default;
};

struct NextMove {
    std::string title; // parts of it have a meaning: rooms, "Sit", "SeatAuto", "Teach"
    bool Skip = false; // is passed over
    bool Complited = false;
    bool CompliteNext = true; // gives way as soon as it is done; else it holds its whole window
    bool DontSkip = false;    // does not give way before it is done
    Times BeginTimes, EndTimes;
    Ref<Object> StartPoint; // it begins there

    PurposeMode Purpose = PurposeMode::Patroller;
    ::MoveMode MoveMode = ::MoveMode::Goto, nextMoveMode = ::MoveMode::None;
    ActionMode actionMode = ActionMode::None, nextActionMode = ActionMode::None;
    Ref<SitObject> SitEventObj;
    Ref<SleepObject> SleepEventObj;
    Ref<Object> Agent_Target, nextTarget;
    float Speed = 0.5f;
    bool DefendHuman = false;
    Ref<Object> DefendCharacter, DefendPoint;
    bool Patrol = false, PatrolLoop = false;
    PatrolMode patrolMode = PatrolMode::Point;
    std::vector<Ref<Object>> PatrolPoint;
    std::vector<Ref<Object>> SceneObjects;
    std::vector<std::string> Chatstrs;
    float chatDistance = 4;
    std::string AnimeName;

    bool Holds(float time) const { // the end is no longer part of it
        return BeginTimes.Getfloat() <= time && time < EndTimes.Getfloat();
    }
};
