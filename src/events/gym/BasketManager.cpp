/*
 * Copies the template BasketBall under the given object; the template must be set first.
 */
#include "events/gym/BasketManager.h"

#include "engine/Game.h"
#include "engine/objects/World.h"

Object& BasketManager::Add(Object& trm) {
    return Game::Instance().world.Copy(*BasketBall, {.parent = &trm});
}
