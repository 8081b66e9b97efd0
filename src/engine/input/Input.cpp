#include "engine/input/Input.h"

void Input::Advance(float) {}
