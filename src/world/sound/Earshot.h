// Effects that have no place of their own, but a cause: only a player within 10 m of it hears them.
#pragma once

#include <string_view>

class Object;

void PlayWithinEarshot(std::string_view effect, const Object& cause); // none may be named
