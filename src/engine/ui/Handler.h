// Runs what the game has attached to a widget, or has made of it. A fault ends that call alone.
#pragma once

#include "engine/Faults.h"
#include "engine/Log.h"

#include <exception>

namespace ui {

template <class F> bool Guard(F part) { // false: it has failed
    try {
        part();
        return true;
    } catch (const std::exception& fault) {
        const std::string what = fault.what();
        LogErrorOnce("interface " + what, "a part of the interface: " + what);
        NoteFault("interface " + what, {"interface", what});
        return false;
    }
}

// By value, because the handler may remove the widget that holds it.
template <class F, class... Args> void Call(F handler, Args... args) {
    if (handler) Guard([&] { handler(args...); });
}

} // namespace ui
