/*
 * Writes messages to stderr and counts warnings and errors. All of them pass through Tell, which
 * holds one lock over the key, the count and the writing, so that lines and totals agree between
 * threads.
 */
#include "engine/Log.h"

#include "engine/Faults.h"

#include <cstdio>
#include <mutex>
#include <unordered_set>

namespace {

struct State {
    std::mutex guard; // workers report, too
    LogCounts counts;
    std::unordered_set<std::string> told;
};

State& Now() {
    static State state;
    return state;
}

void Tell(const char* kind, std::string_view text, int LogCounts::*counter,
          const std::string* key) {
    State& state = Now();
    const std::lock_guard lock(state.guard);
    // The kind is part of the key: a warning and an error that both use "door" are each told once.
    if (key && !state.told.insert(kind + *key).second) return;
    if (counter) ++(state.counts.*counter);
    std::fprintf(stderr, "%s%.*s\n", kind, int(text.size()), text.data());
}

} // namespace

void LogInfo(std::string_view text) { Tell("", text, nullptr, nullptr); }
void LogWarning(std::string_view text) { Tell("warning: ", text, &LogCounts::warnings, nullptr); }
void LogError(std::string_view text) { Tell("error: ", text, &LogCounts::errors, nullptr); }
void LogWarningOnce(const std::string& key, std::string_view text) {
    Tell("warning: ", text, &LogCounts::warnings, &key);
}
void LogErrorOnce(const std::string& key, std::string_view text) {
    Tell("error: ", text, &LogCounts::errors, &key);
}

LogCounts LogTotal() {
    State& state = Now();
    const std::lock_guard lock(state.guard);
    return state.counts;
}

void ForgetLog() {
    State& state = Now();
    const std::lock_guard lock(state.guard);
    state.counts = {};
    state.told.clear();
    // This takes the lock of the faults inside that of the log. Code that holds the former must
    // not log, or two threads could wait for each other.
    ForgetFaults();
}
