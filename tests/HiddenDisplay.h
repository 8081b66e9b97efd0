// A display without a screen, for as long as it lives, unless there is one already.
#pragma once

#include <csignal>
#include <cstdlib>
#include <string>
#include <sys/wait.h>
#include <unistd.h>

class HiddenDisplay {
public:
    HiddenDisplay() {
        if (std::getenv("DISPLAY")) return;
        int ends[2];
        if (pipe(ends)) return;
        process_ = fork();
        if (!process_) {
            const std::string end = std::to_string(ends[1]);
            execlp("Xvfb", "Xvfb", "-displayfd", end.c_str(), "-noreset", "-screen", "0",
                   "640x480x24", "-nolisten", "tcp", nullptr);
            _exit(1);
        }
        close(ends[1]);
        char number[16] = {};
        if (read(ends[0], number, sizeof number - 1) > 0)
            setenv("DISPLAY", (":" + std::to_string(std::atoi(number))).c_str(), 1);
        close(ends[0]);
    }
    ~HiddenDisplay() {
        if (process_ <= 0) return;
        unsetenv("DISPLAY");
        kill(process_, SIGTERM);
        waitpid(process_, nullptr, 0);
    }

private:
    pid_t process_ = 0;
};
