#include "scenes/Streaming.h"

#include "engine/physics/Collider.h"
#include "kit/Layers.h"
#include "world/areas/EnterTriggerResources.h"

Object& AddVolume(Object& parent, std::string name, const Bounds& box) {
    Object& volume = parent.AddChild(std::move(name));
    volume.SetPosition(box.Center());
    volume.SetLayer(Layer::IgnoreRaycast);
    volume.Add<BoxCollider>([&](BoxCollider& trigger) {
        trigger.Size = box.Size();
        trigger.SetTrigger(true);
    });
    return volume;
}

EnterTriggerResources& Stream(Object& volume, const std::vector<Streamed>& things) {
    return volume.Add<EnterTriggerResources>([&](EnterTriggerResources& area) {
        for (const Streamed& thing : things) {
            area.ResourceObjs.push_back(thing.path);
            area.Pos.push_back(thing.at);
            area.Rotate.push_back({0, thing.yaw, 0});
        }
    });
}
