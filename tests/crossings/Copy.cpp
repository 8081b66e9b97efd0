#include "Copy.h"

#include <cerrno>
#include <csignal>
#include <cstdio>
#include <dlfcn.h>
#include <filesystem>
#include <pthread.h>
#include <stdexcept>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

// A copy lacks the threads, but not those who are still to learn that they have ended: their places
// go to others, who then end twice.
extern "C" int pthread_join(pthread_t thread, void** result) {
    static const auto join =
        reinterpret_cast<int (*)(pthread_t, void**)>(dlsym(RTLD_NEXT, "pthread_join"));
    const int fault = join(thread, result);
    return fault == ESRCH || fault == EINVAL ? 0 : fault;
}

std::string InCopy(const std::function<void()>& run) {
    constexpr rlim_t kLimit = 120;    // seconds of a core
    constexpr unsigned kSleeps = 900; // seconds: it waits for what never comes
    int ends[2];
    if (pipe(ends)) throw std::runtime_error("there is no pipe");
    std::fflush(nullptr);
    const unsigned ownLimit = alarm(0); // a copy that has copies rests meanwhile
    const pid_t copy = fork();
    if (!copy) {
        alarm(kSleeps);
        const rlimit limit{kLimit, kLimit};
        setrlimit(RLIMIT_CPU, &limit);
        for (const int to : {STDOUT_FILENO, STDERR_FILENO}) dup2(ends[1], to);
        for (const int end : ends) close(end);
        try {
            run();
        } catch (const std::exception& fault) {
            std::printf("%s%s\n", kFault, fault.what());
        }
        std::fflush(nullptr);
        _exit(0);
    }
    close(ends[1]);
    std::string told;
    char part[4096];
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
    const auto count = [] {
        return std::distance(std::filesystem::directory_iterator("/proc/self/task"), {});
    };
    constexpr int kEnough = 3; // times: what they have made is taken in, and nobody begins anew
    for (int alone = 0; alone<kEnough; alone = count()> 1 ? 0 : alone + 1) wait();
}
