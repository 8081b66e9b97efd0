/*
 * Runs work in forked copies of this process and brings back what they print. InCopy leads a
 * copy's output through a pipe, limits its time, and turns an exception, a crash or a hang into
 * one more line that begins with kFault; Marked picks such lines out again. A fork takes along
 * just the thread that calls it, so the two thread functions are replaced here to keep count, and
 * WaitForHelpers lets other threads end before a copy is made.
 */
#include "Copy.h"

#include <csignal>
#include <cstdio>
#include <dlfcn.h>
#include <filesystem>
#include <mutex>
#include <pthread.h>
#include <set>
#include <sstream>
#include <stdexcept>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {

// Those that this process has begun. The threads of the original don't run in a copy, and what was
// known of them may be gone: nobody may wait for them there.
std::set<pthread_t> threads;
std::mutex countingThreads;

// RTLD_NEXT looks behind this program, where the library's own function is; otherwise the
// replacement would find itself.
template <class Function> Function* Usual(const char* name) {
    return reinterpret_cast<Function*>(dlsym(RTLD_NEXT, name));
}

} // namespace

extern "C" int pthread_create(pthread_t* thread, const pthread_attr_t* how, void* (*run)(void*),
                              void* with) {
    static const auto create = Usual<decltype(pthread_create)>("pthread_create");
    // Held until the thread is noted, so that nobody can join it before it is in the set.
    const std::lock_guard lock(countingThreads);
    const int fault = create(thread, how, run, with);
    if (!fault) threads.insert(*thread);
    return fault;
}
extern "C" int pthread_join(pthread_t thread, void** result) {
    static const auto join = Usual<decltype(pthread_join)>("pthread_join");
    // The lock is let go before the wait, or nobody could begin a thread meanwhile. A thread that
    // is not in the set gives 0 at once, and result stays as it was.
    const bool isOwn = [&] {
        const std::lock_guard lock(countingThreads);
        return threads.erase(thread) > 0;
    }();
    return isOwn ? join(thread, result) : 0;
}

std::string InCopy(const std::function<void()>& run) {
    constexpr rlim_t kLimit = 120;    // seconds of a core
    constexpr unsigned kSleeps = 900; // seconds: it waits for what never comes
    int ends[2];
    if (pipe(ends)) throw std::runtime_error("there is no pipe");
    // Text still in the buffers would be copied too, and come out twice.
    std::fflush(nullptr);
    const unsigned ownLimit = alarm(0); // a copy that has copies rests meanwhile
    const pid_t copy = fork();
    if (!copy) {
        threads.clear();
        alarm(kSleeps);
        // Soft and hard limit are equal, so Linux ends it with SIGKILL, which is read as a hang
        // below.
        const rlimit limit{kLimit, kLimit};
        setrlimit(RLIMIT_CPU, &limit);
        for (const int to : {STDOUT_FILENO, STDERR_FILENO}) dup2(ends[1], to);
        for (const int end : ends) close(end);
        try {
            run();
        } catch (const std::exception& fault) {
            std::printf("%s%s\n", kFault, fault.what());
        }
        // _exit writes out no buffers.
        std::fflush(nullptr);
        _exit(0);
    }
    // While this process had the writing end open, the reading below would never end.
    close(ends[1]);
    std::string told;
    char part[4096];
    // Comes before waitpid: a copy with much to tell would wait for room in the pipe, and both
    // would stand still.
    for (ssize_t size; (size = read(ends[0], part, sizeof part)) > 0;)
        told.append(part, size_t(size));
    close(ends[0]);
    int status = 0;
    waitpid(copy, &status, 0);
    alarm(ownLimit);
    const bool hangs =
        WIFSIGNALED(status) && (WTERMSIG(status) == SIGKILL || WTERMSIG(status) == SIGALRM);
    if (WIFSIGNALED(status)) told += std::string(kFault) + (hangs ? "it hangs\n" : "it crashes\n");
    return told;
}

void WaitForHelpers(const std::function<void()>& wait) {
    const auto areAtWork = [] {
        return std::distance(std::filesystem::directory_iterator("/proc/self/task"), {}) > 1;
    };
    constexpr int kEnough = 3; // times: what they have made is taken in, and nobody begins anew
    // Counts anew whenever another thread is found: alone, at work, alone, alone, alone makes five
    // waits.
    for (int alone = 0; alone < kEnough; alone = areAtWork() ? 0 : alone + 1) wait();
}

void Tell(const std::string& fault) { std::printf("%s%s\n", kFault, fault.c_str()); }

// The lines "error: a", "hello" and "error: b" become "a; b" in FaultsIn.
std::string Marked(const std::string& told, const std::string& mark, const char* between) {
    std::string all, line;
    for (std::istringstream lines(told); std::getline(lines, line);)
        if (line.starts_with(mark)) all += (all.empty() ? "" : between) + line.substr(mark.size());
    return all;
}

std::string FaultsIn(const std::string& told) { return Marked(told, kFault, "; "); }

void SideBySide(size_t count, int cores, const std::function<void(size_t)>& run) {
    int running = 0;
    for (size_t i = 0; i < count; ++i) {
        if (running == cores)
            wait(nullptr);
        else
            ++running;
        if (fork()) continue;
        run(i);
        // Flushes nothing, so run has to write out its own files and text.
        _exit(0);
    }
    while (wait(nullptr) > 0) {
    }
}
