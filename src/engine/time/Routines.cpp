/*
 * Runs coroutines on behalf of components and wakes them when their wait is over. Start runs a
 * routine at once up to its first wait; from then on RunDue resumes it, at most once a frame. Stop
 * and EndAll only mark routines as over, and Sweep at the end of RunDue destroys them, so the list
 * does not shrink while it is walked.
 */
#include "engine/time/Routines.h"

#include "engine/objects/Object.h"
#include "engine/objects/World.h"
#include "engine/time/Time.h"

#include <algorithm>

void Routine::Resume() {
    handle_.resume();
    // The promise has caught the exception; by now the coroutine is at its end, so IsDone is true
    // and it is not resumed again.
    if (handle_.promise().fault) std::rethrow_exception(handle_.promise().fault);
}

RoutineHandle Routines::Start(Component& owner, Routine routine) {
    running_.push_back({++last_, owner.id(), std::move(routine)});
    Running& one = running_.back();
    const RoutineHandle handle{one.number};
    Resume(one);
    return handle;
}

void Routines::Resume(Running& one) {
    auto* owner = static_cast<Component*>(Registry::Instance().Find(one.owner));
    // An inactive owner ends its routine for good instead of pausing it.
    if (!owner || !owner->object || !owner->object->IsActive()) {
        one.isOver = true;
        return;
    }
    one.isBusy = true;
    World::Guarded(*owner, "routine", [&] { one.routine.Resume(); });
    one.isBusy = false;
    one.frame = time_.Frame;
    if (one.routine.IsDone()) one.isOver = true;
    // The routine may have been stopped from within its own run.
    if (one.isOver) return;
    const Routine::Wait& wait = one.routine.NextWait();
    one.due = (wait.kind == Routine::Wait::Real ? time_.RealNow : time_.Now) + wait.seconds;
}

bool Routines::IsDue(const Running& one) const {
    if (one.isOver || one.isBusy || one.frame == time_.Frame) return false;
    switch (one.routine.NextWait().kind) {
    case Routine::Wait::Frame:
        return true;
    case Routine::Wait::Simulated:
        // While simulated time stands still, even a wait of 0 seconds does not end.
        return time_.Now >= one.due - 1e-6 && time_.Delta > 0;
    case Routine::Wait::Real:
        return time_.RealNow >= one.due - 1e-6;
    }
    return false;
}

void Routines::RunDue() {
    const unsigned long last = last_; // those started meanwhile have just run
    for (Running& one : running_) {
        // New routines go to the end with rising numbers, so the first later one ends the walk.
        if (one.number > last) break;
        if (IsDue(one)) Resume(one);
    }
    Sweep();
}

// A routine that is on the stack cannot be taken away; it only counts as over.
void Routines::Sweep() {
    running_.remove_if([](const Running& one) { return one.isOver && !one.isBusy; });
}

// A default-made handle has the number 0 and matches none, since numbers start at 1.
void Routines::Stop(RoutineHandle routine) {
    for (Running& one : running_)
        if (one.number == routine.number) one.isOver = true;
}

void Routines::EndAll(Id owner) {
    for (Running& one : running_)
        if (one.owner == owner) one.isOver = true;
}

bool Routines::IsRunning(RoutineHandle routine) const {
    return std::ranges::any_of(
        running_, [&](const Running& one) { return one.number == routine.number && !one.isOver; });
}
