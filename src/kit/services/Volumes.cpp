/*
 * Makes trigger boxes on the layer that rays ignore. AddVolume and AddZone each add a child and
 * leave the rest to MakeVolume; the first places it by bounds in the world, the second in the
 * parent's space.
 */
#include "kit/services/Volumes.h"

#include "engine/physics/Collider.h"
#include "kit/Layers.h"

Object& MakeVolume(Object& object, Vec3 size, Vec3 middle) {
    object.SetLayer(Layer::IgnoreRaycast);
    object.Add<BoxCollider>([&](BoxCollider& box) {
        box.Center = middle;
        box.Size = size;
        box.SetTrigger(true);
    });
    return object;
}

Object& AddVolume(Object& parent, std::string name, const Bounds& inTheWorld) {
    Object& volume = parent.AddChild(std::move(name));
    volume.SetPosition(inTheWorld.Center());
    return MakeVolume(volume, inTheWorld.Size());
}

Object& AddZone(Object& parent, std::string name, Vec3 middle, Vec3 size) {
    return MakeVolume(parent.AddChild(std::move(name), middle), size);
}
