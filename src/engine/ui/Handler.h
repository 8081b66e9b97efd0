// Runs what the game has attached to a widget. A fault ends that call alone.
#pragma once

#include "engine/Log.h"

#include <exception>

namespace ui {

// By value, because the handler may remove the widget that holds it.
template <class F, class... Args> void Call(F handler, Args... args) {
    if (!handler) return;
    try {
        handler(args...);
    } catch (const std::exception& fault) {
        LogErrorOnce(std::string("interface ") + fault.what(),
                     std::string("a handler of the interface: ") + fault.what());
    }
}

} // namespace ui
