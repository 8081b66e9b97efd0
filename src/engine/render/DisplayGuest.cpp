/*
 * Opens a connection to the display and holds it for as long as the object lives. Before that it
 * tests in turn for the display, for GLX and for a context of OpenGL 4.1; the first test that
 * fails supplies the sentence that the constructor throws as NoPicture.
 */
#include "engine/render/DisplayGuest.h"

#include "engine/render/Picture.h"

#include <GL/glx.h>
#include <cstdlib>

namespace {

Display* At(void* connection) { return static_cast<Display*>(connection); }

bool HasOpenGl(Display* display) {
    int code = 0, event = 0, error = 0;
    return XQueryExtension(display, "GLX", &code, &event, &error);
}

// Whoever wants too much of a display gets an error, which usually ends the program.
int IgnoreError(Display*, XErrorEvent*) { return 0; }

// The only way to know is to try.
bool HasNewOpenGl(Display* display) {
    const auto create = reinterpret_cast<PFNGLXCREATECONTEXTATTRIBSARBPROC>(
        glXGetProcAddressARB(reinterpret_cast<const GLubyte*>("glXCreateContextAttribsARB")));
    int count = 0;
    GLXFBConfig* const kinds = glXChooseFBConfig(display, DefaultScreen(display), nullptr, &count);
    // Pairs of a name and its value, ended by 0.
    const int wish[] = {GLX_CONTEXT_MAJOR_VERSION_ARB, 4, GLX_CONTEXT_MINOR_VERSION_ARB, 1, 0};
    const auto usual = XSetErrorHandler(IgnoreError);
    const GLXContext context =
        create && count ? create(display, kinds[0], nullptr, true, wish) : nullptr;
    // Errors of X arrive late. Waiting here makes those of the attempt reach IgnoreError; without
    // it they could come after the usual handler is back.
    XSync(display, false);
    XSetErrorHandler(usual);
    if (context) glXDestroyContext(display, context);
    if (kinds) XFree(kinds);
    return context;
}

// Each test relies on the one before it, so the order matters. Null means that nothing is missing.
const char* WhatIsMissing(Display* display) {
    if (!display)
        return "There is no display to draw on. Please start the game from a desktop, or without a "
               "picture.";
    if (!HasOpenGl(display))
        return "The display cannot draw in three dimensions: the game needs OpenGL 4.1 or newer, "
               "and there is none.";
    if (!HasNewOpenGl(display))
        return "The game needs OpenGL 4.1 or newer, and this computer's graphics driver is older. "
               "A newer driver may help; else the graphics card is too old.";
    return nullptr;
}

} // namespace

DisplayGuest::DisplayGuest() : connection_(XOpenDisplay(nullptr)) {
    // Mesa's software renderer draws garbage with this extension. It asks only once.
    setenv("MESA_EXTENSION_OVERRIDE", "-GL_EXT_shader_framebuffer_fetch", 0);
    const char* const missing = WhatIsMissing(At(connection_));
    if (!missing) return;
    // A constructor that throws gets no destructor call, so the connection has to be closed here.
    if (connection_) XCloseDisplay(At(connection_));
    throw NoPicture(missing);
}

DisplayGuest::~DisplayGuest() { XCloseDisplay(At(connection_)); }
