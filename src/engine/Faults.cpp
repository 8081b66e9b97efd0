/*
 * Keeps reported faults in a queue behind one lock, so that threads can note and take them. A key
 * stays known after its fault was taken, so that a fault which recurs in each frame waits only
 * once until ForgetFaults.
 */
#include "engine/Faults.h"

#include <deque>
#include <mutex>
#include <unordered_set>

namespace {

struct State {
    std::mutex guard; // workers report, too
    std::unordered_set<std::string> keys;
    std::deque<Fault> waiting;
};

State& Now() {
    static State state;
    return state;
}

} // namespace

void NoteFault(const std::string& key, const Fault& fault) {
    State& state = Now();
    const std::lock_guard lock(state.guard);
    if (state.keys.insert(key).second) state.waiting.push_back(fault);
}

std::optional<Fault> TakeFault() {
    State& state = Now();
    const std::lock_guard lock(state.guard);
    if (state.waiting.empty()) return {};
    Fault first = std::move(state.waiting.front());
    state.waiting.pop_front();
    return first;
}

void ForgetFaults() {
    State& state = Now();
    const std::lock_guard lock(state.guard);
    state.keys.clear();
    state.waiting.clear();
}
