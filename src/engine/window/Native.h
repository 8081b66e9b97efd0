// The one place that knows the system's own windows.
#pragma once

struct SDL_Window;

void* NativeWindow(SDL_Window* window); // none if nothing can be drawn on it
