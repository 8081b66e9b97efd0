/*
 * Enters a light in the game's visibility only while it is enabled.
 */
#include "engine/render/Light.h"

#include "engine/Game.h"
#include "engine/render/Visibility.h"

void Light::Enabled() { Game::Instance().visibility.Join(*this); }
void Light::Disabled() { Game::Instance().visibility.Leave(*this); }
