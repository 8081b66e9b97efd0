/*
 * Copies templates, found by their path, to a place under a parent object. AddFixedProp takes what
 * AddProp has made, scales it, puts it on the prop layer and marks its mesh renderers as static,
 * so it must not be moved afterwards.
 */
#include "props/Props.h"

#include "engine/Game.h"
#include "engine/objects/Resources.h"
#include "engine/objects/World.h"
#include "engine/render/MeshRenderer.h"
#include "kit/Layers.h"

Ref<Object> AddProp(Object& to, const std::string& path, Vec3 at, float yaw) {
    Game& game = Game::Instance();
    const Object* original = game.resources.Find(path);
    if (!original) return {};
    Object& prop = game.world.Copy(*original, {.parent = &to});
    prop.SetLocalPose(at, Turned({0, yaw, 0}));
    return prop;
}

Object& AddFixedProp(Object& to, const std::string& path, Vec3 at, float yaw, float scale) {
    Object& prop = *AddProp(to, path, at, yaw);
    prop.SetLocalScale(Vec3{scale});
    prop.SetLayer(Layer::Prop);
    for (MeshRenderer* part : prop.GetAllBelow<MeshRenderer>(Among::All)) part->IsStatic = true;
    return prop;
}
