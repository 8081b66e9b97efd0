/*
 * Puts a copy of a template below an object, with place and yaw taken in that parent's space; an
 * unknown path gives null.
 */
#include "scenes/Props.h"

#include "engine/Game.h"
#include "engine/objects/Resources.h"
#include "engine/objects/World.h"

Object* AddProp(Object& to, const std::string& path, Vec3 at, float yaw) {
    Game& game = Game::Instance();
    const Object* original = game.resources.Find(path);
    if (!original) return nullptr;
    Object& prop = game.world.Copy(*original, {.parent = &to});
    prop.SetLocalPose(at, Turned({0, yaw, 0}));
    return &prop;
}
