// For budgets: the time that this thread itself has worked, whatever else the machine does.
#pragma once

#include <ctime>

inline double CpuMilliseconds() {
    timespec t;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &t);
    return double(t.tv_sec) * 1e3 + double(t.tv_nsec) * 1e-6;
}

#ifdef __SANITIZE_ADDRESS__
constexpr double kSlack = 30; // memory checks slow everything down
#else
constexpr double kSlack = 1;
#endif
