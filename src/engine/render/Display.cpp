/*
 * Opens the default display just long enough to ask whether it knows the GLX extension, closes it
 * again, and answers with an empty string or a sentence for the player.
 */
#include "engine/render/Display.h"

#include <X11/Xlib.h>

std::string WhatDisplayLacks() {
    Display* display = XOpenDisplay(nullptr);
    if (!display)
        return "There is no display to draw on. Please start the game from a desktop, or without a "
               "picture.";
    int code = 0, event = 0, error = 0;
    const bool canDraw = XQueryExtension(display, "GLX", &code, &event, &error);
    XCloseDisplay(display);
    return canDraw ? "" : "The display cannot draw in three dimensions: it has no OpenGL.";
}
