// The routines that are under way.
#pragma once

#include "engine/objects/Ref.h"
#include "engine/time/Routine.h"

#include <list>

class Component;
struct Time;

class Routines {
public:
    explicit Routines(const Time& time) : time_(time) {}
    RoutineHandle Start(Component& owner, Routine routine);
    void Stop(RoutineHandle routine);
    void EndAll(Id owner);
    bool IsRunning(RoutineHandle routine) const;
    void RunDue();
    size_t Size() const { return running_.size(); }

private:
    struct Running {
        unsigned long number;
        Id owner;
        Routine routine;
        // Measured in real or simulated time, depending on the routine's present wait; a wait for
        // the next frame ignores it.
        double due = 0;
        uint64_t frame = 0; // in which it last ran
        // A busy routine is on the stack and must be neither resumed nor destroyed.
        bool isBusy = false, isOver = false;
    };
    void Resume(Running& one);
    bool IsDue(const Running& one) const;
    void Sweep();

    const Time& time_;
    // A list, because references to a running entry must survive when that routine starts others.
    std::list<Running> running_;
    unsigned long last_ = 0;
};
