/*
 * Runs components' functions after a delay, from one queue in simulated and one in real time, both
 * sorted by due time. Insert files each call in its queue and puts an iterator to it into
 * byTarget_, so that a target's calls are found without a search through the queues. Both entries
 * have to go together, or byTarget_ would hold a dead iterator.
 */
#include "engine/time/Calls.h"

#include "engine/objects/World.h"
#include "engine/time/Time.h"

double Calls::Now(bool isReal) const { return isReal ? time_.RealNow : time_.Now; }

void Calls::Add(Call call, float wait) {
    const double due = Now(call.isReal) + wait;
    Insert(std::move(call), due);
}

void Calls::Insert(Call call, double due) {
    call.number = ++lastNumber_;
    const uint32_t target = call.target.index;
    Queue& queue = call.isReal ? real_ : simulated_;
    byTarget_.emplace(target, queue.emplace(due, std::move(call)));
}

template <class F> void Calls::Remove(Id target, F isMeant) {
    // Calls are filed under the index alone, so the whole id is compared below before one is
    // removed.
    auto [at, end] = byTarget_.equal_range(target.index);
    while (at != end) {
        const Call& call = at->second->second;
        if (call.target == target && isMeant(call)) {
            (call.isReal ? real_ : simulated_).erase(at->second);
            at = byTarget_.erase(at);
        } else {
            ++at;
        }
    }
}

void Calls::Cancel(Id target, const CallKey& key) {
    Remove(target, [&](const Call& call) { return call.key == key; });
}

void Calls::CancelAll(Id target) {
    Remove(target, [](const Call&) { return true; });
}

bool Calls::Has(Id target, const CallKey& key) const {
    const auto [first, last] = byTarget_.equal_range(target.index);
    for (auto at = first; at != last; ++at)
        if (at->second->second.target == target && at->second->second.key == key) return true;
    return false;
}

void Calls::RunDue() {
    // Taken once for both queues: a real-time call added by a simulated one also waits for the
    // next round.
    const uint64_t last = lastNumber_;
    RunDue(simulated_, time_.Now, last);
    RunDue(real_, time_.RealNow, last);
}

void Calls::RunDue(Queue& queue, double now, uint64_t last) {
    // Calls made meanwhile have higher numbers and may stand anywhere in the queue.
    for (auto at = queue.begin(); at != queue.end() && at->first <= now + 1e-6;) {
        if (at->second.number > last) {
            ++at;
            continue;
        }
        // Needed for repeating calls: one due at 10 with an interval of 0.5 comes back at 10.5,
        // but at 12 if now is already 12.
        const double due = at->first;
        // Taken out first: the function may schedule, cancel or destroy.
        Call call = std::move(at->second);
        auto [entry, end] = byTarget_.equal_range(call.target.index);
        while (entry->second != at) ++entry;
        byTarget_.erase(entry);
        queue.erase(at);

        auto* target = static_cast<Component*>(Registry::Instance().Find(call.target));
        // Copied, because a repeating call is moved back into the queue before it runs. That order
        // lets the function cancel its own repetition.
        const auto run = call.run;
        // No catching up: after a long frame the next call waits for the frame to come.
        if (call.interval > 0) Insert(std::move(call), std::max(due + call.interval, now));
        if (target) World::Guarded(*target, "delayed call", [&] { run(*target); });
        // The function may have removed any entry, so no iterator from before it can be used.
        at = queue.begin();
    }
}
