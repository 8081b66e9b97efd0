#include "engine/navigation/Navigation.h"

void Navigation::Advance(float) {}
