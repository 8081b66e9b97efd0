#include "engine/window/Interrupts.h"

#include <csignal>
#include <utility>

namespace {

volatile std::sig_atomic_t hasCome = 0;

// What whoever started the program has switched off stays off.
void Catch(int signal, int flags) {
    struct sigaction how {};
    sigaction(signal, nullptr, &how);
    if (how.sa_handler == SIG_IGN) return;
    how = {};
    how.sa_handler = [](int) { hasCome = 1; };
    how.sa_flags = SA_RESTART | flags;
    sigaction(signal, &how, nullptr);
}

// The second one finds nobody who catches it.
void CatchOnce() { Catch(SIGINT, int(SA_RESETHAND)); }

} // namespace

// Shells tell several times that their terminal has closed, so that never ends the program.
Interrupts::Interrupts() {
    CatchOnce();
    Catch(SIGHUP, 0);
    std::signal(SIGPIPE, [](int) {}); // who reads what the game says may end first, as tee does
}

bool Interrupts::Take() {
    const bool isNew = hasCome;
    hasCome = 0;
    isTaken_ |= isNew;
    return isNew;
}

void Interrupts::Forget() {
    if (std::exchange(isTaken_, false)) CatchOnce();
}
