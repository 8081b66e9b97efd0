#include "engine/render/DisplayGuest.h"

#include "engine/render/Picture.h"

#include <X11/Xlib.h>

namespace {

Display* At(void* connection) { return static_cast<Display*>(connection); }

bool HasOpenGl(Display* display) {
    int code = 0, event = 0, error = 0;
    return XQueryExtension(display, "GLX", &code, &event, &error);
}

} // namespace

DisplayGuest::DisplayGuest() : connection_(XOpenDisplay(nullptr)) {
    if (!connection_)
        throw NoPicture("There is no display to draw on. Please start the game from a desktop, or "
                        "without a picture.");
    if (HasOpenGl(At(connection_))) return;
    XCloseDisplay(At(connection_));
    throw NoPicture("The display cannot draw in three dimensions: it has no OpenGL.");
}

DisplayGuest::~DisplayGuest() { XCloseDisplay(At(connection_)); }
