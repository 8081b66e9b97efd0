/*
 * Raises real signals and checks what becomes of the program. Each case runs in a child process of
 * EXPECT_EXIT, so neither a changed handler nor a deadly signal reaches the test runner. The child
 * ends with _Exit, and its code tells which check failed.
 */
#include "engine/window/Interrupts.h"

#include <csignal>
#include <gtest/gtest.h>
#include <unistd.h>

namespace {

TEST(Interrupts, TheFirstAsksAndTheSecondEndsTheProgram) {
    const auto play = [](bool isAnswered) {
        Interrupts interrupts;
        for (int i = 0; i < 3; ++i) {
            std::raise(SIGHUP);
            if (!interrupts.Take()) std::_Exit(1);
        }
        interrupts.Forget();
        std::raise(SIGINT);
        // Take uses up what it reports, so a second call right after the first has to find
        // nothing.
        if (!interrupts.Take() || interrupts.Take()) std::_Exit(2);
        // Forgetting makes the next SIGINT count as a first one again. Without it that signal
        // kills the child before the last _Exit, which is what play(false) expects.
        if (isAnswered) interrupts.Forget();
        std::raise(SIGINT);
        std::_Exit(interrupts.Take() ? 0 : 3);
    };
    EXPECT_EXIT(play(true), testing::ExitedWithCode(0), "");
    EXPECT_EXIT(play(false), testing::KilledBySignal(SIGINT), "");
}

TEST(Interrupts, WhoHasSwitchedThemOffIsNotAsked) {
    const auto play = [] {
        std::signal(SIGHUP, SIG_IGN);
        Interrupts interrupts;
        std::raise(SIGHUP);
        std::_Exit(interrupts.Take() ? 1 : 0);
    };
    EXPECT_EXIT(play(), testing::ExitedWithCode(0), "");
}

TEST(Interrupts, TheProgramOutlivesWhoReadsWhatItSays) {
    const auto play = [] {
        int ends[2];
        const Interrupts interrupts;
        // With the reading end closed the write has to fail and return; a SIGPIPE left at its
        // default would kill the child instead.
        std::_Exit(pipe(ends) != 0 || close(ends[0]) != 0 || write(ends[1], "?", 1) >= 0);
    };
    EXPECT_EXIT(play(), testing::ExitedWithCode(0), "");
}

} // namespace
