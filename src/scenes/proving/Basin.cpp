/*
 * Plays the splash where the one who enters is, not at the middle of the water.
 */
#include "scenes/proving/Basin.h"

#include "engine/Game.h"
#include "engine/audio/Audio.h"
#include "engine/physics/Collider.h"

void Basin::TriggerEnter(Collider& other) {
    Game::Instance().audio.PlayAt("Splash", other.object->Position(), 0.7f);
}
