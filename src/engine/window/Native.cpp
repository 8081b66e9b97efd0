/*
 * Gives the X11 window behind an SDL window, or null under any other system.
 */
#include "engine/window/Native.h"

#include <SDL_syswm.h>

void* NativeWindow(SDL_Window* window) {
    SDL_SysWMinfo info;
    // SDL checks this first.
    SDL_VERSION(&info.version);
    const bool isKnown = SDL_GetWindowWMInfo(window, &info) && info.subsystem == SDL_SYSWM_X11;
    return isKnown ? reinterpret_cast<void*>(info.info.x11.window) : nullptr;
}
